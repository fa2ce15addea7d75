/*
 * Plays a pet's animations from three clip sets and hands out idling copies of it. Each Animate
 * method passes through SwapSkeletonData, which remembers the set and the animation's name so that
 * SetLooping can start the same one again.
 */
#include "games/rescue/pets/Snugpaw.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/ClipPlayer.h"

namespace Pawlexa {

DESCRIBE(Snugpaw, Component) {
  REQUIRED(skeletonGraphic, idleAsset, fallAsset, runAsset);
  FIELDS(type, rarity, petName, portraitAsset, disappear, runSpeed, fallSpeed, idleTimeScale,
         fallTimeScale, runTimeScale);
}

std::string Snugpaw::getName() const {
  return Localization::Localize(Concat("pwq_pet_", NameOf(type)), petName);
}

Snugpaw* Snugpaw::CopyInto(SceneObject* parent, float size) const {
  SceneObject* const copy = SceneObject::Copy(object(), parent);
  // With kSize at 160, a size of 80 gives a scale of 0.5.
  copy->SetScale(size / kSize);
  auto* const pet = copy->Get<Snugpaw>();
  pet->AnimateIdle();
  return pet;
}

void Snugpaw::SwapSkeletonData(ClipPlayer* asset, std::string_view startAnimation,
                               float timescaleSpeed) {
  // The former set must stop first, as all three move the same figure.
  if (playing_) playing_->Stop();
  playing_ = asset;
  startingAnimation_ = startAnimation;
  asset->speed = timescaleSpeed;
  asset->Play(startAnimation);
}

float Snugpaw::LandingDelay() const {
  return fallAsset->Length(SQUASH_ANIMATION_NAME);
}

void Snugpaw::Flip(bool faceRight) {
  // Mirrors the figure only, so the scale that CopyInto gave the whole pet stays.
  skeletonGraphic->SetScale({faceRight ? 1.f : -1.f, 1});
}

void Snugpaw::SetLooping(bool loop) {
  // Does nothing until a first animation has been started.
  if (playing_) playing_->Play(startingAnimation_, loop);
}

}  // namespace Pawlexa
