#include "games/forest/events/master/ForestMasterPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/completion/GVQLevelClearPopup.h"
#include "games/forest/events/master/ForestMasterEventHandler.h"
#include "ui/windows/WGWindowManager.h"

using Window = ForestMasterWindow;
using Info = ForestMasterPopup;
using Reward = ForestMasterRewardPopup;
static const auto window = Describe<Window, Component>("ForestMasterWindow")
                               .Required("coinText", &Window::coinText)
                               .Required("acornText", &Window::acornText);
static const auto info = Describe<Info, Window>("ForestMasterPopup")
                             .Required("growButton", &Info::growButton)
                             .Required("progressBar", &Info::progressBar)
                             .Required("progressText", &Info::progressText)
                             .Required("timerText", &Info::timerText);
static const auto reward = Describe<Reward, Window>("ForestMasterRewardPopup")
                               .Required("collectButton", &Reward::collectButton);

ForestMasterEventHandler* Window::handler() const {
  return Get<EventWindow>()->handler<ForestMasterEventHandler>();
}

void Window::ShowPrize(bool showCurrentLevel) {
  coinText->SetText(AmountText(handler()->GetCoinReward(showCurrentLevel)));
  acornText->SetText(AmountText(handler()->GetAcornReward(showCurrentLevel)));
}

// ---- what there is to win ----

void Info::OnStart() {
  growButton->clicked.Add(this, &Info::OnGrowButtonClicked);
  Get<EventWindow>()->refreshed.Add(this, &Info::Refresh);
  Refresh();
}

void Info::Refresh() {
  if (!handler()) return;
  const EventProgress bar = *handler()->GetProgressBar();
  progressBar->SetValue(bar.value);
  progressBar->fill->SetActive(bar.value > 0);
  progressText->SetText(bar.text);
  ShowPrize(true);
  timerText->SetText(TimeLeft::Ticking(handler()->GetTimeLeft()));
}

void Info::OnGrowButtonClicked() {
  if (handler()) handler()->OnMyPopupWasClosed_action = nullptr;  // no way back to the list
  Get<EventWindow>()->Close();
  const WGWindowManager* const windows = WGWindowManager::Instance();
  const SceneObject* const below = windows ? windows->CurrentWindow() : nullptr;
  if (auto* const card = below ? below->GetBelow<Groveline::GVQLevelClearPopup>() : nullptr)
    return card->CloseAndGoToScene(SceneType::Special);
  if (MetaGame().getActiveSceneType() != SceneType::Special)
    MetaGame().LoadScene(SceneType::Special, false);
}

// ---- what is won ----

void Reward::OnStart() {
  if (!handler()) return Close();
  collectButton->clicked.Add(this, &Reward::OnCollectClicked);
  ShowPrize(false);
  PlayEventSound("Collect Reward");
}

void Reward::OnCollectClicked() {
  collectButton->SetInteractable(false);
  if (!handler()) return Close();
  Get<EventWindow>()->collector->Collect(handler()->Prize(), "Forest Master Reward",
                                         {handler(), &ForestMasterEventHandler::MarkEventRewarded},
                                         {this, &Reward::Close});
  Groveline::ForestHooks::Get().flushPlayerData.Run();
}

void Reward::Close() {
  ForestMasterEventHandler* const event = handler();
  Get<EventWindow>()->Close();
  if (event && event->EventCompleted()) event->UpdateProgress();
}
