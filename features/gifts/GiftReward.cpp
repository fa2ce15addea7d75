#include "features/gifts/GiftReward.h"

#include "app/due/Winnings.h"

// As Rewards calls it; empty for what is more than an amount.
static std::string_view RewardName(GiftRewardType type) {
  switch (type) {
    case GiftRewardType::COINS:
    case GiftRewardType::PET_COINS:
      return "credits";
    case GiftRewardType::PET_FOOD:
      return "pets_food";
    case GiftRewardType::COLLECTABLE_CARD:
      return "pet_cards";
    case GiftRewardType::DICE_ROLL:
      return "dice_rolls";
    case GiftRewardType::GOLDEN_CURRENCY:
      return "golden_currency";
    default:
      return {};
  }
}

void AddGift(WonPrize& prize, const Gift& gift) {
  for (const GiftReward& reward : gift)
    if (const std::string_view name = RewardName(reward.Type); !name.empty())
      prize.Add(name, reward.Amount);
}
