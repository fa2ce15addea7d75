#pragma once
// The next reward of an event of points, as buttons, rows and fly-outs show it.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

struct LDQEventRewardData;

class RewardView : public Component {
 public:
  Ref<Image> rewardImage;
  Ref<Label> rewardAmount;
  SpriteRef rewIconCoins, rewIconFood;
  SpriteRef rewIconGoldenCurrency;  // none: the running game's own

  // Other kinds than these three leave the picture as it is.
  void Show(const LDQEventRewardData* reward);
};
