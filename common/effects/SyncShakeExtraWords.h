#pragma once
// Nothing uses this yet. Stands on the sign that extra words have earned a reward, and tells the
// button around it to shake while the sign is there.

#include "engine/scene/Component.h"

class SyncShakeExtraWords : public Component {
 public:
  Event<> rewardAvailable, rewardClaimed;

  void OnEnabled() override { rewardAvailable(); }
  void OnDisabled() override { rewardClaimed(); }
};
