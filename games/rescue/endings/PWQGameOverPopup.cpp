#include "games/rescue/endings/PWQGameOverPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "economy/ads/RewardedVideo.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/shelter/PetDisplays.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

namespace Pawlexa {

using This = PWQGameOverPopup;
using enum LoseCondition;

static const auto described =
    Describe<This, Component>("PWQGameOverPopup")
        .Required("petEscapedWindow", &This::petEscapedWindow)
        .Required("noMoreWordsWindow", &This::noMoreWordsWindow)
        .Required("petEscapeCloseButton", &This::petEscapeCloseButton)
        .Required("bringBackButton", &This::bringBackButton)
        .Required("petEscapeRetryButton", &This::petEscapeRetryButton)
        .Required("petEscapeWatchVideoButton", &This::petEscapeWatchVideoButton)
        .Required("petEscapeInfoText", &This::petEscapeInfoText)
        .Required("bringBackPriceText", &This::bringBackPriceText)
        .Required("petEscapedParent", &This::petEscapedParent)
        .Required("petEscapedMoldkit", &This::petEscapedMoldkit)
        .Required("noMoreWordsHeaderText", &This::noMoreWordsHeaderText)
        .Required("noMoreWordsInfoText", &This::noMoreWordsInfoText)
        .Required("noMoreWordsCloseButton", &This::noMoreWordsCloseButton)
        .Required("noMoreWordsRetryButton", &This::noMoreWordsRetryButton)
        .Required("noMoreWordsWatchVideoButton", &This::noMoreWordsWatchVideoButton)
        .Required("hintAddColumnButton", &This::hintAddColumnButton)
        .Required("hintAddColumnCoinIcon", &This::hintAddColumnCoinIcon)
        .Required("hintAddColumnCostText", &This::hintAddColumnCostText)
        .Required("hintRefreshButton", &This::hintRefreshButton)
        .Required("hintRefreshCoinIcon", &This::hintRefreshCoinIcon)
        .Required("hintRefreshCostText", &This::hintRefreshCostText)
        .Required("hintWordButton", &This::hintWordButton)
        .Required("hintWordCoinIcon", &This::hintWordCoinIcon)
        .Required("hintWordCostText", &This::hintWordCostText);

static PWQGameUIController& Board() {
  return *PWQGameUIController::Instance();
}

static PWQGameMode& Mode() {
  return *PawlexaController::Instance()->currentGame();
}

static const PWQGameEcon& Econ() {
  return *PWQGameEcon::Instance();
}

void This::Show(LoseCondition condition, bool showNext) {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<This>(showNext)) popup->Setup(condition);
}

void This::OnCreated() {
  petEscapeCloseButton->clicked.Add(this, &This::OnRetryClicked);
  petEscapeRetryButton->clicked.Add(this, &This::OnRetryClicked);
  petEscapeWatchVideoButton->clicked.Add(this, &This::OnWatchVideoClicked);
  bringBackButton->clicked.Add(this, &This::OnBringBackClicked);
  noMoreWordsCloseButton->clicked.Add(this, &This::OnCloseButtonClicked);
  noMoreWordsRetryButton->clicked.Add(this, &This::OnRetryClicked);
  noMoreWordsWatchVideoButton->clicked.Add(this, &This::OnWatchVideoClicked);
  hintAddColumnButton->clicked.Add(this, &This::OnHintAddColumnClicked);
  hintRefreshButton->clicked.Add(this, &This::OnHintRefreshClicked);
  hintWordButton->clicked.Add(this, &This::OnHintWordClicked);
  Every(0.5f, "videos", {this, &This::OfferVideo});
}

// ---- what it shows ----

void This::Setup(LoseCondition condition) {
  loseCondition = condition;
  petEscapedWindow->SetActive(condition == PetEscaped);
  noMoreWordsWindow->SetActive(condition != PetEscaped);
  OfferVideo();
  if (condition == PetEscaped)
    ShowEscape();
  else
    ShowPowerups();
}

// Not for a life that there is no room for.
void This::OfferVideo() {
  const bool offered = RewardedVideo::Offered() && !PWQPlayer::Instance()->IsLivesMaxed();
  petEscapeWatchVideoButton->SetInteractable(offered);
  noMoreWordsWatchVideoButton->SetInteractable(offered);
}

void This::ShowEscape() {
  bringBackPriceText->SetText(ToText(Econ().bringBackPetCost));
  if (Mode().petsEscapedList.empty() || petEscapedParent->child(0)) return;
  const SnugpawType first = Mode().petsEscapedList.front();
  PWQCapturedPetDisplay::Make(petEscapedMoldkit, petEscapedParent, first);
  petEscapeInfoText->SetText(
      Format(Localization::Localize("pwq_got_away",
                                    "{0} got away!\nRescue all pets to complete the level"),
             PWQShelterController::Instance()->GetPet(first)->getName()));
}

static void ShowPowerup(Button& button, SceneObject& coin, Label& cost, const Decimal& price,
                        bool shown) {
  button.object()->parent()->SetActive(shown);
  coin.SetActive(price > 0);
  cost.SetText(price > 0 ? ToText(price) : Localization::Localize("free_upper", "FREE"));
}

void This::ShowPowerups() {
  const bool stuck = loseCondition == NoMoreWords;
  const bool hasLetters = Board().GetTilesWithSelectableLetters().size() > 2;
  ShowPowerup(*hintAddColumnButton, *hintAddColumnCoinIcon, *hintAddColumnCostText,
              Econ().PowerupCostAddColumn(),
              Board().currentColumns.size() < PWQGameUIController::MAX_COLUMNS);
  ShowPowerup(*hintRefreshButton, *hintRefreshCoinIcon, *hintRefreshCostText,
              Econ().PowerupCostRefresh(), hasLetters);
  ShowPowerup(*hintWordButton, *hintWordCoinIcon, *hintWordCostText, Econ().PowerupCostWordHint(),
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

void This::OnRetryClicked() {
  if (!CloseOnce(this)) return;
  TrackLevelFail(loseCondition);
  PWQPlayer::Instance()->DebitLife(1);
  Mode().RestartLevel();
}

void This::OnCloseButtonClicked() {
  if (loseCondition == NoMoreWords) return OnRetryClicked();
  if (CloseOnce(this)) Board().ResumePlay();
}

void This::TrackLevelFail(LoseCondition condition) {
  const std::string_view why = condition == PetEscaped      ? "Balloon Escape"
                               : condition == VoluntaryFail ? "Retried Level"
                                                            : "Out of Words";
  App::Tracker()->track(Events::WG_LEVEL_COMPLETE,
                        PWQPlayer::Instance()->LevelUsage().Set("Level Failed", why));
}

// ---- going on ----

// True when the player has the coins. Else the store opens, and this popup again after it.
bool This::CloseToPay(const Decimal& price, TrackerPurchasePoints point) {
  if (!CloseOnce(this)) return false;
  if (App::Player()->credits() >= price) return true;
  const Action comeBack(&Board(), [condition = loseCondition] { Show(condition, true); });
  WGStoreProxy::Open(point, {.outOfCoins = true, .showNext = true, .onClose = comeBack});
  return false;
}

void This::OnBringBackClicked() {
  if (CloseToPay(Econ().bringBackPetCost, TrackerPurchasePoints::Pet_Return_OOC))
    Mode().BringBackPets();
}

void This::OnHintAddColumnClicked() {
  if (!CloseToPay(Econ().PowerupCostAddColumn(), TrackerPurchasePoints::New_Columns_OOC)) return;
  Board().ResumePlay();
  Board().OnAddColumnClicked();
}

void This::OnHintRefreshClicked() {
  if (!CloseToPay(Econ().PowerupCostRefresh(), TrackerPurchasePoints::Shuffle_OOC)) return;
  Board().ResumePlay();
  Board().OnRefreshHintClicked();
}

void This::OnHintWordClicked() {
  if (!CloseToPay(Econ().PowerupCostWordHint(), PurchasePoint::current)) return;
  Board().ResumePlay();
  Board().OnHintClicked();
}

void This::OnWatchVideoClicked() {
  HeyZapAdTag tag = HeyZapAdTag::unknown;
  std::string_view source;
  if (loseCondition == PetEscaped) {
    tag = HeyZapAdTag::rewarded_ads_pet_escaped;
    source = "Pet Escaped Ads";
  } else if (loseCondition == NoMoreWords) {
    tag = HeyZapAdTag::rewarded_ads_out_of_words;
    source = "Out of Words Ads";
  }
  RewardedVideo::Show(
      {.tag = tag, .pay = [source] { PWQPlayer::Instance()->CreditLife(1, source); }});
}

}  // namespace Pawlexa
