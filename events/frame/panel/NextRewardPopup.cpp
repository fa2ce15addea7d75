/*
 * Plays a short scene with an event's current reward: it grows into view, flies onto the event's
 * button, shrinks there, and the popup closes. SetUp has to come first, since the reward is read
 * from the handler it stores. The sequence and OnUpdate share over_, through which a tap ends the
 * wait early.
 */
#include "events/frame/panel/NextRewardPopup.h"

#include "engine/scene/Type.h"
#include "engine/ui/touch/Input.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/kit/RewardView.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(NextRewardPopup, Component) {
  REQUIRED(titleTransform, glow, rewardGroup);
}

void NextRewardPopup::SetUp(WGEventHandler& handler) {
  eventHandler = &handler;
}

void NextRewardPopup::UpdateReward() {
  if (eventHandler) rewardGroup->Show(eventHandler->GetCurrentReward());
}

Routine NextRewardPopup::PlayNextRewardSequence(Ref<WGEventButtonV2> eventButton) {
  // The last tween, that of the title, ends at 1.9 + 0.5 = 2.4 seconds, so at 2.5 nothing moves
  // any more; a longer flight needs a later kOver.
  constexpr float kFlightBegins = 1.9f, kOver = 2.5f;
  SceneObject* const reward = rewardGroup->object();
  UpdateReward();
  // The flight leaves the reward at the button, so a second run would start from there without
  // this place.
  if (!initialPos) initialPos = reward->position();
  reward->SetPosition(*initialPos);
  reward->SetScale(0);
  titleTransform->SetScale(0);
  glow->SetScale(1);
  PlaySound("Progress Update");

  // Windows and fly-outs share the screen's coordinates.
  const Vec2 target = (eventButton ? eventButton->object() : reward)->worldPosition();
  Sequence(this)
      .Insert(0, Tween::Scale(titleTransform, 1, 0.4f))
      .Insert(0, Tween::Scale(reward, 1, 0.7f).SetEase(Ease::kOutBack))
      .Insert(0.7f, Tween::Scale(glow, 0, 1.2f).SetEase(Ease::kOutSine))
      .Insert(kFlightBegins, Tween::MoveWorld(reward, target, 0.45f))
      .Insert(kFlightBegins, Tween::Scale(reward, 0, 0.45f).SetEase(Ease::kOutCubic))
      .Insert(kFlightBegins, Tween::Scale(titleTransform, 0, 0.5f).SetEase(Ease::kOutCubic));
  // It closes also when whoever waits for it has ended meanwhile.
  over_ = Tween::Delay(this, kOver, [this] { KVQWindow::CloseWindow(object()); });
  co_await over_;
}

void NextRewardPopup::OnUpdate() {
  if (Input::released()) over_.Complete();
}
