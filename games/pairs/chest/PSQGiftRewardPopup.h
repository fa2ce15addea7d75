#pragma once
// The full treasure chest, closed until it is tapped; PSQGiftRewardUI then shows what was in it.
// It gives nothing itself: set it up first, with the balance as it was, then let the chest pay.

#include "engine/scene/Component.h"
#include "features/gifts/GiftReward.h"

namespace KVQ::Pairsnap {

class PSQGiftRewardUI;

class PSQGiftRewardPopup : public Component {
 public:
  Ref<Button> closedGiftBox;
  Ref<Label> tapToOpen;
  Ref<SceneObject> rewardsGroup;
  Ref<PSQGiftRewardUI> giftRewardUi;
  Event<> OnGiftBoxOpened;

  void Setup(const Gift& rewards, GiftRewardSource rewardSource);
  void Setup(GiftRewardSource rewardSource) { Setup({}, rewardSource); }
  void OnClick_GiftBox();
  void Close();
};

}  // namespace KVQ::Pairsnap
