/*
 * Plays one clip at a time: Start finds it, stops the former one and shows the first pose, and
 * OnUpdate moves the time on. At its end a clip loops, hands over to next_ or holds its last pose
 * until Stop.
 */
#include "engine/ui/ClipPlayer.h"

#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/AnimationClip.h"

DESCRIBE(ClipPlayer) {
  FIELDS(first, speed);
  FUNCTIONS(Stop);
}

AnimationClip* ClipPlayer::Find(std::string_view name) const {
  for (AnimationClip* clip : object()->GetAll<AnimationClip>())
    if (clip->clipName == name) return clip;
  return nullptr;
}

float ClipPlayer::Length(std::string_view name) const {
  const AnimationClip* const clip = Find(name);
  return clip ? clip->Length() : 0;
}

std::string_view ClipPlayer::current() const {
  return clip_ ? clip_->clipName : std::string_view();
}

// ---- starting and stopping ----

bool ClipPlayer::Start(std::string_view name) {
  AnimationClip* const clip = Find(name);
  if (!clip) {
    Log::Warning(object()->Path(), " has no clip \"", name, "\"");
    return false;
  }
  // Has to come before Begin, or the new clip would take the old one's pose for its rest.
  Stop();
  clip_ = clip;
  next_ = clip->next;
  loops_ = clip->loop;
  clip->Begin();
  clip->Show(0);
  return true;
}

void ClipPlayer::Play(std::string_view clip, std::optional<bool> loop) {
  if (Start(clip) && loop) loops_ = *loop;
}

void ClipPlayer::Trigger(std::string_view clip) {
  // Without the check on current(), first would follow itself and start again at each end.
  if (Start(clip) && next_.empty() && current() != first) next_ = first;
}

void ClipPlayer::Stop() {
  time_ = 0;
  ended_ = false;
  // clip_ is emptied before Restore, so a Stop that Restore sets off finds nothing to do.
  if (const Ref<AnimationClip> clip = std::exchange(clip_, nullptr)) clip->Restore();
}

void ClipPlayer::OnEnabled() {
  if (!clip_ && !first.empty()) Play(first);
}

// ---- playing ----

void ClipPlayer::OnUpdate() {
  const float step = Time::delta() * speed;
  if (!playing() || step <= 0) return;
  const float length = clip_->Length();
  time_ += step;
  ended_ = time_ >= length && !loops_;
  if (ended_ && !next_.empty()) return Play(next_);
  // At length 1.2, time 1.3 becomes 0.1. A length of 0 must not reach fmod.
  if (loops_ && length > 0) time_ = std::fmod(time_, length);
  clip_->Show(std::min(time_, length));
}
