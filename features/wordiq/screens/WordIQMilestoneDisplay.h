#pragma once
// The badge of the Word IQ: a mortarboard in the colour of a milestone.

#include "engine/scene/Component.h"

class WordIQMilestoneDisplay : public Component {
 public:
  Ref<Image> mortarBoard;
  // One for each milestone; those beyond either end take the nearest.
  std::vector<std::string> milestoneHexColors = {"6A6A6A", "FDF022", "3CFF00", "02EAAB", "028FF2",
                                                 "FF0000", "FF7800", "9600FF", "FFFFFF", "GOLD"};

  void UpdateMilestoneDisplay(int newMilestoneIndex);
  // Nothing calls this yet.
  void PlayBurstUpdateDisplay(int newMilestoneIndex) { UpdateMilestoneDisplay(newMilestoneIndex); }

  // The badge keeps still while a count passes a milestone.
  void AnimateMilestoneUpdate(int /*newMilestoneIndex*/) {}
  float GetMilestoneUpdateAnimTime() const { return 0; }
};
