#include "engine/ui/ClipPlayer.h"

#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/AnimationClip.h"

DESCRIBE(ClipPlayer) {
  FIELDS(first, speed, finished);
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
  if (Start(clip) && next_.empty() && current() != first) next_ = first;
}

void ClipPlayer::Stop() {
  ++turn_;
  time_ = 0;
  ended_ = false;
  if (const Ref<AnimationClip> clip = std::exchange(clip_, nullptr)) clip->Restore();
}

void ClipPlayer::OnEnabled() {
  if (!clip_ && !first.empty()) Play(first);
}

// ---- playing ----

void ClipPlayer::OnUpdate() {
  const float step = Time::delta() * speed;
  if (!playing() || step <= 0) return;
  const float time = time_ + step, length = clip_->Length();
  if (MoveTo(std::min(time, length)) && time >= length) End(time - length);
}

bool ClipPlayer::MoveTo(float time) {
  const unsigned turn = turn_;
  const Ref<AnimationClip> clip = clip_;
  const float before = std::exchange(time_, time);
  const bool atEnd = time >= clip->Length();
  clip->Show(time);
  for (ClipEvent* event : clip->Parts<ClipEvent>())
    if (turn_ == turn && event->at >= before && (event->at < time || atEnd)) event->reached();
  return turn_ == turn && clip_;
}

void ClipPlayer::End(float beyond) {
  const unsigned turn = turn_;
  ended_ = !loops_;
  finished();
  if (turn_ != turn || !clip_) return;
  if (loops_) {
    const float round = clip_->Length() - clip_->loopFrom;
    if (round <= 0) return;
    time_ = clip_->loopFrom;
    MoveTo(time_ + std::fmod(beyond, round));
  } else if (!next_.empty()) {
    Play(next_);
  }
}
