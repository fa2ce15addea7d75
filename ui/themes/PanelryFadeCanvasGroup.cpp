/*
 * Runs a fade from fadeFrom to fadeTo and can let the group take or block input at its end.
 * Enabling, a loaded scene or the deferred event, depending on the flags, call Execute(), which
 * goes on to Fade() at once or after the delay.
 */
#include "ui/themes/PanelryFadeCanvasGroup.h"

#include "app/ZareRir.h"
#include "app/scenes/SceneDictator.h"
#include "engine/ui/FadeGroup.h"

DESCRIBE(PanelryFadeCanvasGroup, Component) {
  FIELDS(fadeFrom, fadeTo, duration, delay, runOnce, runOnEnable, doOnDeferredDataReady,
         alwaysRunOnSceneLoad, setInterativeOnComplete, setBlockRayCastOnComplete);
  FUNCTIONS(Execute);
}

void PanelryFadeCanvasGroup::OnCreated() {
  canvasGroup = GetOrAdd<FadeGroup>();
  if (doOnDeferredDataReady)
    ZareRir::DeferredGameUIReadyEvent.Add(this, &PanelryFadeCanvasGroup::Execute);
  if (auto* scenes = SceneDictator::Instance())
    scenes->OnSceneLoaded.Add(this, &PanelryFadeCanvasGroup::SceneLoaded);
}

// The group may stay without this component.
void PanelryFadeCanvasGroup::OnDestroyed() {
  // A fade cut short is brought to its end, so a group that lives on is not left half faded or
  // without its input settings.
  if (!fadeTweener.active() || !canvasGroup) return;
  fadeTweener.Complete();
  OnCompletedTween();
}

void PanelryFadeCanvasGroup::SceneLoaded(SceneType) {
  if (alwaysRunOnSceneLoad || (doOnDeferredDataReady && ZareRir::DeferredEventHasFired()))
    Execute();
}

void PanelryFadeCanvasGroup::Execute() {
  // The run is noted even without runOnce. With it, a later call ends here, before the alpha is
  // touched.
  if (std::exchange(ranAlready, true) && runOnce) return;
  // Set before the delay, so the group waits at fadeFrom.
  canvasGroup->SetAlpha(fadeFrom);
  if (delay == 0) return Fade();
  After(delay, "fade", {this, &PanelryFadeCanvasGroup::Fade});
}

void PanelryFadeCanvasGroup::Fade() {
  // Ends a fade still running, so that two do not drive the same alpha.
  fadeTweener.Kill();
  fadeTweener = Tween::Alpha(object(), fadeTo, duration);
  fadeTweener.From(fadeFrom).SetEase(Ease::kLinear).OnComplete(this, [this] {
    OnCompletedTween();
  });
}

void PanelryFadeCanvasGroup::OnCompletedTween() {
  if (setInterativeOnComplete) canvasGroup->SetTakesInput(true);
  if (setBlockRayCastOnComplete) canvasGroup->SetBlocksInput(true);
}
