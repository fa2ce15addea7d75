#pragma once
// One coin that a collect animation makes hop and fly: its picture and its sparkles. It tells the
// animation when it sparkles and when it has landed.

#include "engine/scene/Component.h"

class CollectAnimation : public Component {
 public:
  virtual void OnSparkle() = 0;
  virtual void OnCoinDeposited() = 0;
};

class AnimatedCoin : public Component {
 public:
  Ref<Image> image;
  Ref<Particles> particleSystem;

  void Reset(CollectAnimation* owner);  // at its parent's origin, to be seen
  void PlaySparkle(float delay);
  void HideCoin();  // it has landed: only a small burst is left

  void OnDisabled() override;

 private:
  void Sparkle(float strength);

  Ref<CollectAnimation> gridCoinCollectAnimation_;
  float life_ = 0;  // of a full sparkle, as its template has it
  Color color_;
};
