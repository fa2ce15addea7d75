#pragma once
// Fades its object with everything below it, and says whether pointers reach them. Groups inside
// groups add up: a child never shows or takes more than those above let it.

#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Seen.h"

class FadeGroup : public Seen, public Tintable {
 public:
  bool fadesAll() const override { return true; }
  float alpha() const override { return alpha_; }
  void SetAlpha(float alpha) override { ChangeLook(alpha_, alpha); }
  // Off: buttons below do not answer, but still keep pointers from what lies behind them.
  bool takesInput() const { return takesInput_; }
  void SetTakesInput(bool takes) { takesInput_ = takes; }
  // Off: pointers pass through everything below.
  bool blocksInput() const { return blocksInput_; }
  void SetBlocksInput(bool blocks) { ChangeLook(blocksInput_, blocks); }
  // On: the groups above do not count.
  bool alone() const { return alone_; }
  void SetAlone(bool alone) { ChangeLook(alone_, alone); }  // For tests.

  // Whether all groups around an object let it take input.
  static bool TakesInput(const SceneObject* object);

  void Apply(DrawState& state) const override;

 private:
  static const bool described_;

  float alpha_ = 1;
  bool takesInput_ = true, blocksInput_ = true, alone_ = false;
};
