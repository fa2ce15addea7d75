#pragma once
// How a window shows the one reward at the end of a goal.

#include "engine/scene/Component.h"
#include "events/frame/kit/EventReward.h"

// Its template is "events/frame/prize".
class PrizeView : public Component {
 public:
  Ref<Image> picture;
  Ref<Label> reward;                // an amount
  Ref<Label> rewardBonusGameLabel;  // in its place

  void Show(const EventReward& prize);  // hidden for none
};
