/*
 * Puts together the gifts of each source, keeps a draw until it is collected, and pays its coins.
 * A card travels as its expert's name, and the container looks the expert up again from that.
 */
#include "games/trivia/daily/QZRGiftRewardManager.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/econ/GiftRewardData.h"
#include "app/player/Player.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/experts/QZRExpertsController.h"

#include <algorithm>

using enum GiftRewardSource;
using enum GiftRewardType;

QZRDailyBonusRewardContainer::QZRDailyBonusRewardContainer(const GiftReward& reward)
    : GiftReward(reward) {
  // For other types the pointer stays null, which callers use to tell cards from the rest.
  if (Type == COLLECTABLE_CARD)
    expertRewards = QZRExpertsController::Instance()->getExpertBaseData(SubType_PetCard);
}

QZRDailyBonusRewardContainer::QZRDailyBonusRewardContainer(const QZRExpert& expert)
    : expertRewards(&expert) {
  Type = COLLECTABLE_CARD;
  Amount = 1;
  SubType_PetCard = expert.expertName;
}

// ---- drawing ----

Gift QZRGiftRewardManager::GetRewards(GiftRewardSource rewardsSource, bool& expertLeveledUp,
                                      int cardsGranted) const {
  expertLeveledUp = false;
  // The first bonus is a fixed sum and returns before cards are drawn, so `expertLeveledUp` stays
  // false.
  if (rewardsSource == DailyBonusFTUX) return {{COINS, QZREcon::Get().dbFtuxCr}};
  Gift gift;
  if (rewardsSource == DailyBonusRegular || rewardsSource == ChapterReward)
    gift.push_back({COINS, GetCoinReward()});
  for (const QZRExpert* const expert : QZRExpertsController::Instance()->DetermineExpertCards(
           rewardsSource, expertLeveledUp, cardsGranted))
    gift.push_back(QZRDailyBonusRewardContainer(*expert));
  return gift;
}

Gift QZRGiftRewardManager::GetUnopenedRewards(GiftRewardSource rewardsSource) const {
  bool ready = false;
  Gift gift = DrawnGift(rewardsSource);
  // An empty gift means that none is kept, so a draw that came out empty is made again next time.
  if (gift.empty()) gift = GetRewards(rewardsSource, ready);
  KeepDrawn(rewardsSource, gift);
  return gift;
}

int QZRGiftRewardManager::GetCoinReward() const {
  const std::vector<GiftRewardTier>& tiers = QZREcon::Get().DailyBonusTiersV2();
  if (tiers.empty()) return 0;
  // Below the first tier is not above the last.
  return GiftRewardData::DrawFromTiers(
      tiers, std::max<Decimal>(App::Player()->credits(), tiers.front().threshold));
}

// ---- paying ----

void QZRGiftRewardManager::CollectRewards(const Gift& rewards,
                                          GiftRewardSource rewardSource) const {
  for (const GiftReward& reward : rewards)
    if (reward.Type == COINS)
      Rewards::Give("credits", reward.Amount, {GetRewardSourceTracking(rewardSource)},
                    Rewards::kFlies);
  // Clearing the kept draw lets the next offer of this source draw afresh. Until then
  // GetUnopenedRewards would return the gift just paid.
  KeepDrawn(rewardSource, {});
  GiftHooks::Get().collected.Run(rewardSource);
}

std::string QZRGiftRewardManager::GetRewardSourceTracking(GiftRewardSource source) const {
  // Relies on the board rewards standing together in the enum; a value put between them would get
  // this name too.
  if (source >= SnakesAndLaddersBoardReward_1 && source <= SnakesAndLaddersBoardReward_5)
    return "Snakes and Ladders";
  return LXQGiftRewardManager::Instance().GetRewardSourceTracking(source);
}
