#pragma once
// Lets its object with everything below it breathe: paler and back, again and again.

#include "engine/scene/Component.h"

class Glow : public Component {
 public:
  float cycleDuraton = 5;  // seconds, in real time
  float maxAlpha = 1, minAlpha = 0.5f;

  void GlowDown() { Fade(minAlpha, &Glow::GlowUp); }
  void GlowUp() { Fade(maxAlpha, &Glow::GlowDown); }

  void OnEnabled() override { GlowDown(); }
  void OnDisabled() override;

 private:
  void Fade(float alpha, void (Glow::*next)());
};
