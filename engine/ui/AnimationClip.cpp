/*
 * Moves objects along key curves and can put them back. A clip gathers the tracks that follow it
 * on its object and passes Begin, Show and Restore on to them. Begin has to come first: it notes
 * how a target stands, and the values that Show and Restore write are counted from that.
 */
#include "engine/ui/AnimationClip.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Graphic.h"

DESCRIBE(AnimationClip) {
  Required("name", &AnimationClip::clipName);
  FIELDS(seconds, loop, next);
}
DESCRIBE(ClipTrack) {
  REQUIRED(target, property, keys);
}

// ---- a track ----

static Tintable* Faded(const SceneObject& object) {
  // The group wins over a graphic on the same object, so that a fade takes the children along.
  if (auto* const group = object.Get<FadeGroup>()) return group;
  return object.Get<Graphic>();
}

// The track value that leaves the target as it is: 1 for factors, 0 for offsets, and for Alpha and
// Active the present state, since Set writes those two as they are.
static float RestValue(const SceneObject& object, ClipProperty property) {
  const Tintable* const faded = Faded(object);
  switch (property) {
    case ClipProperty::Scale:
    case ClipProperty::ScaleX:
    case ClipProperty::ScaleY:
      return 1;
    case ClipProperty::Alpha:
      return faded ? faded->alpha() : 1;
    case ClipProperty::Active:
      return object.active();
    default:
      return 0;
  }
}

void ClipTrack::Begin() {
  if (!target) return;
  rest_ = {.value = RestValue(*target, property),
           .anchored = target->anchored(),
           .scale = target->scale(),
           .rotation = target->rotation()};
}

void ClipTrack::Show(float time) const {
  if (target && !keys.points().empty()) Set(ValueAt(time));
}

void ClipTrack::Restore() const {
  if (target) Set(rest_.value);
}

float ClipTrack::ValueAt(float time) const {
  // Active must not blend. With keys 0 0 and 1 1, time 0.5 still gives 0; before the first key,
  // the first value holds. Show has made sure that there is a key.
  if (property != ClipProperty::Active) return keys.At(time);
  float value = keys.points().front().y;
  for (const Vec2 key : keys.points())
    if (key.x <= time) value = key.y;
  return value;
}

void ClipTrack::Set(float value) const {
  SceneObject& object = *target;
  switch (property) {
    case ClipProperty::X:
      // The other axis comes from the object as it stands now, not from rest_, so that an X and a
      // Y track on one target do not undo each other.
      return object.SetAnchored({rest_.anchored.x + value, object.anchored().y});
    case ClipProperty::Y:
      return object.SetAnchored({object.anchored().x, rest_.anchored.y + value});
    case ClipProperty::Rotation:
      return object.SetRotation(rest_.rotation + value);
    case ClipProperty::Scale:
      // Writes both axes, so a ScaleX or ScaleY track on the same target has to stand after this
      // one to count.
      return object.SetScale(rest_.scale * value);
    case ClipProperty::ScaleX:
      return object.SetScale({rest_.scale.x * value, object.scale().y});
    case ClipProperty::ScaleY:
      return object.SetScale({object.scale().x, rest_.scale.y * value});
    case ClipProperty::Alpha:
      if (Tintable* const faded = Faded(object)) faded->SetAlpha(value);
      return;
    case ClipProperty::Active:
      return object.SetActive(value != 0);
  }
}

// ---- the clip ----

std::vector<ClipTrack*> AnimationClip::Tracks() const {
  std::vector<ClipTrack*> tracks;
  const Component* clip = nullptr;
  for (Component* component : object()->components()) {
    // Remembers the latest clip passed, so a track before the first clip belongs to none.
    if (dynamic_cast<AnimationClip*>(component)) clip = component;
    auto* const track = dynamic_cast<ClipTrack*>(component);
    if (track && clip == this) tracks.push_back(track);
  }
  return tracks;
}

float AnimationClip::Length() const {
  // With seconds at 1, a last key at 1.2 gives 1.2 and one at 0.5 gives 1.
  float length = seconds;
  for (const ClipTrack* track : Tracks())
    if (!track->keys.points().empty()) length = std::max(length, track->keys.points().back().x);
  return length;
}

void AnimationClip::Begin() const {
  for (ClipTrack* track : Tracks()) track->Begin();
}

void AnimationClip::Show(float time) const {
  for (const ClipTrack* track : Tracks()) track->Show(time);
}

void AnimationClip::Restore() const {
  for (const ClipTrack* track : Tracks()) track->Restore();
}
