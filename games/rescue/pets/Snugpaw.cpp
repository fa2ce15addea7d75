#include "games/rescue/pets/Snugpaw.h"

#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/ClipPlayer.h"

namespace Pawlexa {

using This = Snugpaw;

static const auto described = Describe<This, Component>("Snugpaw")
                                  .Field("type", &This::type)
                                  .Field("rarity", &This::rarity)
                                  .Field("petName", &This::petName)
                                  .Field("portraitAsset", &This::portraitAsset)
                                  .Field("disappear", &This::disappear)
                                  .Field("runSpeed", &This::runSpeed)
                                  .Field("fallSpeed", &This::fallSpeed)
                                  .Required("skeletonGraphic", &This::skeletonGraphic)
                                  .Required("idleAsset", &This::idleAsset)
                                  .Required("fallAsset", &This::fallAsset)
                                  .Required("runAsset", &This::runAsset)
                                  .Field("idleTimeScale", &This::idleTimeScale)
                                  .Field("fallTimeScale", &This::fallTimeScale)
                                  .Field("runTimeScale", &This::runTimeScale);

std::string This::getName() const {
  return Localization::Localize(Concat("pwq_pet_", NameOf(type)), petName);
}

This* This::CopyInto(SceneObject* parent, float size) const {
  SceneObject* const copy = SceneObject::Copy(object(), parent);
  copy->SetScale(size / kSize);
  auto* const pet = copy->Get<This>();
  pet->AnimateIdle();
  return pet;
}

void This::SwapSkeletonData(ClipPlayer* asset, std::string_view startAnimation,
                            float timescaleSpeed) {
  if (playing_) playing_->Stop();
  playing_ = asset;
  startingAnimation_ = startAnimation;
  asset->speed = timescaleSpeed;
  asset->Play(startAnimation);
}

void This::AnimateIdle() {
  SwapSkeletonData(idleAsset, IDLE_ANIMATION_NAME, idleTimeScale);
}

void This::AnimateFall() {
  SwapSkeletonData(fallAsset, FALL_ANIMATION_NAME, fallTimeScale);
}

void This::AnimateSquash() {
  SwapSkeletonData(fallAsset, SQUASH_ANIMATION_NAME, fallTimeScale);
}

void This::AnimateRun() {
  SwapSkeletonData(runAsset, RUN_ANIMATION_NAME, runTimeScale);
}

float This::LandingDelay() const {
  return fallAsset->Length(SQUASH_ANIMATION_NAME);
}

void This::Flip(bool faceRight) {
  skeletonGraphic->SetScale({faceRight ? 1.f : -1.f, 1});
}

void This::SetLooping(bool loop) {
  if (playing_) playing_->Play(startingAnimation_, loop);
}

}  // namespace Pawlexa
