/*
 * Shows a short text as a routine: it fades in, holds until the seconds pass or a touch comes, and
 * fades out before an awaiting caller goes on.
 */
#include "games/trivia/screen/QZRFlyout.h"

#include "engine/scene/Type.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/SecondsOrTouch.h"

DESCRIBE(QZRFlyout, Component) {
  REQUIRED(flyoutObject, flyoutText);
}

Routine QZRFlyout::DisplayFlyout(std::string text, float seconds) {
  constexpr float kFade = 0.2f;
  flyoutText->SetText(text);
  flyoutObject->SetActive(true);
  co_await Tween::Alpha(flyoutObject, 1, kFade).From(0);
  co_await SecondsOrTouch(seconds);
  co_await Tween::Alpha(flyoutObject, 0, kFade);
  flyoutObject->SetActive(false);
}
