#pragma once
// A button made of several pictures and texts that change together: pressed they are tinted, moved
// and scaled, switched off they are tinted and fade, or an overlay covers them.

#include "common/controls/StateButton.h"
#include "engine/data/Names.h"

#include <string_view>
#include <vector>

enum class TransformType { Percentage, Pixel };
ENUM_NAMES(TransformType, Percentage, Pixel)

class MultiGraphicButton : public StateButton {
 public:
  // Fade while it is switched off, unless there are overlays for that.
  std::vector<Ref<Graphic>> additionalGraphics;
  float disabledAlpha = 0.4f;

  std::vector<Ref<Graphic>> tintGraphics;
  bool autoGetTintGraphics = false;  // instead of the list: all there are
  Color pressedTint{0.6f, 0.6f, 0.6f, 1};
  Color disabledTint{0.6f, 0.6f, 0.6f, 1};
  float tintFadeDuration = 0.07f;  // seconds

  bool useOverlay = false;
  std::vector<Ref<Graphic>> overlays;  // shown only while it is switched off
  bool useOverlayWhenPressed = false;
  std::vector<Ref<Graphic>> pressedOverlays;

  // These go back to where and how they were when the button started. `Percentage` is a part of
  // the button's size, or of the own scale.
  std::vector<Ref<SceneObject>> offsetTransforms;
  TransformType pressedOffsetType = TransformType::Percentage;
  Vec2 pressedOffset;
  std::vector<Ref<SceneObject>> scalingTransforms;
  TransformType pressedScalingType = TransformType::Percentage;
  Vec2 pressedScale{1, 1};

  Ref<Graphic> paled;  // the control's own target, from when it is created

  Vec2 GetButtonDimension() const;  // as it stands in its parent

  void OnCreated() override;
  void OnStart() override;

 protected:
  void DoStateTransition(ButtonState state, bool instant) override;

 private:
  // A graphic in its own colour, times what the state makes of it.
  struct Look {
    Ref<Graphic> graphic;
    bool tints, fades;
    Color own{}, shade{}, from{}, to{};
  };
  Look& LookOf(Graphic* graphic);
  void Shade(ButtonState state, float seconds);
  void Blend(float part);
  void MoveParts(bool pressed);

  std::vector<Look> looks_;
  std::vector<Vec2> places_, scales_;  // of the parts that move
};
