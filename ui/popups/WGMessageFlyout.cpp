/*
 * Slides a message in, lets it rest and closes its window. Tell shows the flyout and fills it;
 * OnStart then runs the start action and begins the Display routine. The end of the routine, a
 * press and the event before a level completes all lead to OnDisplayComplete.
 */
#include "ui/popups/WGMessageFlyout.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/moves/AnimatedTransitionUIElement.h"

DESCRIBE(WGMessageFlyout, Component) {
  REQUIRED(flyoutParent, flyoutText);
  FIELDS(displayDuration);
}

void WGMessageFlyout::Tell(std::string_view message) {
  // Passes the template's own duration back in, so it stays unchanged.
  if (auto* const flyout = MetaGame().ShowPanelryFlyOut<WGMessageFlyout>())
    flyout->SetupMessage(message, flyout->displayDuration);
}

void WGMessageFlyout::SetupMessage(std::string_view message, float displaySeconds,
                                   Action startAction) {
  flyoutText->SetText(message);
  displayDuration = displaySeconds;
  onStartAction = std::move(startAction);
}

void WGMessageFlyout::OnCreated() {
  if (Event<>* const completes = AnimatedTransitionUIElement::LevelFlow()().beforeLevelComplete)
    completes->Add(this, &WGMessageFlyout::OnDisplayComplete);
}

void WGMessageFlyout::OnStart() {
  // SetupMessage has to come before this, or its action is missed.
  onStartAction();
  ProgressAnim();
}

void WGMessageFlyout::ProgressAnim() {
  // A second call would start another routine on the same parent.
  if (std::exchange(playingAnimation, true)) return;
  flyoutParent->SetActive(true);
  StartRoutine(Display());
}

Routine WGMessageFlyout::Display() {
  constexpr float kSlide = 0.2f, kRest = 0.3f;
  const Vec2 above{0, 440};
  co_await Seconds(kRest);
  Tween::Move(flyoutParent, {}, kSlide);
  // Until now OnUpdate ignores presses, such as the one that brought the flyout up.
  showing = true;
  // Counts the slide too: with a duration of 3 this waits 3.2 seconds, of which the message rests
  // for 3.
  co_await Seconds(kSlide + displayDuration);
  Tween::Move(flyoutParent, above, kSlide);
  co_await Seconds(kSlide + kRest);
  OnDisplayComplete();
}

void WGMessageFlyout::OnUpdate() {
  if (showing && Input::pointerDown()) OnDisplayComplete();
}

void WGMessageFlyout::OnDisplayComplete() {
  KVQWindow::CloseWindow(object());
}
