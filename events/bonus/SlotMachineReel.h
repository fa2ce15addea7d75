#pragma once
// One reel of the bonus slot machine: its symbols run down behind a mask, come in again at the top,
// and stop with the wanted one on the payline, at height 0.

#include "engine/scene/Component.h"

class SlotMachineReel : public Component {
 public:
  std::vector<Ref<SceneObject>> reelObjects;  // from top to bottom
  float objectHeight = 0;                     // 0: that of the first symbol
  float spinSpeed = 3000;                     // units a second
  int firstIndex = 0;                         // on the payline before any spin

  // `stopped` runs once, when all symbols are at rest.
  void SpinToIndex(int target, int extraRounds, Action stopped);
  float GetTargetHeight(int symbol, int target) const;
  float GetTravelDuration(const SceneObject* symbol, float height) const;

  void OnEnabled() override;

 private:
  Routine TweenObjectToHeight(SceneObject* symbol, float height, int extraRounds);

  float topEndHeight = 0, bottomEndHeight = 0, fullReelDuration = 0;
  size_t moving_ = 0;
  Action stopped_;
};
