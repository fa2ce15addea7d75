// What a pick pays, and the second deal that a video buys.

#include "app/App.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "features/cardpick/ChestCardGame.h"
#include "features/cardpick/PickerGameButton.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/completion/UnopenedChest.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"

#include <set>

// Holds the moment the daily guarantee was last taken; TakeGuaranteeOfToday writes it and
// RerollBonusToday reads it.
static constexpr std::string_view kGuaranteeKey = "rerollLast";

bool QZRLevelComplete::RerollBonusToday() {
  // Only the calendar day in UTC counts, not the hours passed: a guarantee taken at 23:59 can be
  // taken again a minute later.
  return CKeystash::GetTime(kGuaranteeKey).date() == DateTimeCheat::UtcNow().date();
}

void QZRLevelComplete::StartMinigame() {
  cardGame->StartMinigame(QZREcon::Get().chestRewardMultis[quiz().myChest]);
}

// ---- the pick ----

// Of the cards on the table: the knobs may have changed since they were dealt.
static std::optional<int> NextBetter(const ChestCardGame& table, int than) {
  // The set sorts the values and drops duplicates, and upper_bound looks for strictly more. With
  // 2, 3, 3 and 5 on the table, 3 leads to 5, while 5 leads to nothing.
  std::set<int> values;
  for (const PickerGameButton* const card : table.gameButtons) values.insert(card->value);
  const auto better = values.upper_bound(than);
  return better == values.end() ? std::nullopt : std::optional(*better);
}

static bool RedrawUnlocked() {
  const int playedAt = App::Player()->level() - 1;
  return AdsManager::Instance()->VideoEnabledAndUnlocked() &&
         GameEcon::IsEnabledAndLevelMet(playedAt, QZREcon::Get().multiplierRedrawUnlockLevel);
}

void QZRLevelComplete::MultiplierPicked(int multi, QZRPickerGameButton& selectedButton) {
  // No second deal is offered when the pick is already the best on the table or when this quiz has
  // had its redraw.
  const bool redraw = NextBetter(*cardGame, multi) && !quiz().hasRerolledChest && RedrawUnlocked();
  if (redraw) {
    // With a redraw on offer nothing is credited yet. The pick is only noted in the quiz, where
    // KeepFirstPick reads it to pay it and Guarantee reads it as the lower bound for the second
    // card.
    quiz().selectedMulitplier = multi;
    UnopenedChest::Remember(quiz());
  } else {
    // Credits before the reveal starts, so the payment does not depend on the animation running to
    // its end.
    Grant(Guarantee(multi, selectedButton));
  }
  StartRoutine(animateReveal(&selectedButton, redraw));
}

static bool TakeGuaranteeOfToday() {
  if (QZRLevelComplete::RerollBonusToday()) return false;
  // Marks the day as used at once, so a second call on the same day returns false.
  CKeystash::SetTime(kGuaranteeKey, DateTimeCheat::UtcNow());
  return true;
}

// A second pick never pays less than the first, and once a day it pays more.
int QZRLevelComplete::Guarantee(int multi, QZRPickerGameButton& selectedButton) {
  // When OnVideoResponse has already taken today's guarantee, the flag carries it here, since
  // asking again would give false. The exchange clears the flag, so it serves one pick.
  const bool more = std::exchange(guaranteed_, false) || TakeGuaranteeOfToday();
  const int first = quiz().selectedMulitplier;
  // After a first pick of 3 with 2, 3 and 5 on the table, the guarantee makes 5 the least, and
  // without it 3 is. If nothing beats the first pick, the least stays at the first pick.
  const int least = more ? NextBetter(*cardGame, first).value_or(first) : first;
  if (multi >= least) return multi;
  // Done before MultiplierPicked starts the reveal, so that the selected card has been changed to
  // the value that is paid.
  cardGame->Exchange(selectedButton, least);
  return least;
}

void QZRLevelComplete::Grant(int multi) {
  // The object needs a name: it then lives until the function ends and spans the crediting below,
  // while an unnamed temporary would be gone before it.
  const Winnings::Taking chest(UnopenedChest::kId);
  QZRMainController::Instance()->RewardMultiPicked(multi);
}

Routine QZRLevelComplete::animateReveal(Ref<QZRPickerGameButton> selected, bool rerollAvailable) {
  co_await cardGame->animateReveal(selected);
  // With the offer open this routine ends without moving on. KeepFirstPick, or the pick from the
  // second deal, later leads to the state after the cards.
  if (rerollAvailable) {
    OfferRedraw(true);
    cardGame->openChestImage->SetTint({0.5f, 0.5f, 0.5f, 1});
    co_return;
  }
  co_await SecondsOrTouch(1.5f);
  co_await SetupPostMinigameState();
}

// ---- the redraw ----

void QZRLevelComplete::OfferRedraw(bool shown) {
  redrawButton->object()->SetActive(shown);
  noThanksButton->object()->SetActive(shown);
}

void QZRLevelComplete::AllowRedraw(bool allowed) {
  redrawButton->SetInteractable(allowed);
  noThanksButton->SetInteractable(allowed);
}

void QZRLevelComplete::RedrawMultiplier(bool connected) {
  if (quiz().hasCollectedChest) return;  // declined while the network was being asked
  if (!connected) return WGMessagePopup::TellOffline();
  // Both buttons are locked while the video is pending, otherwise the player could decline, be
  // paid for the first pick, and then still be dealt new cards.
  AllowRedraw(false);
  RewardedVideo::Show({.tag = HeyZapAdTag::rewarded_extra_lives,
                       .told = {this, &QZRLevelComplete::OnVideoResponse},
                       .hasOwnWords = true});
}

void QZRLevelComplete::OnVideoResponse(VideoOutcome outcome) {
  // The offer is still open in this case, so the buttons locked by RedrawMultiplier must be
  // released.
  if (outcome == VideoOutcome::Busy) return AllowRedraw(true);
  if (outcome == VideoOutcome::Watched) {
    OfferRedraw(false);
    // Must be set before the new deal: it is what sends the next call of MultiplierPicked to
    // Guarantee and Grant instead of to another offer.
    quiz().hasRerolledChest = true;
    guaranteed_ = TakeGuaranteeOfToday();
    // The table still holds the first deal here, so this has to come before StartMinigame. After a
    // first pick of 2 from 2, 3 and 5 it passes on 3, and 0 if no card is better.
    if (guaranteed_)
      UnopenedChest::Remember(quiz(), NextBetter(*cardGame, quiz().selectedMulitplier).value_or(0));
    return StartMinigame();
  }
  auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>();
  // If the message can't be shown, nobody could close it to call KeepFirstPick, so the first pick
  // is paid right away.
  if (!message) return KeepFirstPick();
  WGMessagePopup::TellIn(
      message, Localization::Localize("unavailable_upper", "UNAVAILABLE"),
      Localization::Localize("no_videos_explanation", "Sorry, no videos available at this time."),
      {this, &QZRLevelComplete::KeepFirstPick});
}

void QZRLevelComplete::KeepFirstPick() {
  // A chest that has been collected pays nothing more, whichever way the call arrives.
  if (quiz().hasCollectedChest) return;
  OfferRedraw(false);
  Grant(quiz().selectedMulitplier);
  StartRoutine(SetupPostMinigameState());
}
