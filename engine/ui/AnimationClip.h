#pragma once
// A named movement for the ClipPlayer on the same object. The tracks and events that stand after a
// clip in the template, up to the next clip, are its parts.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Ease.h"
#include "engine/ui/Sprites.h"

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
  Tint,  // 0 its own colour, 1 the track's
  // As they are.
  Alpha,
  Fill,
  // These jump at each key.
  Active,  // 0 or 1
  Sprite,  // index into the track's sprites
};
ENUM_NAMES(ClipProperty, X, Y, Rotation, Scale, ScaleX, ScaleY, Tint, Alpha, Fill, Active, Sprite)

// One property of one object over time.
class ClipTrack : public Component {
 public:
  Ref<SceneObject> target;
  ClipProperty property = ClipProperty::X;
  Curve keys;  // seconds and value
  Color color;
  std::vector<SpriteRef> sprites;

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
    Color color;
    SpriteRef sprite;
  } rest_;
};

// A moment of a clip at which something is called.
class ClipEvent : public Component {
 public:
  float at = 0;  // seconds
  Event<> reached;
};

class AnimationClip : public Component {
 public:
  std::string clipName;  // "name" in templates
  float seconds = 0;     // at least; else up to its last key or event
  bool loop = false;
  float loopFrom = 0;  // seconds: what comes before is played only once
  std::string next;    // follows it, unless it loops

  float Length() const;

  // ---- for ClipPlayer ----
  void Begin() const;
  void Show(float time) const;
  void Restore() const;
  template <class T>
  std::vector<T*> Parts() const {
    std::vector<T*> parts;
    const Component* clip = nullptr;
    for (Component* component : object()->components()) {
      if (dynamic_cast<AnimationClip*>(component)) clip = component;
      if (T* part = clip == this ? dynamic_cast<T*>(component) : nullptr) parts.push_back(part);
    }
    return parts;
  }
};
