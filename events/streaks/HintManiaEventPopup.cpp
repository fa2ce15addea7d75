/*
 * Shows hint mania in one of two views and keeps the gameplay button in step with it. OnEnabled
 * asks the handler whether a prize waits: if so the window offers what NextReward names, otherwise
 * it lists the prizes and the odds. Collecting goes back to the handler, which may open the window
 * again for the next kind. The button listens for event notifications and asks the same question
 * each time.
 */
#include "events/streaks/HintManiaEventPopup.h"

#include "app/NotificationCenter.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "events/frame/goal/Prize.h"
#include "events/streaks/HintManiaEventHandler.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/stage/StagePart.h"

DESCRIBE(HintManiaEventPopup, GoalPopup) {
  REQUIRED(chances);
}
DESCRIBE(HintManiaGameplayButton, Component) {
  REQUIRED(hintManiaButton);
  // These three names must match the list that OnCreated gives to AddObserver.
  Function("OnGameEventHandlerProgress", &HintManiaGameplayButton::CheckShowButton);
  Function("OnGameEventControllerUpdate", &HintManiaGameplayButton::CheckShowButton);
  Function("OnGameEventDataReceived", &HintManiaGameplayButton::CheckShowButton);
}
static const StagePart part(kWordGames, StagePart::WheelUpperLeft, 20, "events/streaks/hintPrize");

void HintManiaEventPopup::OnEnabled() {
  HintManiaEventHandler* const handler = HintManiaEventHandler::Instance;
  if (!handler) return Close();
  // Slot i shows prize i. Slots beyond the list get an empty reward, as do all of them while a
  // prize waits, so that the prize stands alone.
  for (size_t i = 0; i < chances.size(); ++i)
    chances[i]->Show(i < handler->prizes.size() && !handler->IsRewardReadyToCollect()
                         ? EventReward{handler->prizes[i].type, handler->prizes[i].amount}
                         : EventReward());
  if (handler->IsRewardReadyToCollect())
    return ShowCollectView(Localization::Localize("hm_won", "Lucky you! Your hint won a prize."),
                           handler->NextReward());
  ShowInfoView(Format(Localization::Localize("hm_events_popup",
                                             "Every Hint has a {0}% chance of granting a reward.  "
                                             "Use more Hints to win more prizes!"),
                      handler->hintRewardOdds),
               {});
}

void HintManiaEventPopup::OnClick_PlayButton() {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  // Records only where the window was used from, a level or outside it.
  AmplitudePluginHelper::lastFeatureAccessPoint = SceneDictator::IsInGameScene()
                                                      ? hintmania_gameplay_event_button
                                                      : hintmania_lobby_event_button;
}

void HintManiaEventPopup::OnClick_CollectButton(bool) {
  // The handler is looked up when the action runs, not when the button is pressed.
  Collect([] { HintManiaEventHandler::Instance->CollectReward(); });
}

// ---- beside the hint button ----

void HintManiaGameplayButton::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(
      this,
      {"OnGameEventHandlerProgress", "OnGameEventControllerUpdate", "OnGameEventDataReceived"});
  hintManiaButton->clicked.Add(this, [] {
    // The event may have gone since the button was last updated, so the handler is checked at the
    // click.
    if (HintManiaEventHandler::Instance) HintManiaEventHandler::Instance->ShowPopup();
  });
}

// Also called by OnEnabled, so the button is right from the start and does not wait for the first
// notification.
void HintManiaGameplayButton::CheckShowButton() {
  hintManiaButton->object()->SetActive(HintManiaEventHandler::Instance &&
                                       HintManiaEventHandler::Instance->IsRewardReadyToCollect());
}
