/*
 * Runs a window's way in and out as tweens on its own object. Enabling it hides or displaces the
 * window and starts Enter, which gives input back only at the end; TweenOffScreenAndDisable
 * cancels whatever still runs, tells the managers if it may, and deactivates the object when the
 * last tween completes. Both ways share the FadeGroup and the enterDirection, so OnCreated must
 * have run first.
 */
#include "ui/windows/moves/WindowTransitionTween.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "ui/audio/Play.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

DESCRIBE(WindowTransitionTween, Component) {
  FIELDS(enterDirection, postWindowCloseNotification, tweenDuration, easeType, exitDuration);
}

static constexpr float kSmall = 0.95f;  // scale of a window that fades

void WindowTransitionTween::OnCreated() {
  windowCanvasGroup_ = GetOrAdd<FadeGroup>();
  if (!postWindowCloseNotification) return;
  wgWindow_ = Get<KVQWindow>();
  if (!wgWindow_)
    Log::Warning("WindowTransitionTween '", name(), "' doesn't have a WGWindow component");
}

Vec2 WindowTransitionTween::GetPosition(Direction direction) const {
  // Twice the visible size is well past the edge: on a screen 1000 wide, Left gives x = -2000 and
  // keeps y. Fade and None give the zero position, which is also where a sliding window comes to
  // rest.
  const Vec2 now = object()->anchored(), far = Screen::visible().size() * 2;
  switch (direction) {
    case Direction::Left:
      return {-far.x, now.y};
    case Direction::Right:
      return {far.x, now.y};
    case Direction::Up:
      return {now.x, far.y};
    case Direction::Down:
      return {now.x, -far.y};
    default:
      return {};
  }
}

// ---- in ----

void WindowTransitionTween::OnEnabled() {
  windowCanvasGroup_->SetTakesInput(false);
  // Set before the first frame, so that the window does not flash at its final place while Enter
  // waits.
  SetInitialPosition();
  StartRoutine(Enter());
}

void WindowTransitionTween::SetInitialPosition() {
  if (enterDirection == Direction::None) return;
  object()->SetAnchored(GetPosition(enterDirection));
  if (enterDirection != Direction::Fade) return;
  object()->SetScale(1);
  windowCanvasGroup_->SetAlpha(0);
}

Routine WindowTransitionTween::Enter() {
  co_await NextFrame();
  SetInitialPosition();  // the layout may have moved it
  PlaySound("WindowOpen");
  if (enterDirection == Direction::None) {
    // Nothing moves, but input still waits a quarter of a second.
    co_await RealSeconds(0.25);
  } else if (enterDirection == Direction::Fade) {
    object()->SetScale(kSmall);
    Tween::Alpha(object(), 1, tweenDuration).SetEase(easeType).InRealTime();
    co_await Tween::Scale(object(), 1, tweenDuration).SetEase(easeType).InRealTime();
  } else {
    co_await Tween::MoveAnchored(object(), {}, tweenDuration).SetEase(easeType).InRealTime();
  }
  SetInteractable();
}

void WindowTransitionTween::SetInteractable() {
  windowCanvasGroup_->SetTakesInput(true);
}

// ---- out ----

static WindowTransitionTween::Direction Opposite(WindowTransitionTween::Direction direction) {
  using enum WindowTransitionTween::Direction;
  switch (direction) {
    case Left:
      return Right;
    case Right:
      return Left;
    case Up:
      return Down;
    case Down:
      return Up;
    default:
      return direction;
  }
}

void WindowTransitionTween::TweenOffScreenAndDisable() {
  PlaySound("WindowClose");
  // An Enter still waiting would turn input back on during the way out, and its tweens would pull
  // against the new ones.
  StopAllRoutines();
  Tween::KillAll(object());
  windowCanvasGroup_->SetTakesInput(false);

  const auto* const manager = WGWindowManager::Instance();
  const bool anotherFollows = manager && manager->GetActiveAndQueuedWindowCount() > 1;
  // With another window to come, this one passes through: in from the left, out to the right. The
  // last one goes back to the side it came from. Fade and None have no opposite and stay as they
  // are.
  const Vec2 target = GetPosition(anotherFollows ? Opposite(enterDirection) : enterDirection);
  // What runs on closing may open the next window: then the background waits for it. One that a
  // lesson has lifted would leave in front of the next.
  const bool lifted = object()->GetAbove<GameMaskOverlay>();
  // wgWindow_ is empty when postWindowCloseNotification is off, so then nothing is told here.
  if (wgWindow_ && !lifted && (anotherFollows || !wgWindow_->Action_OnClose))
    wgWindow_->TellManagers();

  // With tweenDuration 0.25, an exitDuration of 0.18 gives 0.18 and one of 0 gives 0.25.
  const float seconds = exitDuration > 0 ? exitDuration : tweenDuration;
  Tween way;
  if (enterDirection == Direction::None) return TweenOffScreenComplete();
  if (enterDirection == Direction::Fade) {
    // With the overshoot of its coming it would be out of sight in half the time.
    Tween::Alpha(object(), 0, seconds).SetEase(Ease::kLinear).InRealTime();
    // Relative to the present scale, so a window closed halfway through its entrance still
    // shrinks: from 0.96 it goes to 0.912.
    way = Tween::Scale(object(), object()->scale() * kSmall, seconds);
  } else {
    way = Tween::MoveAnchored(object(), target, seconds);
  }
  way.SetEase(easeType).InRealTime().OnComplete(this,
                                                &WindowTransitionTween::TweenOffScreenComplete);
}

void WindowTransitionTween::TweenOffScreenComplete() {
  object()->SetActive(false);
}
