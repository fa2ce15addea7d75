#pragma once
// The loyalty programme of games that have one: money spent earns points, points make levels, and
// each level adds a share to the coins and gems of later purchases and to golden currency that is
// won. The levels are the economy's.

#include "app/support/DefaultHandler.h"

struct PurchaseModel;
struct BonusRewardsContainer;

class WGBonusRewardsHandler : public DefaultHandler<WGBonusRewardsHandler> {
 public:
  static WGBonusRewardsHandler* Running();  // none in a game without the programme

  int& currentRewardPoints() const;  // the player's
  const BonusRewardsContainer& GetCurrentRewards() const { return *Standing().tier; }
  const BonusRewardsContainer* GetNextRewards() const;  // none at the top
  int GetProgressThroughCurrentTier() const { return Standing().progress; }
  bool MaxPointsGained() const { return !GetNextRewards(); }
  // "50 / 500" towards the next level, or "MAX".
  std::string ProgressText(int progress) const;
  float ProgressShare(int progress) const;  // 0 to 1

  int GetPointsForPurchase(const PurchaseModel& pack) const;
  Decimal GetBonusCoins(const PurchaseModel& pack) const;
  Decimal GetBonusGems(const PurchaseModel& pack) const;
  Decimal GetBonusStars(const Decimal& starsBeingRewarded) const;

  // Before its goods are given: adds the bonus of the level that the player had, then the points.
  void ProcessPurchase(PurchaseModel& purchaseInfo);

 protected:
  void AwakeLogic() override;

 private:
  friend DefaultHandler;
  struct Place {
    const BonusRewardsContainer* tier;
    int progress;
  };
  Place Standing() const;
};
