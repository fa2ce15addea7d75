#pragma once
// Announces a new level of the loyalty programme, and leaves by itself.

#include "engine/scene/Component.h"

class WGBonusRewardsLevelUpPopup : public Component {
 public:
  Ref<Label> bonusLevelText, newLevelDescText;

  void OnEnabled() override { StartRoutine(Announce()); }

 private:
  Routine Announce();
};
