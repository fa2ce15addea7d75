#pragma once
// Draws gifts from the economy's tables and gives them to the player. WGGiftRewardPopup does both
// for a box that the player opens; who has to pay before the box is seen calls them itself.

#include "features/gifts/GiftReward.h"
#include "features/gifts/WGGiftRewardManager.h"

class LXQGiftRewardManager : public WGGiftRewardManager<LXQGiftRewardManager> {
 public:
  Gift GetRewards(GiftRewardSource source) const;  // never empty
  // The gift that a closed box holds: drawn once, and the same until it is collected.
  Gift NextRewards(GiftRewardSource source) const;
  // That box is won, and might never be opened.
  void AddNextRewards(WonPrize& prize, GiftRewardSource source) const;
  // So much of one kind; empty when the game has no such thing now. Cards are of pets at random.
  Gift MakeRewards(GiftRewardType type, int amount) const;
  using WGGiftRewardManager::CollectRewards;
  void CollectRewards(const Gift& rewards, GiftRewardSource source) const;

  // ---- the draws of which a gift is made; 0 without a table ----
  std::vector<GiftRewardTypeChance> GetRewardTypeChances(GiftRewardSource source) const;
  Decimal GetCoinReward(GiftRewardSource source) const;
  int GetPetFoodReward(GiftRewardSource source) const;
  int GetPetCoinReward() const;
  int GetDiceRollReward(GiftRewardSource source) const;
  int GetGoldenCurrencyReward(GiftRewardSource source) const;
  int GetRewardByAmountChance(const std::vector<GiftRewardAmountChance>& chances) const;

  std::string GetRewardSourceTracking(GiftRewardSource source) const;
  // Nothing calls this yet. The cards, for the debug page.
  std::string PrintRewards(const Gift& rewards) const;

 private:
  Decimal DrawAmount(GiftRewardType type, GiftRewardSource source) const;
};
