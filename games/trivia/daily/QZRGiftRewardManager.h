#pragma once
// What lies in the trivia game's gift boxes: coins, and cards of experts. The cards are the
// player's as soon as they are drawn, the coins when the box is opened.

#include "features/gifts/GiftReward.h"
#include "features/gifts/WGGiftRewardManager.h"

class QZRExpert;

// A reward with its expert looked up. As a plain GiftReward it keeps the expert's name.
struct QZRDailyBonusRewardContainer : GiftReward {
  QZRDailyBonusRewardContainer(const GiftReward& reward);
  explicit QZRDailyBonusRewardContainer(const QZRExpert& expert);

  const QZRExpert* expertRewards = nullptr;
};

class QZRGiftRewardManager : public WGGiftRewardManager<QZRGiftRewardManager> {
 public:
  // `cardsGranted` 0: as many as the source's chances give.
  Gift GetRewards(GiftRewardSource rewardsSource, bool& expertLeveledUp,
                  int cardsGranted = 0) const;
  // The same for a source that is offered until its box has been opened: until then it is the same
  // box, also after a restart, and deals no second lot of cards.
  Gift GetUnopenedRewards(GiftRewardSource rewardsSource) const;
  int GetCoinReward() const;  // the fewer the player has, the more

  using WGGiftRewardManager::CollectRewards;
  void CollectRewards(const Gift& rewards, GiftRewardSource rewardSource) const;
  std::string GetRewardSourceTracking(GiftRewardSource source) const;
};
