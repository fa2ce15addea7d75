/*
 * Turns the player's points into a level of the loyalty programme, and works out what that level
 * adds to a purchase. No level is stored: Standing derives it from the points and the economy's
 * tiers at each call, and the level, progress and bonus getters go through it. ProcessPurchase,
 * hooked to the purchase event in AwakeLogic, is where the bonuses are given and the points go up.
 */
#include "economy/store/loyalty/WGBonusRewardsHandler.h"

#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/AmountText.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/purchases/PurchasesHandler.h"

#include <cmath>
#include <utility>

DESCRIBE(WGBonusRewardsHandler, Component) {}

// No purchase may pass before somebody happens to ask for it.
static const SceneManagers::Entry early(kAllGames, "BonusRewards", {SceneType::Bootstrap}, 60,
                                        [](SceneObject&) { WGBonusRewardsHandler::Running(); });

// The game is asked first, so that Instance() is not touched where the programme is not supported.
WGBonusRewardsHandler* WGBonusRewardsHandler::Running() {
  return MetaGame().supportsBonusRewards() ? Instance() : nullptr;
}

void WGBonusRewardsHandler::AwakeLogic() {
  object()->Survive();
  PurchasesHandler::OnProcessPurchase.Add(this, &WGBonusRewardsHandler::ProcessPurchase);
}

// ---- levels ----

int& WGBonusRewardsHandler::currentRewardPoints() const {
  return Player()->bonusRewardPoints;
}

// Takes each tier's requirement off the points on the way up, so pointReq is the cost of one step
// and not a running total. With requirements of 0, 100 and 500, 250 points give the second tier
// and a progress of 150. The list must not be empty, and the result points into it.
WGBonusRewardsHandler::Place WGBonusRewardsHandler::Standing() const {
  const std::vector<BonusRewardsContainer>& tiers = App::getGameEcon()->bonusRewardTiers();
  Place place{&tiers.front(), currentRewardPoints()};
  for (const BonusRewardsContainer& tier : tiers) {
    if (tier.pointReq > place.progress) break;
    place = {&tier, place.progress - tier.pointReq};
  }
  return place;
}

const BonusRewardsContainer* WGBonusRewardsHandler::GetNextRewards() const {
  const int level = GetCurrentRewards().level;
  for (const BonusRewardsContainer& tier : App::getGameEcon()->bonusRewardTiers())
    if (tier.level > level) return &tier;
  return nullptr;
}

std::string WGBonusRewardsHandler::ProgressText(int progress) const {
  const BonusRewardsContainer* const next = GetNextRewards();
  if (!next) return "MAX";
  return Format("{0} / {1}", AmountText(progress), AmountText(next->pointReq));
}

// With tiers in level order, the progress from Standing is below the next requirement, so the
// share stays under 1 until the top.
float WGBonusRewardsHandler::ProgressShare(int progress) const {
  const BonusRewardsContainer* const next = GetNextRewards();
  return next ? static_cast<float>(progress) / static_cast<float>(next->pointReq) : 1;
}

// ---- what they bring ----

static Decimal Share(const Decimal& amount, int percent) {
  // Rounded up, so that a small share still brings something: 3 percent of 10 is 0.3 and becomes
  // 1.
  return (amount * percent / 100).Ceiling();
}

// The price is rounded up before it is multiplied: 4.99 at 10 points per dollar earns 50.
int WGBonusRewardsHandler::GetPointsForPurchase(const PurchaseModel& pack) const {
  return static_cast<int>(std::ceil(pack.sale_price)) *
         App::getGameEcon()->bonusRewardPointsPerDollarSpent();
}

Decimal WGBonusRewardsHandler::GetBonusCoins(const PurchaseModel& pack) const {
  return Share(pack.Credits(), GetCurrentRewards().bonusCoinsEarnedPercent);
}

Decimal WGBonusRewardsHandler::GetBonusGems(const PurchaseModel& pack) const {
  return Share(pack.Gems(), GetCurrentRewards().bonusGemsEarnedPercent);
}

Decimal WGBonusRewardsHandler::GetBonusStars(const Decimal& starsBeingRewarded) const {
  return Share(starsBeingRewarded, GetCurrentRewards().bonusGoldenCurrencyEarnedPercent);
}

void WGBonusRewardsHandler::ProcessPurchase(PurchaseModel& purchaseInfo) {
  if (!MetaGame().supportsBonusRewards()) return;
  // The purchase is marked in the same step that reads the mark, so one that already had its bonus
  // gets no second.
  const bool hasBonus = std::exchange(purchaseInfo.vipApplied, true);  // since another device
  const Decimal coins = hasBonus ? Decimal() : GetBonusCoins(purchaseInfo),
                gems = hasBonus ? Decimal() : GetBonusGems(purchaseInfo);
  if (coins > 0) Rewards::Give("credits", coins, {"Not Tracked"}, Rewards::kFlies);
  if (gems > 0) Rewards::Give("gems", gems, {"BonusRewardGems"});
  // Without a new bonus, the amounts noted earlier on the purchase stay as they are.
  if (coins > 0 || gems > 0) {
    purchaseInfo.vipAddedCredits = coins;
    purchaseInfo.vipAddedGems = gems;
  }
  // Read before the points are added, so it is the level that the bonus was reckoned with, even
  // when this purchase lifts the player.
  purchaseInfo.vipLevel = GetCurrentRewards().level;
  purchaseInfo.vipContribution = GetPointsForPurchase(purchaseInfo);
  currentRewardPoints() += purchaseInfo.vipContribution;
}
