/*
 * Translates gifts into named prizes and into the JSON in which a drawn but unopened gift is kept.
 * KeepDrawn and DrawnGift are a pair, using the source's text as key.
 */
#include "features/gifts/GiftReward.h"

#include "app/due/Winnings.h"

std::string_view RewardName(GiftRewardType type) {
  switch (type) {
    case GiftRewardType::COINS:
    // Both kinds of coins add to the same prize name.
    case GiftRewardType::PET_COINS:
      return "credits";
    case GiftRewardType::PET_FOOD:
      return "pets_food";
    case GiftRewardType::COLLECTABLE_CARD:
      return "pet_cards";
    case GiftRewardType::DICE_ROLL:
      return "dice_rolls";
    case GiftRewardType::GOLDEN_CURRENCY:
      return "golden_won";
    default:
      return {};
  }
}

void AddGift(WonPrize& prize, const Gift& gift) {
  for (const GiftReward& reward : gift)
    if (const std::string_view name = RewardName(reward.Type); !name.empty())
      prize.Add(name, reward.Amount);
}

Json EncodeGift(const Gift& gift) {
  Json rewards = Json::EmptyArray();
  // DecodeGift reads these by position: type, amount, card. The type is stored as its number, so
  // renumbering the enum would change the meaning of gifts already kept. The collection is left
  // out and comes back with its defaults.
  for (const auto& [type, amount, card, collection] : gift)
    rewards.Add(Json().Add(static_cast<int>(type)).Add(ToText(amount)).Add(card));
  return rewards;
}

Gift DecodeGift(const Json& stored) {
  Gift gift;
  for (const Json& reward : stored)
    gift.push_back({static_cast<GiftRewardType>(reward[size_t{0}].Int()),
                    reward[size_t{1}].Decimal(), reward[size_t{2}].Text()});
  return gift;
}

Gift DrawnGift(GiftRewardSource source) {
  return DecodeGift(Winnings::Drawn(ToText(source)));
}

void KeepDrawn(GiftRewardSource source, const Gift& gift) {
  // An empty gift is kept as null rather than as an empty array.
  Winnings::KeepDrawn(ToText(source), gift.empty() ? Json() : EncodeGift(gift));
}
