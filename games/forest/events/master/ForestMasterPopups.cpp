/*
 * Runs both windows from the handler, which is looked up through the window at each use and may be
 * gone. The first window redraws its bar, amounts and timer on every refresh and leads to the
 * forest scene. The second shows the completed forest's prize once and passes it to the window's
 * collector, whose completion closes it.
 */
#include "games/forest/events/master/ForestMasterPopups.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/kit/TimeLeft.h"
#include "games/forest/completion/GVQLevelClearPopup.h"
#include "games/forest/events/master/ForestMasterEventHandler.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGWindowManager.h"

DESCRIBE(ForestMasterWindow, EventPopup) {
  REQUIRED(coinText, acornText);
}
DESCRIBE(ForestMasterPopup, ForestMasterWindow) {
  REQUIRED(growButton, progressBar, progressText, timerText);
}
DESCRIBE(ForestMasterRewardPopup, ForestMasterWindow) {
  REQUIRED(collectButton, completedText);
}

ForestMasterEventHandler* ForestMasterWindow::handler() const {
  return window().handler<ForestMasterEventHandler>();
}

void ForestMasterWindow::ShowPrize(bool showCurrentLevel) {
  // Uses the handler unchecked, so callers test it first. True asks for the forest in hand, false
  // for the one just completed.
  coinText->SetText(AmountText(handler()->GetCoinReward(showCurrentLevel)));
  acornText->SetText(AmountText(handler()->GetAcornReward(showCurrentLevel)));
}

// ---- what there is to win ----

void ForestMasterPopup::OnStart() {
  growButton->clicked.Add(this, &ForestMasterPopup::OnGrowButtonClicked);
  window().refreshed.Add(this, &ForestMasterPopup::Refresh);
  // Fills the window at once instead of waiting for the first refresh signal. Refresh tests the
  // handler itself, so no check is needed here.
  Refresh();
}

void ForestMasterPopup::Refresh() {
  if (!handler()) return;
  const EventProgress bar = *handler()->GetProgressBar();
  progressBar->SetValue(bar.value);
  progressBar->fill->SetActive(bar.value > 0);
  progressText->SetText(bar.text);
  ShowPrize(true);
  timerText->SetText(TimeLeft::Ticking(handler()->GetTimeLeft()));
}

void ForestMasterPopup::OnGrowButtonClicked() {
  // Must be cleared before Close, which would otherwise lead the player back to the list.
  if (handler()) handler()->OnMyPopupWasClosed_action = nullptr;  // no way back to the list
  window().Close();
  const WGWindowManager* const windows = WGWindowManager::Instance();
  // Read after closing, so that the current window is the one that lay beneath.
  const SceneObject* const below = windows ? windows->CurrentWindow() : nullptr;
  // A level clear card below has to close itself as it leaves, so it is given the change of scene.
  // Without one the scene is loaded here, unless the player is already in it.
  if (auto* const card = below ? below->GetBelow<Groveline::GVQLevelClearPopup>() : nullptr)
    return card->CloseAndGoToScene(SceneType::Special);
  if (MetaGame().getActiveSceneType() != SceneType::Special)
    MetaGame().LoadScene(SceneType::Special, false);
}

// ---- what is won ----

void ForestMasterRewardPopup::OnStart() {
  if (!handler()) return Close();
  collectButton->clicked.Add(this, &ForestMasterRewardPopup::OnCollectClicked);
  ShowPrize(false);
  completedText->SetText(Format(
      Localization::Localize("forest_master_won", "{0} is complete!\nYou are a true master."),
      Localization::Localize(handler()->CompletedForest())));
  PlaySound("Collect Reward");
}

void ForestMasterRewardPopup::OnCollectClicked() {
  // Disabled before collecting starts, so a second tap cannot collect the prize twice.
  collectButton->SetInteractable(false);
  if (!handler()) return Close();
  window().collector->Collect(*handler(), {this, &ForestMasterRewardPopup::Close});
}

void ForestMasterRewardPopup::Close() {
  // Fetched before closing, as the lookup goes through the window.
  ForestMasterEventHandler* const event = handler();
  window().Close();
  // After the last prize the event may be complete, and what shows its progress has to learn of
  // that.
  if (event && event->EventCompleted()) event->UpdateProgress();
}
