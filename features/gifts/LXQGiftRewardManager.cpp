/*
 * Draws a gift for a source from the economy's tables, keeps it until it is collected, and pays it
 * out. GetRewards makes a gift from separate rolls for each type, and NextRewards looks for a kept
 * gift first, so asking twice does not draw twice. CollectRewards pays the cards, then the
 * currencies, and after that forgets the kept gift. Drawing, reading back and paying each ask what
 * the game can give at that moment, since the answer may have changed in between.
 */
#include "features/gifts/LXQGiftRewardManager.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/econ/GiftRewardData.h"
#include "app/player/Player.h"
#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "features/gifts/GiftHooks.h"
#include "net/tracking/Events.h"

#include <algorithm>

using enum GiftRewardType;
using enum GiftRewardSource;

// A source that is not in the table reads as an empty list, and callers test for that. The list is
// a copy, so GetRewards can strike rows from it without touching the economy's table.
template <class Row>
static std::vector<Row> RowsOf(const GiftTable<Row>& table, GiftRewardSource source) {
  const auto found = table.find(source);
  return found == table.end() ? std::vector<Row>() : found->second;
}

// Pet food, pet coins and cards need pets in this game, and a dice roll needs a running board
// event; other types pass.
static bool CanBeGiven(GiftRewardType type) {
  const GiftHooks& hooks = GiftHooks::Get();
  if (type == PET_FOOD || type == PET_COINS || type == COLLECTABLE_CARD) return hooks.pets();
  return type != DICE_ROLL || hooks.boardEventRuns();
}

// Cards of one pet lie together.
static void AddCard(Gift& gift) {
  // The pet is drawn anew for each card: draws of A, B and A leave two entries, A with 2 cards and
  // B with 1.
  const std::string pet = GiftHooks::Get().pets()->GetRandomPet();
  const auto same = std::ranges::find(gift, pet, &GiftReward::SubType_PetCard);
  if (same == gift.end()) return gift.push_back({COLLECTABLE_CARD, 1, pet});
  same->Amount += 1;
}

// To the others, if there are any.
static void AddCoins(Gift& gift, const Decimal& amount) {
  const auto same = std::ranges::find(gift, COINS, &GiftReward::Type);
  if (same == gift.end()) return gift.push_back({COINS, amount});
  same->Amount += amount;
}

// ---- drawing ----

Gift LXQGiftRewardManager::GetRewards(GiftRewardSource source) const {
  const Gift firstCoins = {{COINS, App::getGameEcon()->dbFtuxCr}};
  if (source == DailyBonusFTUX) return firstCoins;

  std::vector<GiftRewardTypeChance> rows = GetRewardTypeChances(source);
  // Rows are struck out before the rolls, so the fallback below also covers a source whose rows
  // are all of types that cannot be given now.
  std::erase_if(rows, [](const GiftRewardTypeChance& row) { return !CanBeGiven(row.RewardType); });
  if (rows.empty()) {
    Log::Error("Gift Reward Type Chances doesn't contain ", source, ". Returning ftux coins.");
    return firstCoins;
  }

  Gift gift;
  for (const auto& [type, chance] : rows) {
    // Each row rolls by itself, so a gift may hold several types or none. With rolls from 0 to 99,
    // a chance of 30 wins on 0 to 29.
    if (Random().Below(100) >= chance) continue;
    if (type == COLLECTABLE_CARD) {
      // Cards that are not wanted turn into coins. These join a coin entry that is already there,
      // but a coin row rolled later adds a second entry; CollectRewards sums the two.
      GiftHooks::Get().pets()->WantCards() ? AddCard(gift) : AddCoins(gift, GetCoinReward(source));
    } else if (const Decimal amount = DrawAmount(type, source); amount != 0) {
      gift.push_back({type, amount});
    }
  }
  if (!gift.empty()) return gift;
  // The gift in place of a zoo tile has no coins of its own: these are what it usually holds.
  if (source != DailyChallenge)
    Log::Error("Zero rewards supported for ", source, ". Returning ftux coins.");
  return firstCoins;
}

// What can still be given of a kept gift is returned, and the record is left alone. A new gift is
// drawn when nothing remains, and it is kept before it is returned, so that the next call finds
// the same one.
Gift LXQGiftRewardManager::NextRewards(GiftRewardSource source) const {
  Gift gift = DrawnGift(source);
  std::erase_if(gift, [](const GiftReward& reward) { return !CanBeGiven(reward.Type); });
  if (gift.empty()) KeepDrawn(source, gift = GetRewards(source));
  return gift;
}

void LXQGiftRewardManager::AddNextRewards(WonPrize& prize, GiftRewardSource source) const {
  AddGift(prize, NextRewards(source));
  prize.drawnAs = ToText(source);
  prize.source = GetRewardSourceTracking(source);
}

Gift LXQGiftRewardManager::MakeRewards(GiftRewardType type, int amount) const {
  Gift gift;
  if (type != COLLECTABLE_CARD) {
    // The range test relies on the order of the enum: a new type has to stand between COINS and
    // COLLECTION to be made here.
    if (type >= COINS && type < COLLECTION && CanBeGiven(type)) gift.push_back({type, amount});
  } else if (CanBeGiven(type)) {
    for (int i = 0; i < amount; ++i) AddCard(gift);
  } else if (amount > 0) {
    Log::Error("Attempting to reward Pets collectible card but game does not support Pets!");
  }
  return gift;
}

// A type without a case yields 0, and GetRewards leaves such a type out of the gift.
Decimal LXQGiftRewardManager::DrawAmount(GiftRewardType type, GiftRewardSource source) const {
  switch (type) {
    case COINS:
      return GetCoinReward(source);
    case PET_FOOD:
      return GetPetFoodReward(source);
    case PET_COINS:
      return GetPetCoinReward();
    case DICE_ROLL:
      return GetDiceRollReward(source);
    case GOLDEN_CURRENCY:
      return GetGoldenCurrencyReward(source);
    default:
      return 0;
  }
}

std::vector<GiftRewardTypeChance> LXQGiftRewardManager::GetRewardTypeChances(
    GiftRewardSource source) const {
  return RowsOf(App::getGameEcon()->GiftRewardTypeChances(), source);
}

Decimal LXQGiftRewardManager::GetCoinReward(GiftRewardSource source) const {
  // An answer from the hook replaces both tables and the chapter multiplier.
  if (GiftHooks::Get().coins.answered()) return GiftHooks::Get().coins();
  GameEcon& econ = *App::getGameEcon();
  const GiftRewardData::Tiers tiers = RowsOf(econ.GiftRewardCoinRewardTiers(), source);
  if (tiers.empty())
    return GetRewardByAmountChance(RowsOf(econ.GiftRewardCoinAmountChances(), source));
  // The multiplier applies to tiers, not to the table of amounts above. Truncate drops the
  // fraction: 1.5 times 25 gives 37.
  const Decimal factor(source == ChapterReward ? econ.ChapterClearedRewardMulitplier : 1.f);
  return (factor * GiftRewardData::DrawFromTiers(tiers, App::Player()->credits())).Truncate();
}

int LXQGiftRewardManager::GetPetFoodReward(GiftRewardSource source) const {
  return GetRewardByAmountChance(RowsOf(App::getGameEcon()->GiftRewardFoodAmountChances(), source));
}

int LXQGiftRewardManager::GetPetCoinReward() const {
  const GiftHooks::Pets* const pets = GiftHooks::Get().pets();
  return pets ? static_cast<int>(pets->BonusCoins()) : 0;
}

int LXQGiftRewardManager::GetDiceRollReward(GiftRewardSource source) const {
  return GetRewardByAmountChance(
      RowsOf(App::getGameEcon()->GiftRewardDiceRollAmountChances(), source));
}

// The table gives a number of units: 3 drawn with a unit of 5 makes 15. Without an answer for the
// unit it counts as 1.
int LXQGiftRewardManager::GetGoldenCurrencyReward(GiftRewardSource source) const {
  const GiftHooks& hooks = GiftHooks::Get();
  return GetRewardByAmountChance(
             RowsOf(App::getGameEcon()->GiftRewardGoldenCurrencyAmountChances(), source)) *
         (hooks.goldenUnit.answered() ? hooks.goldenUnit() : 1);
}

// One draw over the whole table, unlike the separate rolls in GetRewards. An empty table returns 0
// before anything is rolled.
int LXQGiftRewardManager::GetRewardByAmountChance(
    const std::vector<GiftRewardAmountChance>& chances) const {
  if (chances.empty()) return 0;
  RandomSet amounts;
  for (const auto& [amount, chance] : chances) amounts.add(amount, chance);
  return amounts.roll();
}

// ---- giving ----

static Decimal Sum(const Gift& gift, GiftRewardType type) {
  Decimal sum;
  for (const GiftReward& reward : gift)
    if (reward.Type == type) sum += reward.Amount;
  return sum;
}

static void CollectCards(const Gift& gift, std::string_view source) {
  const GiftHooks::Pets* const pets = GiftHooks::Get().pets();
  int piles = 0;
  for (const GiftReward& reward : gift) {
    if (!pets || reward.Type != COLLECTABLE_CARD) continue;
    pets->RewardPetCards(reward.Amount.ToInt(), reward.SubType_PetCard);
    ++piles;
  }
  // Tracked once for a gift, with the number of entries and not of cards: 2 cards of one pet and 3
  // of another count as 2.
  if (piles > 0) App::Player()->TrackNonCoinReward(source, {}, "Cards", ToText(piles));
}

void LXQGiftRewardManager::CollectRewards(const Gift& rewards, GiftRewardSource source) const {
  const std::string name = GetRewardSourceTracking(source);
  CollectCards(rewards, name);
  // Entries of one type are paid as one sum, so 40 and 10 coins arrive as a single 50. Pet coins
  // get a source name of their own.
  for (const GiftRewardType type : {COINS, PET_FOOD, PET_COINS, DICE_ROLL, GOLDEN_CURRENCY})
    if (const Decimal sum = Sum(rewards, type); sum > 0 && CanBeGiven(type))
      Rewards::Give(RewardName(type), sum, {type == PET_COINS ? name + " Pet Coins" : name});
  // Forgotten after the payment and before the listeners run, so one that asks for the next gift
  // gets a new draw.
  KeepDrawn(source, {});
  GiftHooks::Get().collected.Run(source);
}

// ---- names ----

std::string LXQGiftRewardManager::GetRewardSourceTracking(GiftRewardSource source) const {
  // The five board values must stay consecutive in the enum: the third one gives 3 - 1 + 1, hence
  // "Board 3".
  if (source >= SnakesAndLaddersBoardReward_1 && source <= SnakesAndLaddersBoardReward_5)
    return Concat("Snakes and Ladders Board ",
                  static_cast<int>(source) - static_cast<int>(SnakesAndLaddersBoardReward_1) + 1);
  switch (source) {
    case DailyBonusRegular:
      return "Daily Bonus Reward";
    case DailyBonusPickAnother:
      return std::string(Events::AD_SEEN_REW_VID_PA_DB);
    case DailyBonusFTUX:
      return "Daily Bonus Reward FTUX";
    case ChapterReward:
      return "Chapter Complete";
    case DailyChallenge_WeeklyReward:
      return "Daily Challenge Weekly Reward";
    case DailyChallenge_MonthlyReward:
      return "Daily Challenge Monthly Reward";
    case Tournaments:
      return "Tournament Reward";
    default:
      return BehaviorHooks::Get().playingCategoryPack() ? "Category Chapter Complete"
                                                        : "unknown source gift reward";
  }
}

std::string LXQGiftRewardManager::PrintRewards(const Gift& rewards) const {
  std::string lines;
  for (const GiftReward& reward : rewards)
    if (reward.Type == COLLECTABLE_CARD)
      lines += Concat(reward.SubType_PetCard, ": ", reward.Amount, "\n");
  return lines;
}
