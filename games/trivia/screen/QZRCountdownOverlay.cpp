/*
 * Runs a countdown as one routine: a linear tween takes the seconds left down to zero and redraws
 * number and bar, then the overlay fades and is switched off.
 */
#include "games/trivia/screen/QZRCountdownOverlay.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

#include <cmath>

DESCRIBE(QZRCountdownOverlay, Component) {
  REQUIRED(timeRemainingText, timeRemainingBar);
}

Routine QZRCountdownOverlay::countDown(float time) {
  object()->SetActive(true);
  Get<FadeGroup>()->SetAlpha(1);
  const Callback<void(float)> show(this, [this, time](float left) {
    // Rounding up shows 3 from 3.0 until 2.0 is reached; the last 0.15 seconds read GO instead of
    // 1.
    timeRemainingText->SetText(left > 0.15f ? ToText(static_cast<int>(std::ceil(left)))
                                            : Localization::Localize("qzr_go_upper", "GO"));
    timeRemainingBar->SetFill(left / time);
  });
  co_await Tween::Number(this, time, 0, time, show).SetEase(Ease::kLinear);
  co_await Tween::Alpha(object(), 0, 0.3f).SetEase(Ease::kLinear);
  object()->SetActive(false);
}
