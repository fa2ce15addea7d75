/*
 * Draws attention to a hint button after a quiet spell. Each touch moves the due time ahead; once
 * it passes, OnUpdate plays a sound and either makes the image jump or starts the Shine routine,
 * provided a hint would be of use.
 */
#include "words/hints/HintReminderAnimation.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/touch/Input.h"
#include "ui/audio/Play.h"
#include "ui/windows/OneAtATime.h"
#include "words/board/WordRegion.h"

DESCRIBE(HintReminderAnimation, Component) {
  REQUIRED(shineImage);
  FIELDS(idleTriggerTime, startHidden, doShakeInstead);
}

void HintReminderAnimation::OnStart() {
  SetNextTime();
  // Remembered once, so that every later jump lands on the same spot.
  startPosition_ = shineImage->object()->position();
  // An image that jumps has to stay visible, so it is hidden only for the shining.
  if (!startHidden || doShakeInstead) return;
  shineImage->SetEnabled(false);
  shineImage->SetAlpha(0);
}

void HintReminderAnimation::SetNextTime() {
  nextTriggerTime_ = Time::now() + idleTriggerTime;
}

// Not when all is found, nor while a window waits for an answer.
static bool HintHelps() {
  const WordRegion* const board = WordRegion::instance();
  return board && !board->GetFirstIncompleteWord().empty() && !OneAtATime::IsCovered();
}

void HintReminderAnimation::OnUpdate() {
  // With the default of 13 seconds, a touch at 100 makes the reminder due at 113.
  if (Input::pointerDown()) return SetNextTime();
  if (Time::now() < nextTriggerTime_) return;
  // Set before the check below: if a window covers the board at 113, the next try is at 126 and
  // not in the next frame.
  SetNextTime();
  if (!HintHelps()) return;
  PlaySound("Picker Hint Reminder");
  shineImage->SetEnabled(true);
  if (doShakeInstead)
    Tween::Jump(shineImage->object(), startPosition_, 50, 2, 1);
  else
    StartRoutine(Shine());
}

// Takes about 1.3 seconds: 0.3 to appear, 0.5 at full strength and 0.5 to fade. The image is
// switched off at the end, which is why OnUpdate switches it on each time.
Routine HintReminderAnimation::Shine() {
  SceneObject* const shine = shineImage->object();
  co_await Tween::Alpha(shine, 1, 0.3f).InRealTime();
  co_await Seconds(0.5);
  co_await Tween::Alpha(shine, 0, 0.5f).InRealTime();
  shineImage->SetEnabled(false);
}
