#pragma once
// A named movement for the ClipPlayer on the same object. The tracks that stand after a clip in the
// template, up to the next clip, are its own.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Ease.h"

#include <string>
#include <vector>

enum class ClipProperty {
  // Counted from where the target stood when the clip began: added, or multiplied.
  X,
  Y,
  Rotation,
  Scale,
  ScaleX,
  ScaleY,
  Alpha,   // as it is
  Active,  // 0 or 1, and jumps at each key
};
ENUM_NAMES(ClipProperty, X, Y, Rotation, Scale, ScaleX, ScaleY, Alpha, Active)

// One property of one object over time.
class ClipTrack : public Component {
 public:
  Ref<SceneObject> target;
  ClipProperty property = ClipProperty::X;
  Curve keys;  // seconds and value

  void Begin();  // notes how the target stands
  void Show(float time) const;
  void Restore() const;

 private:
  float ValueAt(float time) const;
  void Set(float value) const;

  struct Rest {
    float value = 0;  // of the track, with which nothing has changed
    Vec2 anchored, scale;
    float rotation = 0;
  } rest_;
};

class AnimationClip : public Component {
 public:
  std::string clipName;  // "name" in templates
  float seconds = 0;     // at least; else up to its last key
  bool loop = false;
  std::string next;  // follows it, unless it loops

  float Length() const;

  // ---- for ClipPlayer ----
  void Begin() const;
  void Show(float time) const;
  void Restore() const;

 private:
  std::vector<ClipTrack*> Tracks() const;
};
