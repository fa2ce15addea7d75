#include "engine/scene/tweens/RunningTweens.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

#include <algorithm>

static bool hooked = false;  // into the frame

std::shared_ptr<TweenState> RunningTweens::Start(std::shared_ptr<TweenState> tween) {
  static const ResetWith reset([] {
    for (const auto& each : All()) each->paused = true;
    for (const auto& each : std::exchange(All(), {})) each->Forget();
    hooked = false;
  });
  if (!std::exchange(hooked, true)) World::tweens.Add(Action(Frame));
  tween->madeInFrame = Time::frame();
  All().push_back(tween);
  return tween;
}

void RunningTweens::Frame() {
  const size_t count = All().size();  // those made meanwhile start in the next frame
  for (size_t i = 0; i < count; ++i) {
    TweenState& tween = *All()[i];
    if (tween.inSequence || tween.paused || !tween.active()) continue;
    if (!tween.realTime && Time::scale() == 0) continue;
    // One made earlier in this frame has seen no time go by.
    const float passed = tween.realTime ? Time::realDelta() : Time::delta();
    tween.Seek(tween.at() + (tween.madeInFrame == Time::frame() ? 0 : passed));
  }
  Tidy();
}

void RunningTweens::Tidy() {
  std::vector<std::shared_ptr<TweenState>>& all = All();
  const auto done = std::stable_partition(all.begin(), all.end(), [](const auto& tween) {
    return tween->active() && !tween->inSequence;
  });
  const std::vector<std::shared_ptr<TweenState>> ended(done, all.end());
  all.erase(done, all.end());
  // A hook may hold its own tween; what it frees may start or end others.
  for (const auto& tween : ended)
    if (!tween->inSequence) tween->Forget();
}
