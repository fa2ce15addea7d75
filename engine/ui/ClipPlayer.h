#pragma once
// Plays movements that a template spells out, one at a time and by name: a button that wiggles when
// told, a praise that comes and goes, a pet whose parts idle, fall and run.
//
//   <object name="Pet">
//     <ClipPlayer first="Idle"/>
//     <AnimationClip name="Idle" loop="true"/>           what follows a clip belongs to it
//     <ClipTrack target="Tail" property="Rotation" keys="0 0, 0.3 12, 0.9 -12, 1.2 0"/>
//     <AnimationClip name="Squash"/>
//     <ClipTrack target="Body" property="ScaleY" keys="0 1, 0.1 0.7, 0.3 1"/>
//
//   pet->Trigger("Squash");                              and then it idles again
//   co_await Seconds(pet->Length("Squash"));

#include "engine/scene/Component.h"

#include <optional>
#include <string>
#include <string_view>

class AnimationClip;

class ClipPlayer : public Component {
 public:
  std::string first;  // plays whenever the object appears, unless another one was asked for
  float speed = 1;    // 0 holds the pose

  // From its start, also when it plays already. After its end comes its `next`; without one the
  // last pose stays. An unknown name changes nothing, with a line in the log. An object that is not
  // shown yet plays it once it is.
  void Play(std::string_view clip, std::optional<bool> loop = {});
  // The same, but a clip without a `next` is followed by `first`.
  void Trigger(std::string_view clip);
  // Everything that the clip moved is as it was before.
  void Stop();

  bool Has(std::string_view clip) const { return Find(clip); }
  float Length(std::string_view clip) const;  // seconds at speed 1; 0 for an unknown one
  std::string_view current() const;           // that plays or holds its last pose; else empty
  bool playing() const { return clip_ && !ended_; }

  void OnEnabled() override;
  void OnUpdate() override;
  void OnDisabled() override { Stop(); }

 private:
  AnimationClip* Find(std::string_view clip) const;
  bool Start(std::string_view clip);

  Ref<AnimationClip> clip_;
  std::string next_;
  float time_ = 0;
  bool loops_ = false, ended_ = false;
};
