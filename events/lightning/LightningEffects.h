#pragma once
// The flickering: a bolt along an edge of the board, and the flash on a letter of a struck word.

#include "engine/scene/Component.h"

class LightningEffects : public Component {
 public:
  int numOfSegments = 10;
  Color color;
  float posRange = 0.2f;  // how far it strays, and its width, in units of kUnit
  Ref<Line> lineRenderer;

  // Upward or to the right, in the units of its object.
  void Setup(Vec2 from, Vec2 to);
  void UpdateLightningEffects();
  void OnCreated() override;

 private:
  static constexpr float kUnit = 50, kWidth = 0.1f;

  Vec2 start, end;
  float length = 0;
  bool isVertical = false;
  float chaoticTen = 1;  // how fast it fades, a second
};

class LightningWordEffects : public Component {
 public:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  Ref<ClipPlayer> anim;
};
