#include "games/trivia/daily/QZRGiftRewardManager.h"

#include "app/App.h"
#include "app/econ/GiftRewardData.h"
#include "app/player/CKeystash.h"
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
  if (Type == COLLECTABLE_CARD)
    expertRewards = QZRExpertsController::Instance()->getExpertBaseData(SubType_PetCard);
}

QZRDailyBonusRewardContainer::QZRDailyBonusRewardContainer(const Decimal& coins) {
  Amount = coins;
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
  if (rewardsSource == DailyBonusFTUX)
    return {QZRDailyBonusRewardContainer(QZREcon::Get().dbFtuxCr)};
  Gift gift;
  if (rewardsSource == DailyBonusRegular || rewardsSource == ChapterReward)
    gift.push_back(QZRDailyBonusRewardContainer(GetCoinReward()));
  for (const QZRExpert* const expert : QZRExpertsController::Instance()->DetermineExpertCards(
           rewardsSource, expertLeveledUp, cardsGranted))
    gift.push_back(QZRDailyBonusRewardContainer(*expert));
  return gift;
}

static std::string UnopenedKey(GiftRewardSource source) {
  return Concat("qzr_unopened_gift_", static_cast<int>(source));
}

Gift QZRGiftRewardManager::GetUnopenedRewards(GiftRewardSource rewardsSource,
                                              bool& expertLeveledUp) const {
  const std::string key = UnopenedKey(rewardsSource);
  Json kept = CKeystash::GetJson(key);
  Gift gift;
  expertLeveledUp = kept["ready"].Bool();
  if (kept.Has("coins")) gift.push_back(QZRDailyBonusRewardContainer(kept["coins"].Decimal()));
  for (const Json& name : kept["cards"])
    if (const auto* const expert = QZRExpertsController::Instance()->getExpertBaseData(name.Text()))
      gift.push_back(QZRDailyBonusRewardContainer(*expert));
  if (!gift.empty()) return gift;

  gift = GetRewards(rewardsSource, expertLeveledUp);
  kept = Json().Set("ready", expertLeveledUp);
  for (const GiftReward& reward : gift)
    reward.Type == COINS ? kept.Set("coins", reward.Amount)
                         : kept.Edit("cards").Add(reward.SubType_PetCard);
  CKeystash::SetString(key, kept.Write());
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
  Decimal coins;
  for (const GiftReward& reward : rewards)
    if (reward.Type == COINS) coins += reward.Amount;
  if (coins > 0) App::Player()->AddCredits(coins, GetRewardSourceTracking(rewardSource));
  CKeystash::DeleteKey(UnopenedKey(rewardSource));
  GiftHooks::Get().collected.Run(rewardSource);
  App::Player()->SaveState();
}

std::string QZRGiftRewardManager::GetRewardSourceTracking(GiftRewardSource source) const {
  if (source >= SnakesAndLaddersBoardReward_1 && source <= SnakesAndLaddersBoardReward_5)
    return "Snakes and Ladders";
  return LXQGiftRewardManager::Instance().GetRewardSourceTracking(source);
}
