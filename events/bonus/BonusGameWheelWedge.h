#pragma once
// One field of the bonus wheel: an amount, the picture of its currency, and a light.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Sprites.h"

class BonusGameWheelWedge : public Component {
 public:
  Ref<Label> label;
  Ref<Image> icon, wedgeHighlighter;
  float fitToWidth = 96;  // of the icon

  void Init(std::string_view amount, const SpriteRef& picture);
  // Again and again, with those waits before and after each flash.
  void Flash(Color color, float duration, float startDelay, float endDelay);
  void StopFlash();

 private:
  Color wedgeColor;  // of the light at rest
  Tween flashSeq;
};
