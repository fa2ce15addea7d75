/*
 * Keeps for each graphic its own colour and a shade that is multiplied onto it. A change of state
 * fades all shades together through Shade and Blend, while overlays and moved parts switch at
 * once. OnCreated takes the target away from the control, and OnStart collects graphics, places
 * and scales before the first state is shown with them.
 */
#include "common/controls/MultiGraphicButton.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

DESCRIBE(MultiGraphicButton, StateButton) {
  FIELDS(additionalGraphics, disabledAlpha, tintGraphics, autoGetTintGraphics, pressedTint,
         disabledTint, tintFadeDuration, useOverlay, overlays, useOverlayWhenPressed,
         pressedOverlays, offsetTransforms, pressedOffsetType, pressedOffset, scalingTransforms,
         pressedScalingType, pressedScale, paled);
}

// Nothing is done to a colour.
static constexpr Color kPlain;

// A control pales its target at once when it is switched off, which would mix with the tints. So
// that gets nothing to see, and the target is shaded with the rest.
void MultiGraphicButton::OnCreated() {
  if (!paled) paled = target;
  Image* const nothing = object()->Add<Image>();
  nothing->SetTouch(false);
  target = nothing;
}

void MultiGraphicButton::OnStart() {
  // An empty slot gets a place too, so that both lists keep the same index.
  for (const auto& part : offsetTransforms) places_.push_back(part ? part->anchored() : Vec2());
  for (const auto& part : scalingTransforms) scales_.push_back(part ? part->scale() : Vec2());

  if (autoGetTintGraphics) {
    for (Graphic* graphic : object()->GetAllBelow<Graphic>(true)) LookOf(graphic).tints = true;
  } else {
    for (const auto& graphic : tintGraphics) LookOf(graphic).tints = true;
  }
  if (!useOverlay)
    for (const auto& graphic : additionalGraphics) LookOf(graphic).fades = true;
  // Needs a Look even when it neither tints nor fades, as Shade puts disabledColor on it.
  if (paled) LookOf(paled);
  // Last, because it shows the state at once and needs all that was collected above.
  StateButton::OnStart();
}

// One Look for each graphic, also when it is in several lists, so that tint and fade end up in one
// colour. The reference holds only until the next call, which may move looks_.
MultiGraphicButton::Look& MultiGraphicButton::LookOf(Graphic* graphic) {
  for (Look& look : looks_)
    if (look.graphic == graphic) return look;
  return looks_.emplace_back(Look{graphic, false, false});
}

static void ShowAll(const std::vector<Ref<Graphic>>& graphics, bool shown) {
  for (const auto& graphic : graphics)
    if (graphic) graphic->SetEnabled(shown);
}

void MultiGraphicButton::DoStateTransition(ButtonState state, bool instant) {
  const bool disabled = state == ButtonState::Disabled, pressed = state == ButtonState::Pressed;
  Shade(state, instant ? 0 : tintFadeDuration);
  if (useOverlay) ShowAll(overlays, disabled);
  if (useOverlayWhenPressed) ShowAll(pressedOverlays, pressed);
  MoveParts(pressed);
}

void MultiGraphicButton::Shade(ButtonState state, float seconds) {
  const bool disabled = state == ButtonState::Disabled;
  const Color& tint = disabled                        ? disabledTint
                      : state == ButtonState::Pressed ? pressedTint
                                                      : kPlain;
  for (Look& look : looks_) {
    // Read only while no shade lies on it: a tinted colour would be taken for the graphic's own
    // and grow darker with each press. A colour that was set from outside in the plain state is
    // taken over here.
    if (look.graphic && look.shade == kPlain) look.own = look.graphic->color();
    // From where the last fade has got to, so that a quick release does not jump.
    look.from = look.shade;
    // The tint's own alpha is replaced. With the defaults, a graphic that tints and fades goes to
    // 0.6, 0.6, 0.6 with alpha 0.4 when disabled.
    look.to = (look.tints ? tint : kPlain).WithAlpha(look.fades && disabled ? disabledAlpha : 1);
    if (disabled && look.graphic == paled) look.to = look.to * disabledColor;
  }
  static constexpr std::string_view kName = "shade";
  Tween::KillAll(this, kName);
  if (seconds <= 0) return Blend(1);
  Tween::Number(this, 0, 1, seconds, {this, &MultiGraphicButton::Blend})
      .SetName(kName)
      .InRealTime();
}

void MultiGraphicButton::Blend(float part) {
  for (Look& look : looks_) {
    if (!look.graphic) continue;
    look.shade = Lerp(look.from, look.to, part);
    look.graphic->SetColor(look.own * look.shade);
  }
}

Vec2 MultiGraphicButton::GetButtonDimension() const {
  return object()->size() * object()->scale();
}

void MultiGraphicButton::MoveParts(bool pressed) {
  const bool pixels = pressedOffsetType == TransformType::Pixel;
  // As Percentage, an offset of 0, -0.05 on a button of 200 by 100 moves the parts by 0, -5.
  const Vec2 offset = pixels ? pressedOffset : pressedOffset * GetButtonDimension();
  // Counts the saved places, not the parts: a state shown before OnStart finds none and moves
  // nothing.
  for (size_t i = 0; i < places_.size(); ++i)
    if (SceneObject* part = offsetTransforms[i])
      part->SetAnchored(pressed ? places_[i] + offset : places_[i]);

  // Pixel sets the scale itself, Percentage multiplies: 0.9 on a part that stood at 0.5 gives
  // 0.45.
  const bool absolute = pressedScalingType == TransformType::Pixel;
  for (size_t i = 0; i < scales_.size(); ++i)
    if (SceneObject* part = scalingTransforms[i])
      part->SetScale(!pressed ? scales_[i] : absolute ? pressedScale : scales_[i] * pressedScale);
}
