#pragma once
// A pet on the screen: who it is, and how it idles, falls, lands and runs. The shelter's catalogue
// holds one of each type; whoever shows a pet takes a copy.

#include "engine/scene/Component.h"
#include "games/rescue/pets/SnugpawType.h"

namespace Pawlexa {

class Snugpaw : public Component {
 public:
  static constexpr std::string_view IDLE_ANIMATION_NAME = "Idle", FALL_ANIMATION_NAME = "Fall",
                                    SQUASH_ANIMATION_NAME = "Squash", RUN_ANIMATION_NAME = "Run";
  static constexpr float kSize = 160;  // wide and high

  SnugpawType type{};
  SnugpawRarity rarity{};
  std::string petName;                     // in English
  std::string portraitAsset;               // the name of a sprite
  bool disappear = false;                  // running away, it plays its run only once
  float runSpeed = 900, fallSpeed = 1400;  // units a second
  Ref<SceneObject> skeletonGraphic;        // the figure that the three sets move
  Ref<ClipPlayer> idleAsset, fallAsset, runAsset;
  float idleTimeScale = 1, fallTimeScale = 1, runTimeScale = 1;

  SnugpawType getType() const { return type; }
  SnugpawRarity getRarity() const { return rarity; }
  std::string getName() const;  // in the player's language
  float GetRunSpeed() const { return runSpeed; }
  float GetFallSpeed() const { return fallSpeed; }
  const std::string& GetPortrait() const { return portraitAsset; }

  // An idling copy in the middle of the parent, `size` wide.
  Snugpaw* CopyInto(SceneObject* parent, float size = kSize) const;

  void SwapSkeletonData(ClipPlayer* asset, std::string_view startAnimation, float timescaleSpeed);
  void AnimateIdle() { SwapSkeletonData(idleAsset, IDLE_ANIMATION_NAME, idleTimeScale); }
  void AnimateFall() { SwapSkeletonData(fallAsset, FALL_ANIMATION_NAME, fallTimeScale); }
  void AnimateSquash() { SwapSkeletonData(fallAsset, SQUASH_ANIMATION_NAME, fallTimeScale); }
  void AnimateRun() { SwapSkeletonData(runAsset, RUN_ANIMATION_NAME, runTimeScale); }
  float LandingDelay() const;  // seconds of the squash
  void Flip(bool faceRight);
  void SetLooping(bool loop);  // starts the present animation anew

 private:
  Ref<ClipPlayer> playing_;
  std::string startingAnimation_;
};

}  // namespace Pawlexa
