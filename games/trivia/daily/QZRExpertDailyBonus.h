#pragma once
// The trivia game's daily bonus: the picked box holds coins and cards of experts, and the window
// does not come back after it.

#include "features/dailybonus/WGDailyBonusManager.h"
#include "features/dailybonus/WGDailyBonusPopup.h"

class QZRExpert;
class QZRExpertDisplay;
class QZRExpertProgressData;

class QZRExpertDailyBonus : public WGDailyBonusPopup {
 protected:
  void OnRewardButtonClick(SceneObject* gift) override;
};

// Nothing uses this yet. One reward in a single place, be it coins or a card.
class QZRDailyBonusReward : public Component {
 public:
  Ref<SceneObject> coinRewardParent, expertRewardParent;
  Ref<Label> rewardText;
  Ref<QZRExpertDisplay> expertDisplay;

  void InitCoinReward(int coins);
  void InitExpertReward(const QZRExpert& expert, const QZRExpertProgressData* progress);
};

// Nothing uses this yet.
struct QZRDailyBonusRevealedRewardInfo : DailyBonusRevealedRewardInfo {
  std::vector<const QZRExpert*> unlockedExperts;
  std::vector<int> additionalCoinRewards;
};
