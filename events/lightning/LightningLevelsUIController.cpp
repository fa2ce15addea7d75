/*
 * Shows the lightning on the board and drives the countdown of the event handler while a struck
 * level is played. ShowLightningEffects switches it on, and from then on UpdateTimer runs through
 * the FrameSkipper and chooses between ending, pausing and running. The handler owns the time;
 * this side keeps the reasons to halt it, such as a purchase, a paused app or a covering window.
 * DestroyLightningEffects switches everything off and can run without a handler, while ResetAll
 * needs one because it also resets the countdown.
 */
#include "events/lightning/LightningLevelsUIController.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/purchases/PurchasesHandler.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "events/frame/panel/EventButtonPanel.h"
#include "events/lightning/LightningEffects.h"
#include "events/lightning/LightningFlyouts.h"
#include "events/lightning/LightningLevelsEventHandler.h"
#include "events/lightning/WGEventButtonProgressLightningLevels.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessageFlyout.h"
#include "ui/stage/StagePart.h"
#include "words/board/WordRegion.h"

DESCRIBE(LightningLevelsUIController, Component) {
  REQUIRED(lightningEffectsMoldkit, lightningEffectsParent);
  // InitKestrelSingleton gives the notification center this method by its name as a string, so a
  // new name has to go into both places.
  FUNCTIONS(OnInAppPurchaseStarted);
}
static const StagePart lightningLevelsPart(kWordGames, StagePart::Board, 40,
                                           "events/lightning/levels");

void LightningLevelsUIController::InitKestrelSingleton() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnInAppPurchaseStarted");
  // Each way a purchase can end has to clear the flag, or the countdown would stand still until
  // the app is next paused and resumed.
  for (auto* const outcome :
       {&PurchasesHandler::OnPurchaseCompleted, &PurchasesHandler::OnPurchaseFailure,
        &PurchasesHandler::OnPurchasePending})
    outcome->Add(this, [this](const PurchaseModel&) { purchasing_ = false; });
}

bool LightningLevelsUIController::useRevisedUX() {
  const auto* const event = LightningLevelsEventHandler::Instance.get();
  return event && event->countsOnBoard();
}

WGEventButtonProgressLightningLevels* LightningLevelsUIController::EventProgressUI() const {
  for (const EventButtonPanel* const panel : Scenes::FindAll<EventButtonPanel>())
    if (panel->layout == LayoutType::EventProgress && panel->displayContext == DisplayContext::Game)
      return dynamic_cast<WGEventButtonProgressLightningLevels*>(
          panel->GetEventButton(LightningLevelsEventHandler::LIGHTNING_LEVELS_EVENT_ID));
  return nullptr;
}

// ---- coming and going ----

void LightningLevelsUIController::ShowLightningEffects(bool isFTUX) {
  // Set before anything else, because UpdateTimer and Strike do nothing without it.
  showing_ = true;
  // One more update just before the level ends lets a solved board halt the countdown even if no
  // tick came in between.
  if (WordRegion* const board = WordRegion::instance())
    board->onBeforeLevelComplete.AddOnce(this, &LightningLevelsUIController::UpdateTimer);
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &LightningLevelsUIController::UpdateTimer};
  if (!useRevisedUX()) {
    ShowCountdown();
  } else if (auto* const progress = EventProgressUI()) {
    progress->canvasGroup->SetAlpha(1);
    progress->Refresh();  // before a window halts the countdown
  }
  UpdateTimertext();

  if (isFTUX)
    ShowFTUX();
  else if (!useRevisedUX())
    ShowLightningStrikeFlyout();
  // Run at once, so that a window opened above halts the countdown without waiting for the next
  // tick.
  UpdateTimer();
}

void LightningLevelsUIController::ShowFTUX() {
  if (countdownButton) {
    auto* const flyout = MetaGame().ShowPanelryMonolith<WGLightningLevelsFTUXFlyout>();
    // The strike is handed over as the follow-up, so the first time it comes after the
    // explanation. The revised display below passes an empty action.
    if (flyout)
      flyout->ShowFTUX(countdownButton->object(),
                       {this, &LightningLevelsUIController::ShowLightningStrikeFlyout});
    firstTimeFlyout_ = flyout;
  } else if (auto* const progress = EventProgressUI()) {
    auto* const flyout = MetaGame().ShowPanelryMonolith<WGLightningLevelsFTUXFlyoutV2>();
    if (flyout) flyout->ShowFTUX(progress->object(), {});
    firstTimeFlyout_ = flyout;
  }
}

void LightningLevelsUIController::ShowLightningStrikeFlyout() {
  StartRoutine(Strike());
}

// Not above a window that greets the player first.
Routine LightningLevelsUIController::Strike() {
  while (showing_ && IsLevelCovered()) co_await NextFrame();
  // The lightning may have been taken down during the wait.
  if (!showing_) co_return;
  OpenStrikeFlyout();
  PlayLightningSFX();
}

void LightningLevelsUIController::DestroyLightningEffects() {
  showing_ = false;
  GetOrAdd<FrameSkipper>()->updateLogic = nullptr;
  RemoveCountdown();
  // The list is emptied before its bolts are destroyed, so it keeps no pointers to them and the
  // next strike builds new ones.
  for (LightningEffects* const bolt : std::exchange(lightningEffects, {}))
    bolt->object()->Destroy();
  CloseStrikeFlyout();
}

void LightningLevelsUIController::ResetAll() {
  DestroyLightningEffects();
  LightningLevelsEventHandler::Instance->ResetTimer();
  LightningLevelsEventHandler::Instance->UpdateProgress();
}

void LightningLevelsUIController::ShowWin() {
  if (!countdownButton) return;
  ResetAll();
  Resources::Make("events/lightning/glow", eventButton)->DestroyAfter(1);
  PlaySound("Progress Update");
}

// ---- the countdown ----

void LightningLevelsUIController::UpdateTimer() {
  if (!showing_) return;
  LightningLevelsEventHandler* const handler = LightningLevelsEventHandler::Instance;
  if (!handler) return DestroyLightningEffects();
  // This also covers an event that is expiring or a countdown already reset, so the message is
  // told only when the time left is below zero. It has to be read before ResetAll.
  if (!handler->IsLightningValidAndSuccess()) {
    if (handler->GetLightningElapsed() < TimeSpan())
      WGMessageFlyout::Tell(Localization::Localize(
          "lightning_level_missed", "Time is up!\nThe lightning will strike again."));
    return ResetAll();
  }

  // Solved in time it counts, however long the level then takes to end.
  if (const WordRegion* const board = WordRegion::instance(); board && board->solved())
    return handler->PauseTimer();
  const bool pauses =
      isAppPaused || purchasing_ || IsLevelCovered() || handler->HasValidQueuedWindows();
  if (pauses) {
    handler->PauseTimer();
    // Bolts vanish under a covering window, except while the first-time bubble is running, since
    // they belong to what it explains.
    return ShowOrHideLightningEffects(firstTimeFlyout_ && firstTimeFlyout_->running());
  }
  // Only after a pause: in a running countdown this would set the end back to the full stored
  // seconds on each tick.
  if (handler->IsTimerPaused()) handler->ResumeTimer();
  ShowOrHideLightningEffects(true);
  KeepCountdownFirst();
  UpdateTimertext();
}

void LightningLevelsUIController::UpdateTimertext() {
  if (!countdownButton) return;
  const int left =
      static_cast<int>(LightningLevelsEventHandler::Instance->GetLightningElapsed().totalSeconds());
  // With 125.7 seconds left, the cut to 125 gives 2:05.
  countdownButton->SetupCountdownText(Concat(left / 60, ":", TwoDigits(left % 60)), 50);
}

bool LightningLevelsUIController::IsTimerPaused() const {
  return LightningLevelsEventHandler::Instance &&
         LightningLevelsEventHandler::Instance->IsTimerPaused();
}

// No frame may follow, so it does not wait for the next tick.
void LightningLevelsUIController::OnPause(bool paused) {
  isAppPaused = paused;
  // PauseTimer, reached from here, also saves the seconds left, so they survive if the app is
  // closed in the background.
  if (paused)
    UpdateTimer();
  else
    purchasing_ = false;
}

void LightningLevelsUIController::OnInAppPurchaseStarted() {
  purchasing_ = true;
  UpdateTimer();
}

// ---- the bolts ----

void LightningLevelsUIController::ShowOrHideLightningEffects(bool shown) {
  lightningEffectsParent->SetActive(shown);
  if (shown) UpdateWordRegionLightningEffects();
}

void LightningLevelsUIController::UpdateWordRegionLightningEffects() {
  constexpr size_t kSides = 4, kBoltsPerSide = 5;
  const Vec2 area = lightningEffectsParent->size();
  // The bolts run a little inside the edges: an area of 400 by 440 gives x = 185 and y = 200.
  const float x = area.x / 2 * 37 / 40, y = area.y / 2 * 10 / 11;
  const Vec2 sides[kSides][2] = {
      {{-x, -y}, {-x, y}}, {{-x, y}, {x, y}}, {{x, -y}, {x, y}}, {{-x, -y}, {x, -y}}};
  // Twenty copies are made the first time and then reused; later calls only set them up again.
  while (lightningEffects.size() < kSides * kBoltsPerSide)
    lightningEffects.emplace_back(SceneObject::Copy(lightningEffectsMoldkit, lightningEffectsParent)
                                      ->Get<LightningEffects>());
  // Five bolts in a row share a side: 0 to 4 take the first, and bolt 7 falls on side 1.
  for (size_t i = 0; i < lightningEffects.size(); ++i)
    lightningEffects[i]->Setup(sides[i / kBoltsPerSide][0], sides[i / kBoltsPerSide][1]);
}
