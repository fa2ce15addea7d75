/*
 * Turns the numbers of a weekend goal into one text and one of two views: the rules while levels
 * are missing, or the collect view once they are done. Setup must come first, since it stores the
 * callbacks and values that OnEnabled reads. The text is built in Setup and not on display, so
 * changed numbers need another Setup.
 */
#include "events/streaks/WildWeekendPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "events/frame/kit/BonusGameEcon.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/Weekday.h"
#include "events/streaks/WildWeekendHandler.h"
#include "net/PanelryNetworkedButton.h"

DESCRIBE(WildWeekendPopup, GoalPopup) {}

// Writes the hour of a 12-hour clock into the English pattern itself: hour 0 gives (0 + 11) % 12 +
// 1 = 12'am', hour 13 gives 1'pm'.
static std::string Hour(DateTime time) {
  const std::string english =
      Concat((time.hour() + 11) % 12 + 1, time.hour() < 12 ? "'am'" : "'pm'");
  return time.Format(Localization::Localize("event_clock_pattern", english));
}

// Leaves the placeholders in the text for Setup to fill; levels only picks the plural or the
// singular here. Setup fills all texts with one list, so each number must keep its meaning: {0}
// levels, {1} weekday, {2} hour, {3} coins, {4} golden currency.
static std::string WildRules(GameEventRewardType prize, int levels) {
  if (prize == GameEventRewardType::BonusWheel)
    return Localization::Localize("wild_word_weekend_popup_bonus_wheel",
                                  "Complete {0} levels by {1} at {2} for a chance to earn up to "
                                  "{3} Coins or {4} #currency on the Bonus Wheel!",
                                  "Complete {0} level by {1} at {2} for a chance to earn up to "
                                  "{3} Coins or {4} #currency on the Bonus Wheel!",
                                  levels);
  if (prize == GameEventRewardType::BonusSlots)
    return Localization::Localize("wild_word_weekend_popup_bonus_slots",
                                  "Complete {0}  levels by {1} at {2} for a chance to earn up to "
                                  "900 Coins and #currency on the Bonus Spinner!",
                                  "Complete {0} level by {1} at {2} for a chance to earn up to "
                                  "900 Coins and #currency on the Bonus Spinner!",
                                  levels);
  return Localization::Localize("wildweekendpopup_description",
                                "Complete {0} levels by {1} at {2} and get a huge coin reward!",
                                "Complete {0} level by {1} at {2} and get a huge coin reward!",
                                levels);
}

void WildWeekendPopup::Setup(int levelsCompleted, int totalLevels, bool hasCollected,
                             GameEventRewardType rewardType, DateTime eventEndDate,
                             Action collectCallback, Action firstSeenCallback,
                             WildWeekendHandler& handler) {
  HandleCollectCallback = std::move(collectCallback);
  HandleFirstSeenCallback = std::move(firstSeenCallback);
  completed_ = levelsCompleted;
  total_ = totalLevels;
  collected_ = hasCollected;
  prize_ = {rewardType, handler.getRewardValue()};

  const DateTime end = LocalDeadline(eventEndDate);
  const BonusGameEcon& econ = BonusGameEcon::Get();
  description = Format(
      completed_ < total_
          ? WildRules(rewardType, total_)
          : Localization::Localize(
                "wildweekendpopup_complete_desc",
                "Congratulations!\nYou've completed {0} levels!\nCollect your reward!",
                "Congratulations!\nYou've completed {0} level!\nCollect your reward!", total_),
      total_, Weekday(end), Hour(end), econ.maxBonusGameWheelAwardCoins(),
      econ.maxBonusGameWheelAwardGoldenCurrency());
  // A window that is already running is redrawn at once with the new values, which also calls the
  // first-seen callback.
  if (running()) OnEnabled();
}

void WildWeekendPopup::OnCreated() {
  GoalPopup::OnCreated();
  window().toLevel = [] { MetaGame().WildWeekedOnContinue(); };
}

void WildWeekendPopup::OnEnabled() {
  HandleFirstSeenCallback();
  ShowBar(EventProgress::Of(completed_, total_));
  if (completed_ < total_) return ShowInfoView(description, prize_);
  ShowCollectView(description, prize_);
  parts().collectButton->SetInteractable(!collected_);
  // The close button appears only after collection, while the collect button works only before it,
  // so an unclaimed prize keeps the player at the collect button.
  window().closeButton->object()->SetActive(collected_);
}

void WildWeekendPopup::OnClick_CollectButton(bool) {
  Collect(HandleCollectCallback);
}
