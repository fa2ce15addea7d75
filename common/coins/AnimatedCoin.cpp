/*
 * Shows one coin, lets it sparkle after a delay and hides it once it has landed, reporting both to
 * the owner that Reset stores. A sparkle still pending is dropped when the coin is disabled.
 */
#include "common/coins/AnimatedCoin.h"

#include "common/Extensions.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(AnimatedCoin, Component) {
  REQUIRED(image);
  FIELDS(particleSystem);
}

void AnimatedCoin::Reset(CollectAnimation* owner) {
  gridCoinCollectAnimation_ = owner;
  ResetLocal(object());
  image->SetEnabled(true);
}

void AnimatedCoin::PlaySparkle(float delay) {
  After(delay, "sparkle", [this] {
    Sparkle(1);
    if (gridCoinCollectAnimation_) gridCoinCollectAnimation_->OnSparkle();
  });
}

void AnimatedCoin::HideCoin() {
  image->SetEnabled(false);
  Sparkle(0.5f);
  if (gridCoinCollectAnimation_) gridCoinCollectAnimation_->OnCoinDeposited();
}

void AnimatedCoin::Sparkle(float strength) {
  if (!particleSystem) return;
  // Kept from the first sparkle, so strengths do not pile up: after 0.5 at a landing, 1 gives the
  // full life again.
  if (life_ == 0) {
    life_ = particleSystem->life;
    color_ = particleSystem->color();
  }
  particleSystem->life = life_ * strength;
  particleSystem->SetColor(color_.WithAlpha(color_.a * strength));
  particleSystem->Play();
}

void AnimatedCoin::OnDisabled() {
  CancelTimers();
}
