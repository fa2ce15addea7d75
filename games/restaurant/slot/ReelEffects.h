#pragma once
// The show around the reels, which changes nothing in the game: running lights, the jolt of each
// stop, the glow of a last reel that may complete a line, and the symbols that won.

#include "games/restaurant/hud/ALDQUIController.h"

#include <vector>

namespace Larderlux {

class LDQReelsController;

class ReelEffects : public ALDQUIController {
 public:
  Ref<LDQReelsController> reels;
  std::vector<Ref<SceneObject>> lit;  // behind the pay line, one a reel
  Ref<SceneObject> suspense;
  Ref<SceneObject> bulbs;  // its children, in the order in which the light runs
  Ref<Particles> sparkles;

  void OnUpdate() override;
  void OnSpinStarted() override;
  void OnReelStopped(Notification& notification) override;
  void OnAllReelsStopped() override;

 private:
  void Light(int reel, float alpha) const;

  float lightsAt_ = 0;  // in waves
  float lightsPace_ = 0;
};

}  // namespace Larderlux
