#include "engine/ui/AnimationClip.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(AnimationClip) {
  Required("name", &AnimationClip::clipName);
  FIELDS(seconds, loop, loopFrom, next);
}
DESCRIBE(ClipTrack) {
  REQUIRED(target, property, keys);
  FIELDS(color, sprites);
}
DESCRIBE(ClipEvent) {
  FIELDS(at, reached);
}

// ---- a track ----

static Tintable* Faded(const SceneObject& object) {
  if (auto* const group = object.Get<FadeGroup>()) return group;
  return object.Get<Graphic>();
}

static float RestValue(const SceneObject& object, ClipProperty property) {
  const Tintable* const faded = Faded(object);
  const Tintable* const graphic = object.Get<Graphic>();
  switch (property) {
    case ClipProperty::Scale:
    case ClipProperty::ScaleX:
    case ClipProperty::ScaleY:
      return 1;
    case ClipProperty::Alpha:
      return faded ? faded->alpha() : 1;
    case ClipProperty::Fill:
      return graphic ? graphic->fill() : 1;
    case ClipProperty::Active:
      return object.active();
    case ClipProperty::Sprite:
      return -1;
    default:
      return 0;
  }
}

void ClipTrack::Begin() {
  if (!target) return;
  const auto* const graphic = target->Get<Graphic>();
  const auto* const image = target->Get<Image>();
  rest_ = {.value = RestValue(*target, property),
           .anchored = target->anchored(),
           .scale = target->scale(),
           .rotation = target->rotation(),
           .color = graphic ? graphic->color() : Color(),
           .sprite = image ? image->sprite() : nullptr};
}

void ClipTrack::Show(float time) const {
  if (target && !keys.points().empty()) Set(ValueAt(time));
}

void ClipTrack::Restore() const {
  if (target) Set(rest_.value);
}

float ClipTrack::ValueAt(float time) const {
  if (property != ClipProperty::Active && property != ClipProperty::Sprite) return keys.At(time);
  float value = keys.points().front().y;
  for (const Vec2 key : keys.points())
    if (key.x <= time) value = key.y;
  return value;
}

void ClipTrack::Set(float value) const {
  SceneObject& object = *target;
  switch (property) {
    case ClipProperty::X:
      return object.SetAnchored({rest_.anchored.x + value, object.anchored().y});
    case ClipProperty::Y:
      return object.SetAnchored({object.anchored().x, rest_.anchored.y + value});
    case ClipProperty::Rotation:
      return object.SetRotation(rest_.rotation + value);
    case ClipProperty::Scale:
      return object.SetScale(rest_.scale * value);
    case ClipProperty::ScaleX:
      return object.SetScale({rest_.scale.x * value, object.scale().y});
    case ClipProperty::ScaleY:
      return object.SetScale({object.scale().x, rest_.scale.y * value});
    case ClipProperty::Tint:
      if (auto* const graphic = object.Get<Graphic>())
        graphic->SetColor(Lerp(rest_.color, color, value).WithAlpha(graphic->color().a));
      return;
    case ClipProperty::Alpha:
      if (Tintable* const faded = Faded(object)) faded->SetAlpha(value);
      return;
    case ClipProperty::Fill:
      if (Tintable* const graphic = object.Get<Graphic>()) graphic->SetFill(value);
      return;
    case ClipProperty::Active:
      return object.SetActive(value != 0);
    case ClipProperty::Sprite:
      const bool listed = value >= 0 && value < float(sprites.size());
      if (auto* const image = object.Get<Image>())
        image->SetSprite(listed ? sprites[size_t(value)] : rest_.sprite);
      return;
  }
}

// ---- the clip ----

float AnimationClip::Length() const {
  float length = seconds;
  for (const ClipTrack* track : Parts<ClipTrack>())
    if (!track->keys.points().empty()) length = std::max(length, track->keys.points().back().x);
  for (const ClipEvent* event : Parts<ClipEvent>()) length = std::max(length, event->at);
  return length;
}

void AnimationClip::Begin() const {
  for (ClipTrack* track : Parts<ClipTrack>()) track->Begin();
}

void AnimationClip::Show(float time) const {
  for (const ClipTrack* track : Parts<ClipTrack>()) track->Show(time);
}

void AnimationClip::Restore() const {
  for (const ClipTrack* track : Parts<ClipTrack>()) track->Restore();
}
