/*
 * Offers the ways out of a level that is lost or about to be given up. Show opens the popup and
 * Setup picks one of two windows by the LoseCondition, which is kept because the buttons act on it
 * later. Retrying costs a life and restarts the level. Paid ways go through CloseToPay, which
 * closes the popup and lets the caller go on only if the player has the coins. Watching a video
 * earns a life and leaves the popup open.
 */
#include "games/rescue/endings/PWQGameOverPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/ads/RewardedVideo.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/shelter/PetDisplays.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/windows/BackKeyButton.h"
#include "ui/windows/CloseOnce.h"

namespace Pawlexa {

using enum LoseCondition;

DESCRIBE(PWQGameOverPopup, Component) {
  REQUIRED(petEscapedWindow, noMoreWordsWindow, petEscapeCloseButton, bringBackButton,
           petEscapeRetryButton, petEscapeWatchVideoButton, petEscapeInfoText, bringBackPriceText,
           petEscapedParent, petEscapedMoldkit, noMoreWordsHeaderText, noMoreWordsInfoText,
           noMoreWordsCloseButton, noMoreWordsRetryButton, noMoreWordsWatchVideoButton,
           hintAddColumnButton, hintAddColumnCoinIcon, hintAddColumnCostText, hintRefreshButton,
           hintRefreshCoinIcon, hintRefreshCostText, hintWordButton, hintWordCoinIcon,
           hintWordCostText);
}

void PWQGameOverPopup::Show(LoseCondition condition, bool showNext) {
  // There may be no popup to set up, and then the call does nothing more.
  if (auto* const popup = MetaGame().ShowPanelryMonolith<PWQGameOverPopup>(showNext))
    popup->Setup(condition);
}

void PWQGameOverPopup::OnCreated() {
  // Closing the escape window is the same as retrying, life included. The other window's close
  // button has its own handler, since there it can also mean going on.
  petEscapeCloseButton->clicked.Add(this, &PWQGameOverPopup::OnRetryClicked);
  petEscapeRetryButton->clicked.Add(this, &PWQGameOverPopup::OnRetryClicked);
  petEscapeWatchVideoButton->clicked.Add(this, &PWQGameOverPopup::OnWatchVideoClicked);
  bringBackButton->clicked.Add(this, &PWQGameOverPopup::OnBringBackClicked);
  noMoreWordsCloseButton->clicked.Add(this, &PWQGameOverPopup::OnCloseButtonClicked);
  noMoreWordsRetryButton->clicked.Add(this, &PWQGameOverPopup::OnRetryClicked);
  noMoreWordsWatchVideoButton->clicked.Add(this, &PWQGameOverPopup::OnWatchVideoClicked);
  hintAddColumnButton->clicked.Add(this, &PWQGameOverPopup::OnHintAddColumnClicked);
  hintRefreshButton->clicked.Add(this, &PWQGameOverPopup::OnHintRefreshClicked);
  hintWordButton->clicked.Add(this, &PWQGameOverPopup::OnHintWordClicked);
  // Whether a video is offered, or a life has room, can change while the popup is open.
  Every(0.5f, "videos", {this, &PWQGameOverPopup::OfferVideo});
}

// ---- what it shows ----

void PWQGameOverPopup::Setup(LoseCondition condition) {
  loseCondition = condition;
  petEscapedWindow->SetActive(condition == PetEscaped);
  // Shared by NoMoreWords and VoluntaryFail; ShowPowerups sets the texts that tell them apart.
  noMoreWordsWindow->SetActive(condition != PetEscaped);
  // The back key gives nothing up.
  noMoreWordsCloseButton->Get<BackKeyButton>()->SetEnabled(condition == VoluntaryFail);
  OfferVideo();
  if (condition == PetEscaped)
    ShowEscape();
  else
    ShowPowerups();
}

// Not for a life that there is no room for.
void PWQGameOverPopup::OfferVideo() {
  const bool offered = RewardedVideo::Offered() && !PWQPlayer::Instance()->IsLivesMaxed();
  petEscapeWatchVideoButton->SetInteractable(offered);
  noMoreWordsWatchVideoButton->SetInteractable(offered);
}

// "Bella", "Bella and Rocky", "Bella, Rocky and Tom".
static std::string NamesOf(const PWQGameMode::Pets& pets) {
  std::string names;
  for (size_t i = 0; i < pets.size(); ++i) {
    // With three names, the second is preceded by a comma (2 is not 3) and the third by "and" (3
    // is 3). With two, "and" comes at once.
    if (i > 0) names += i + 1 == pets.size() ? " and " : ", ";
    names += PWQShelterController::Instance()->GetPet(pets[i])->getName();
  }
  return names;
}

void PWQGameOverPopup::ShowEscape() {
  bringBackPriceText->SetText(ToText(Econ().bringBackPetCost));
  // The child check keeps a second Setup from adding another pet. One display is made, for the
  // first that escaped, while the text names them all.
  if (Mode().petsEscapedList.empty() || petEscapedParent->child(0)) return;
  PWQCapturedPetDisplay::Make(petEscapedMoldkit, petEscapedParent, Mode().petsEscapedList.front());
  petEscapeInfoText->SetText(
      Format(Localization::Localize("pwq_got_away",
                                    "{0} got away!\nRescue all pets to complete the level"),
             NamesOf(Mode().petsEscapedList)));
}

static void ShowPowerup(Button& button, SceneObject& coin, Label& cost, const Decimal& price,
                        bool shown) {
  // Hides the button's parent, so that whatever belongs to the offer goes with it.
  button.object()->parent()->SetActive(shown);
  // A price of zero shows FREE and no coin.
  coin.SetActive(price > 0);
  cost.SetText(price > 0 ? ToText(price) : Localization::Localize("free_upper", "FREE"));
}

void PWQGameOverPopup::ShowPowerups() {
  const bool stuck = loseCondition == NoMoreWords;
  // Refreshing or hinting is offered from three selectable letters on.
  const bool hasLetters = Board().GetTilesWithSelectableLetters().size() > 2;
  // Not offered when the board already has its full number of columns.
  ShowPowerup(*hintAddColumnButton, *hintAddColumnCoinIcon, *hintAddColumnCostText,
              Econ().PowerupCostAddColumn(),
              Board().currentColumns.size() < PWQGameUIController::MAX_COLUMNS);
  ShowPowerup(*hintRefreshButton, *hintRefreshCoinIcon, *hintRefreshCostText,
              Econ().PowerupCostRefresh(), hasLetters);
  // With no words left there is nothing to hint at, so this one is for a voluntary retry only.
  ShowPowerup(*hintWordButton, *hintWordCoinIcon, *hintWordCostText, Board().HintCost(),
              hasLetters && !stuck);
  noMoreWordsHeaderText->SetText(stuck ? Localization::Localize("pwq_no_words", "NO MORE WORDS")
                                       : Localization::Localize("pwq_ask_retry", "RETRY?"));
  noMoreWordsInfoText->SetText(
      stuck ? Localization::Localize("pwq_no_words_info",
                                     "There are no more words to make with the current letters! "
                                     "Use a powerup or retry the level!")
            : Localization::Localize(
                  "pwq_ask_retry_info",
                  "Are you sure you want to retry? You can also use a Powerup to keep playing."));
}

// ---- giving up ----

void PWQGameOverPopup::OnRetryClicked() {
  // A second tap ends here, so one retry costs one life.
  if (!CloseOnce(this)) return;
  // Goes before the restart, so that the usage it reports is that of the failed try.
  TrackLevelFail(loseCondition);
  PWQPlayer::Instance()->DebitLife(1);
  Mode().RestartLevel();
}

void PWQGameOverPopup::OnCloseButtonClicked() {
  // A board without words cannot be played on, so closing means retrying. After a voluntary stop
  // it just resumes the game and costs nothing.
  if (loseCondition == NoMoreWords) return OnRetryClicked();
  if (CloseOnce(this)) Board().ResumePlay();
}

void PWQGameOverPopup::TrackLevelFail(LoseCondition condition) {
  const std::string_view why = condition == PetEscaped      ? "Balloon Escape"
                               : condition == VoluntaryFail ? "Retried Level"
                                                            : "Out of Words";
  App::Tracker()->track(Events::WG_LEVEL_COMPLETE,
                        PWQPlayer::Instance()->LevelUsage().Set("Level Failed", why));
}

// ---- going on ----

// True when the player has the coins. Else the store opens, and this popup again after it.
bool PWQGameOverPopup::CloseToPay(const Decimal& price, TrackerPurchasePoints point) {
  // The popup closes whether or not the player can pay, and a second tap counts as not paying.
  if (!CloseOnce(this)) return false;
  // Bound to the board and holding its own copy of the condition, because this popup is closed by
  // the time the store is.
  const Action comeBack(&Board(), [condition = loseCondition] { Show(condition, true); });
  return WGStoreProxy::Affords({price}, point, {.onClose = comeBack});
}

void PWQGameOverPopup::OnBringBackClicked() {
  // Unlike the powerups this does not call ResumePlay: the turn is still waiting in
  // DoEndOfTurnGridResolution, and goes on when the list of escaped pets is empty.
  if (CloseToPay(Econ().bringBackPetCost, TrackerPurchasePoints::Pet_Return_OOC))
    Mode().BringBackPets();
}

void PWQGameOverPopup::OnHintAddColumnClicked() {
  if (!CloseToPay(Econ().PowerupCostAddColumn(), TrackerPurchasePoints::New_Columns_OOC)) return;
  // The board is resumed first, so that the powerup acts on a game in play. The refresh and the
  // word hint keep the same order.
  Board().ResumePlay();
  Board().OnAddColumnClicked();
}

void PWQGameOverPopup::OnHintRefreshClicked() {
  if (!CloseToPay(Econ().PowerupCostRefresh(), TrackerPurchasePoints::Shuffle_OOC)) return;
  Board().ResumePlay();
  Board().OnRefreshHintClicked();
}

void PWQGameOverPopup::OnHintWordClicked() {
  if (!CloseToPay(Board().HintCost(), PurchasePoint::current)) return;
  Board().ResumePlay();
  Board().OnHintClicked();
}

void PWQGameOverPopup::OnWatchVideoClicked() {
  // A voluntary retry matches neither case below, so its video goes out with the unknown tag and
  // an empty source.
  HeyZapAdTag tag = HeyZapAdTag::unknown;
  std::string_view source;
  if (loseCondition == PetEscaped) {
    tag = HeyZapAdTag::rewarded_ads_pet_escaped;
    source = "Pet Escaped Ads";
  } else if (loseCondition == NoMoreWords) {
    tag = HeyZapAdTag::rewarded_ads_out_of_words;
    source = "Out of Words Ads";
  }
  // The source is captured by value and points to a literal, so paying does not depend on this
  // popup still existing.
  RewardedVideo::Show(
      {.tag = tag, .pay = [source] { PWQPlayer::Instance()->CreditLife(1, source); }});
}

}  // namespace Pawlexa
