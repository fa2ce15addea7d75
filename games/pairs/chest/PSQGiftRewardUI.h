#pragma once
// Shows the rewards of the treasure chest one by one, five to a page. A tap brings the next, and
// hurries the one that is still coming.

#include "engine/scene/Component.h"
#include "features/gifts/GiftRewardUI.h"

#include <deque>
#include <span>

namespace KVQ::Pairsnap {

class PSQCollectionUI;

class PSQGiftRewardUI : public Component {
 public:
  static constexpr int MAX_REWARDS = 5;

  Ref<Label> tapToOpen;
  Ref<Button> tapArea;
  Ref<Grid> upperLayout, lowerLayout;
  SceneObject *coinRewardMoldkit = nullptr, *collectionItemMoldkit = nullptr;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;
  Ref<PSQCollectionUI> collectionUI;

  void Setup(std::vector<GiftRewardUIParams> rewardsParams, Action onAll);
  void OnClick_RevealReward();
  int TotalRewards() const { return int(rewardsToReveal.size() + pendingRewards.size()); }
  void EnableRewardUI(GiftRewardType type);
  void ResetUI();

  static std::string TapToOpen(int count);
  static bool PaysCoins(const GiftReward& reward);  // as a picture of a full collection does

 private:
  struct GiftRewardRevealInfo {
    Ref<SceneObject> rewardObject;
    Callback<void(bool instant)> rewardAction;
  };

  SceneObject* MakeCard(const GiftReward& reward, const Grid& row) const;
  void Deliver(const GiftRewardUIParams& params, bool instant);
  static std::vector<GiftCollection> PicturesOf(std::span<const GiftRewardUIParams> rewards);
  void OnRewardRevealed();
  Routine Reveal();
  Routine ChangePage();

  std::deque<GiftRewardRevealInfo> rewardsToReveal;  // of this page
  std::vector<GiftRewardUIParams> pendingRewards;    // for the next ones
  std::optional<GiftRewardRevealInfo> currentReward;
  RoutineHandle rewardStepline;
  Action onAllRewardsRevealed;
  bool giftOpened = false;
};

}  // namespace KVQ::Pairsnap
