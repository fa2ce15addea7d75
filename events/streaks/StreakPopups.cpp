/*
 * Fills the two streak windows from their handlers each time they are enabled. OnEnabled finds the
 * handler, closes the window if there is nothing to show, and otherwise picks the collect view or
 * the rules, depending on whether a prize waits. The collect buttons lead back to the handler's
 * CollectReward, so the windows themselves keep no state of the event. Opening a window and
 * pressing play both note from which scene the player came.
 */
#include "events/streaks/StreakPopups.h"

#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "events/frame/kit/BonusGameEcon.h"
#include "events/streaks/HotStreakEventHandler.h"
#include "events/streaks/SuperStreakEventHandler.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

DESCRIBE(SuperStreakPopup, GoalPopup) {}
DESCRIBE(HotStreakPopup, GoalPopup) {}

// In any scene but the lobby and a level, the last access point stays as it was.
static void CameFrom(AmplitudePluginHelper::FeatureAccessPoints inLobby,
                     AmplitudePluginHelper::FeatureAccessPoints inLevel) {
  const SceneType scene = SceneDictator::GetActiveSceneType();
  if (scene == SceneType::Lobby) AmplitudePluginHelper::lastFeatureAccessPoint = inLobby;
  if (scene == SceneType::Game) AmplitudePluginHelper::lastFeatureAccessPoint = inLevel;
}

// ---- super streaks ----

void SuperStreakPopup::UpdateFeaturePoint() {
  CameFrom(AmplitudePluginHelper::FeatureAccessPoints::superstreak_home_event_button,
           AmplitudePluginHelper::FeatureAccessPoints::superstreak_gameplay_event_button);
}

void SuperStreakPopup::OnEnabled() {
  SuperStreakEventHandler* const handler = SuperStreakEventHandler::Instance;
  // A completed ladder has no current tier left to show or pay, so the window closes before it
  // reads a bar or a prize.
  if (!handler || handler->EventCompleted()) return Close();
  ShowBar(*handler->GetProgressBar());
  handler->IsRewardReadyToCollect() ? ShowCanCollectPopup(*handler) : ShowInfoPopup(*handler);
  UpdateFeaturePoint();
}

void SuperStreakPopup::ShowCanCollectPopup(SuperStreakEventHandler& handler) {
  ShowCollectView(Localization::Localize("super_streak_completed_exc", "Super Streak Completed!"),
                  handler.GetReward());
}

// All three texts take {0} as the length of the row and {1} as the levels of the tier. Only the
// wheel's text uses {2} and {3}, the caller's coin and currency maximums.
static std::string Rules(GameEventRewardType prize) {
  if (prize == GameEventRewardType::BonusSlots)
    return Localization::Localize(
        "ssw_event_popup_bonus_spin",
        "During Super Streak Levels, get streaks of {0} or more correct answers in a row. Complete "
        "{1} Super Streak levels for a chance to earn up to 900 coins or #currency_l on the "
        "Bonus Spinner!");
  if (prize == GameEventRewardType::BonusWheel)
    return Localization::Localize(
        "ssw_event_popup_bonus_wheel",
        "During Super Streak Levels, get streaks of {0} or more correct answers in a row. Complete "
        "{1} Super Streak levels for a chance to earn up to {2} coins and {3} #currency_l on the "
        "Bonus Wheel!");
  return Localization::Localize(
      "ssw_event_popup_coins",
      "During Super Streak Levels, get streaks of {0} or more correct answers in a row. Complete "
      "{1} Super Streak levels to earn a big reward!");
}

void SuperStreakPopup::ShowInfoPopup(SuperStreakEventHandler& handler) {
  const BonusGameEcon& econ = BonusGameEcon::Get();
  // The goal named here is the knob, not that of the level in play: with a knob of 5, a board of 4
  // answers is played for 3, but the rules still say 5.
  ShowInfoView(Format(Rules(handler.GetRewardType()), handler.getCurrentStreakGoal(),
                      handler.getCurrentTierReq(), econ.maxBonusGameWheelAwardCoins(),
                      econ.maxBonusGameWheelAwardGoldenCurrency()),
               handler.GetReward());
}

void SuperStreakPopup::OnClick_CollectButton(bool) {
  // The handler is looked up when the action runs, not kept from OnEnabled.
  Collect([] { SuperStreakEventHandler::Instance->CollectReward(); });
}

// ---- hot streaks ----

void HotStreakPopup::UpdateFeaturePoint() {
  CameFrom(AmplitudePluginHelper::FeatureAccessPoints::hotstreaks_lobby_event_button,
           AmplitudePluginHelper::FeatureAccessPoints::hotstreaks_gameplay_event_button);
}

void HotStreakPopup::OnEnabled() {
  HotStreakEventHandler* const handler = HotStreakEventHandler::Instance;
  if (!handler) return Close();
  // One prize serves both views, since the coins are the same before and after the goal is
  // reached.
  const EventReward prize{GameEventRewardType::Coins, handler->GetCoinReward()};
  if (handler->IsRewardReadyToCollect())
    ShowCollectView(Localization::Localize("hot_streak_reached", "What a streak! You're on fire!"),
                    prize);
  else
    ShowInfoView(Localization::Localize(
                     "hot_streak_rules",
                     "Every few levels, one is hot. Find a word to light the streak, then keep "
                     "going without a mistake until the count at the flame is full!"),
                 prize);
  UpdateFeaturePoint();
}

void HotStreakPopup::OnClick_CollectButton(bool) {
  Collect([] { HotStreakEventHandler::Instance->CollectReward(); });
}
