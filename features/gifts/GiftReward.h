#pragma once
// What lies in a gift box. The tables it is drawn from are in app/econ/GiftRewardData.h.

#include "app/econ/GiftRewards.h"

#include <string>
#include <string_view>
#include <vector>

struct WonPrize;

// A picture of a collection, in games that have such.
struct GiftCollection {
  int imageSet = 0;
  int itemIndex = 0;
  bool isCompleted = false;
};

struct GiftReward {
  GiftRewardType Type = GiftRewardType::COINS;
  Decimal Amount;
  std::string SubType_PetCard;  // whose cards, by name; a game with other cards names its own
  GiftCollection collectionItem;
};

using Gift = std::vector<GiftReward>;

// As Rewards calls it; empty for what is more than an amount.
std::string_view RewardName(GiftRewardType type);
// For a gift that is won and not opened yet. Cards are then of pets at random.
void AddGift(WonPrize& prize, const Gift& gift);

// As the settings keep it, without pictures.
Json EncodeGift(const Gift& gift);
Gift DecodeGift(const Json& stored);

// What lies in the closed box of that source, until nothing is kept in its place.
Gift DrawnGift(GiftRewardSource source);
void KeepDrawn(GiftRewardSource source, const Gift& gift);
