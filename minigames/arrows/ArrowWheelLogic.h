#pragma once
// The field of Word Arrows: fires arrows, sticks them into the wheel and says which word was hit.
// All of it moves in fixed steps, so a shot ends the same at any frame rate.

#include "app/KestrelSingleton.h"

#include <array>

namespace KVQ::Minigames::ArrowWheel {

class ArrowWheelDisc;
class FlyingArrow;
class WordBow;

class ArrowWheelLogic : public KestrelSingleton<ArrowWheelLogic> {
 public:
  // Where each word stands on the wheel: degrees from its lowest point, counter-clockwise.
  static constexpr std::array<float, 5> WordRegionRanges = {0, -72, -144, 144, 72};
  static constexpr int badRegionIndex = 0;

  Ref<ArrowWheelDisc> Wheel;
  Ref<WordBow> bow;
  SceneObject* ArrowMoldkit = nullptr;  // its pivot is the tip, its place that on the string
  Ref<SceneObject> FlyingArrowsContainer, StuckArrowsContainer;
  float WheelRadius = 0, ArrowHeadLength = 15, FlyingArrowSpeed = 15;
  std::vector<int> RegionsHit;

  static int RegionAt(float wheelAngle);  // the one that is at the bottom
  float SpeedMultiplier() const;

  void Setup(const std::vector<std::string>& words, float secondsPerRotation);
  void FireArrow();
  void CheckCollision(FlyingArrow* arrow);
  void HandleHitRegion(int regionIndex);
  void HandleHitArrow();
  void HandleFailure(bool hitBadRegion);
  void HandleLevelComplete();
  void ClearStuckArrows();
  void ClearFlyingArrows();

  void OnUpdate() override;
  void OnFixedStep() override;
  void OnDestroyed() override;

 private:
  void InitKestrelSingleton() override;
  Routine DelayActiveCollider(Ref<FlyingArrow> arrow);

  float distanceHit = 0;  // of a stuck arrow's tip from the hub
  float usualStep = 0;
};

}  // namespace KVQ::Minigames::ArrowWheel
