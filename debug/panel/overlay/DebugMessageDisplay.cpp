/*
 * Shows one message at a time by fading a canvas in, waiting and fading it out again. The static
 * entry point makes the display from its template on first use, and later messages reuse it.
 * Everything timed runs as a routine on this object, and each new fade from FadeCanvas first stops
 * all routines, which is how a new message or a tap overrides the old timer.
 */
#include "debug/panel/overlay/DebugMessageDisplay.h"

#include "app/support/CompanyDevices.h"
#include "app/support/DebugHooks.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"

#include <cmath>

DESCRIBE(DebugMessageDisplay, Component) {
  REQUIRED(textMessage, canvasGroup);
  FUNCTIONS(OnClick);
}

static const Step shown(kAllGames, DebugHooks::Get().showMessage, 0,
                        [](std::string_view text, float seconds) {
                          if (CompanyDevices::CompanyDevice())
                            DebugMessageDisplay::DisplayMessage(text, seconds);
                        });

static constexpr std::string_view kTemplate = "debug/panel/Moldkits/DebugMessageDisplay";
static constexpr float kFade = 0.25f;

void DebugMessageDisplay::DisplayMessage(std::string_view msgTxt, float displayTime) {
  SelfInstantiate();
  // Asked again because making it can fail; the message is then dropped, with the error in the
  // log.
  if (Instance()) Instance()->ShowMessage(msgTxt, displayTime);
}

void DebugMessageDisplay::SelfInstantiate() {
  if (Instance()) return;
  if (!Resources::HasTemplate(kTemplate) || !Resources::Make(kTemplate, nullptr))
    Log::Error("Could not load UI/Moldkits/DebugMessageDisplay.moldkit");
}

void DebugMessageDisplay::ShowMessage(std::string_view msgTxt, float displayTime) {
  textMessage->SetText(msgTxt);
  // The last fade-out switched this object off, so it has to be switched on again before the next
  // message.
  canvasGroup->object()->SetActive(true);
  FadeCanvas(0, 1, kFade);
  // Has to come after FadeCanvas, which would stop this timer as well. The time runs from the
  // start of the fade-in: with 3 seconds, the fade-out begins at 3 and ends at about 3.25.
  StartRoutine(HideAfter(displayTime));
}

void DebugMessageDisplay::HideMessage() {
  FadeCanvas(1, 0, kFade);
}

void DebugMessageDisplay::FadeCanvas(float from, float to, float duration) {
  StopAllRoutines();
  StartRoutine(Fade(from, to, duration));
}

// In real time, like the timer: testers also work while the game is paused.
Routine DebugMessageDisplay::Fade(float from, float to, float duration) {
  for (float t = 0; t < 1; t += Time::realDelta() / duration) {
    canvasGroup->SetAlpha(std::lerp(from, to, t));
    co_await NextFrame();
  }
  // The loop ends before t reaches 1, so the exact end value is set here. With a duration of 0.25
  // and frames of 0.1 seconds, t is 0, 0.4 and 0.8, and 1.2 ends it.
  canvasGroup->SetAlpha(to);
  if (to < 0.01f) canvasGroup->object()->SetActive(false);
}

Routine DebugMessageDisplay::HideAfter(float seconds) {
  co_await RealSeconds(seconds);
  // Waits for Fade itself and does not go through FadeCanvas, which would stop the very routine
  // that is running here.
  co_await Fade(1, 0, kFade);
}
