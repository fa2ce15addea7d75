/*
 * Lights one image for each hint counted and trembles when all are lit. It takes the count once at
 * the start and then from each hintMeterUpdate.
 */
#include "words/hints/HintMeterGameplayUI.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "ui/audio/Play.h"
#include "words/hints/HintMeterHandler.h"

DESCRIBE(HintMeterGameplayUI, Component) {
  FIELDS(fillImages);
}

void HintMeterGameplayUI::OnStart() {
  HintMeterHandler* const meter = HintMeterHandler::Instance();
  if (!meter) return;
  UpdateHintMeterHints(meter->progressTowardsFreeHint());
  meter->hintMeterUpdate.Add(this, &HintMeterGameplayUI::UpdateHintMeterHints);
}

// With three images, a progress of 2 lights the first two; 3 lights all and starts the shaking. A
// progress above the number of images lights all but does not shake.
void HintMeterGameplayUI::UpdateHintMeterHints(int progress) {
  for (size_t i = 0; i < fillImages.size(); ++i)
    fillImages[i]->object()->SetActive(static_cast<int>(i) < progress);
  GetOrAdd<FadeGroup>()->SetAlpha(progress > 0 ? 1 : 0);  // empty places explain nothing
  // The routine has no end of its own, so it is stopped at each update; otherwise a repeated full
  // count would run two at once.
  shaking_.Stop();
  if (progress != static_cast<int>(fillImages.size())) return;
  PlaySound("Hint Reminder");
  shaking_ = StartRoutine(Shake());
}

Routine HintMeterGameplayUI::Shake() {
  constexpr float kOnce = 0.1f;  // seconds

  while (true) {
    Tween::Shake(object(), 2, kOnce);
    Tween::ShakeScale(object(), 0.02f, kOnce);
    for (const Image* const fill : fillImages) {
      Tween::Shake(fill->object(), 1, kOnce);
      Tween::ShakeScale(fill->object(), 0.05f, kOnce);
      Tween::ShakeRotation(fill->object(), 5, kOnce);
    }
    // Slightly longer than the shakes, so one round is over before the next begins on the same
    // objects.
    co_await Seconds(kOnce + 0.02f);
  }
}
