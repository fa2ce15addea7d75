/*
 * Turns the server's description of each gift into chances and weighted amounts, and rolls gifts
 * from them. Each tier holds one set of chances for coins, cards and food, which RollRewards rolls
 * in turn and joins into one gift. The parsed tiers are shared statics, reached by number through
 * Tier.
 */
#include "social/letterbank/LetterBankEconomy.h"

#include "common/RandomSet.h"
#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/LXQGiftRewardManager.h"

std::optional<LetterBankTierRewardInfo>& LetterBankEconomy::Tier(int tier) {
  return tier == 1 ? tier_1 : tier == 2 ? tier_2 : tier_3;
}

static LetterBankRewardChances ReadChances(const Json& block, std::string_view kind) {
  LetterBankRewardChances chances{.percent_chance = block[Concat(kind, "_ch")].Int()};
  for (const Json& entry : block[Concat(kind, "_amt_ch")]) {
    // Amounts and weights are dropped in pairs, so both lists stay equally long and Roll can use
    // one index for both.
    if (entry["amt"].Int() < 1 || entry["ch"].Int() < 1) continue;
    chances.reward_amounts.push_back(entry["amt"].Int());
    chances.reward_amounts_chances.push_back(entry["ch"].Int());
  }
  return chances;
}

LetterBankTierRewardInfo::LetterBankTierRewardInfo(int tier, const Json& block)
    : tier(tier),
      coin_chances(ReadChances(block, "c")),
      card_chances(ReadChances(block, "crd")),
      food_chances(ReadChances(block, "fd")),
      successfullyParsed(true) {}

int LetterBankRewardChances::Roll(size_t among) const {
  // With a chance of 30 the draws 0 to 29 pass; 0 never passes and 100 always does.
  if (Random().Below(100) >= percent_chance || reward_amounts.empty()) return 0;
  RandomSet places;
  for (size_t place = 0; place < std::min(among, reward_amounts.size()); ++place)
    places.add(static_cast<int>(place), static_cast<float>(reward_amounts_chances[place]));
  return reward_amounts[places.roll()];
}

Gift LetterBankTierRewardInfo::RollRewards() const {
  Gift gift;
  const auto add = [&gift](GiftRewardType type, int amount) {
    if (amount < 1) return;
    const Gift made = LXQGiftRewardManager::Instance().MakeRewards(type, amount);
    gift.insert(gift.end(), made.begin(), made.end());
  };
  // Coins are rolled before the check for pets, so a game without them can still give coins.
  add(GiftRewardType::COINS, coin_chances.Roll(3));
  if (!GiftHooks::Get().pets()) return gift;
  add(GiftRewardType::COLLECTABLE_CARD, card_chances.Roll(2));
  add(GiftRewardType::PET_FOOD, food_chances.Roll(2));
  return gift;
}
