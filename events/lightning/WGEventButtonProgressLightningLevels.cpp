/*
 * Drives the countdown label and the tick of one lightning level. Initialize keeps the handler and
 * starts a quarter-second timer on Refresh, which copies the handler's state to the label until
 * the level is won or the last throb ends. Both ways lead to StopUpdate, whose
 * showingFinishedState flag makes later calls of Refresh leave the button as it is.
 */
#include "events/lightning/WGEventButtonProgressLightningLevels.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/lightning/LightningLevelsEventHandler.h"

DESCRIBE(WGEventButtonProgressLightningLevels, WGEventButtonProgress) {
  REQUIRED(completedIcon);
}

static constexpr int kLastSeconds = 10;

void WGEventButtonProgressLightningLevels::Initialize(WGEventHandler& handler) {
  WGEventButtonProgress::Initialize(handler);
  lightningEventHandler = dynamic_cast<LightningLevelsEventHandler*>(&handler);
  Every(0.25f, "refresh", {this, &WGEventButtonProgressLightningLevels::Refresh});
  Refresh();
}

void WGEventButtonProgressLightningLevels::Refresh() {
  LightningLevelsEventHandler* const handler = lightningEventHandler;
  if (!handler) return;
  const bool paused = handler->IsTimerPaused();
  // This stands before the early return, so that a throb under way freezes with the handler's
  // timer and goes on after it.
  paused ? countdownSeq.Pause() : countdownSeq.Play();
  if (showingFinishedState || canvasGroup->alpha() <= 0 || paused) return;

  const bool won = handler->CacheOverallEventProgress < handler->PointsCollected();
  ShowCompleted(won);
  if (won) return StopUpdate();
  buttonLabel->SetText(handler->GetGameButtonText());
  const double left = handler->GetLightningElapsed().totalSeconds();
  // At zero the button stays visible while the throb still has loops to run; the throb's end then
  // fades it.
  object()->SetActive(left >= 0 || countdownSeq.active());
  if (left > 0 && left <= kLastSeconds && !countdownSeq.active()) Throb();
}

void WGEventButtonProgressLightningLevels::ShowCompleted(bool completed) {
  buttonLabel->object()->SetActive(!completed);
  completedIcon->object()->SetActive(completed);
}

void WGEventButtonProgressLightningLevels::Throb() {
  countdownSeq = Tween::PunchScale(buttonLabel->object(), {0.3f, 0.3f}, 1, 2, 0.5f)
                     .SetLoops(kLastSeconds)
                     .OnComplete(this, [this] {
                       Tween::Alpha(canvasGroup->object(), 0, 1);
                       StopUpdate();
                     });
}

void WGEventButtonProgressLightningLevels::StopUpdate() {
  showingFinishedState = true;
  CancelTimer("refresh");
  countdownSeq.Kill();
  // Killing the throb halfway could leave the label enlarged, so its scale is put back.
  buttonLabel->object()->SetScale(1);
}

void WGEventButtonProgressLightningLevels::DoCompleteAnimation() {
  constexpr float kDelay = 0.8f;
  ShowCompleted(true);
  SceneObject* const tick = completedIcon->object();
  completedIcon->SetColor({1, 1, 1, 0});
  tick->SetScale(3.5f);
  Tween::Alpha(tick, 1, 0.15f).SetDelay(kDelay).SetEase(Ease::kLinear);
  Tween::Scale(tick, 1, 1).SetDelay(kDelay).SetEase(Ease::kOutBounce);
  // Without this the next Refresh could set the tick and label anew during the animation.
  StopUpdate();
}
