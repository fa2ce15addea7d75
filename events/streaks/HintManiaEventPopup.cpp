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

using Handler = HintManiaEventHandler;
using Popup = HintManiaEventPopup;
using Waiting = HintManiaGameplayButton;
static const auto described =
    Describe<Popup, GoalPopup>("HintManiaEventPopup").Required("chances", &Popup::chances);
static const auto waiting = Describe<Waiting, Component>("HintManiaGameplayButton")
                                .Required("hintManiaButton", &Waiting::hintManiaButton)
                                .Function("OnGameEventHandlerProgress", &Waiting::CheckShowButton)
                                .Function("OnGameEventControllerUpdate", &Waiting::CheckShowButton)
                                .Function("OnGameEventDataReceived", &Waiting::CheckShowButton);
static const StagePart part(kWordGames, StagePart::WheelUpperLeft, 20, "events/streaks/hintPrize");

void Popup::OnEnabled() {
  Handler* const handler = Handler::Instance;
  if (!handler) return Close();
  for (size_t i = 0; i < chances.size(); ++i)
    chances[i]->Show(i < handler->prizes.size() && !handler->IsRewardReadyToCollect()
                         ? EventReward{handler->prizes[i].type, handler->prizes[i].amount}
                         : EventReward());
  if (const GameEventRewardType won = handler->currentRewardType; handler->IsRewardReadyToCollect())
    return ShowCollectView(Localization::Localize("hm_won", "Lucky you! Your hint won a prize."),
                           {won, handler->GetRewardValue(won)});
  ShowInfoView(Format(Localization::Localize("hm_events_popup",
                                             "Every Hint has a {0}% chance of granting a reward.  "
                                             "Use more Hints to win more prizes!"),
                      handler->hintRewardOdds),
               {});
}

void Popup::OnClick_PlayButton() {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  AmplitudePluginHelper::lastFeatureAccessPoint = SceneDictator::IsInGameScene()
                                                      ? hintmania_gameplay_event_button
                                                      : hintmania_lobby_event_button;
}

void Popup::OnClick_CollectButton(bool) {
  Collect([] { Handler::Instance->CollectReward(); });
}

// ---- beside the hint button ----

void Waiting::OnCreated() {
  for (const char* notice :
       {"OnGameEventHandlerProgress", "OnGameEventControllerUpdate", "OnGameEventDataReceived"})
    NotificationCenter::DefaultCenter()->AddObserver(this, notice);
  hintManiaButton->clicked.Add(this, [] {
    if (Handler::Instance) Handler::Instance->ShowPopup();
  });
}

void Waiting::CheckShowButton() {
  hintManiaButton->object()->SetActive(Handler::Instance &&
                                       Handler::Instance->IsRewardReadyToCollect());
}
