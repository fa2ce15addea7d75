#include "events/dice/DiceEcon.h"

#include "app/AppConfigs.h"
#include "app/econ/EconConfig.h"

namespace SnakesAndLaddersEvent {

using enum GiftRewardType;

// Spaces, reward spaces, and ladders and snakes by their first space.
const std::vector<BoardDefinition> Econ::BoardDefinitions = {
    {96,
     {3, 8, 16, 23, 25, 31, 40, 46, 49, 56, 62, 69, 78, 81, 84, 87, 92},
     {{1, 26},
      {9, 17},
      {10, 4},
      {20, 30},
      {28, 14},
      {38, 59},
      {39, 33},
      {41, 48},
      {50, 45},
      {52, 68},
      {66, 57},
      {72, 82},
      {77, 88},
      {79, 76},
      {86, 63}}},
    {108,
     {3, 11, 16, 21, 24, 26, 34, 36, 42, 48, 51, 58, 62, 70, 76, 77, 83, 87, 90, 91, 98, 100, 106},
     {{2, 36},
      {7, 18},
      {15, 29},
      {17, 9},
      {27, 14},
      {33, 20},
      {40, 48},
      {50, 58},
      {52, 38},
      {57, 75},
      {61, 71},
      {65, 88},
      {66, 41},
      {73, 62},
      {86, 96},
      {94, 104},
      {103, 92},
      {107, 98}}},
    {120,
     {4,  7,  11, 15, 22, 30, 33, 36, 39, 44, 45,  47,  51,  59,
      60, 63, 67, 69, 75, 81, 87, 91, 95, 97, 100, 106, 113, 119},
     {{3, 49},   {9, 22},   {12, 2},    {20, 42},   {24, 45},  {28, 18},  {40, 59}, {41, 33},
      {52, 47},  {64, 58},  {65, 107},  {71, 80},   {77, 69},  {79, 67},  {84, 96}, {86, 73},
      {93, 104}, {102, 72}, {103, 114}, {108, 118}, {111, 95}, {117, 105}}},
    {132,
     {4,  12, 17, 19, 21, 23, 27, 33, 35,  37,  44,  45,  49,  51,  54,  56, 62,
      63, 65, 72, 75, 81, 93, 94, 95, 104, 105, 110, 118, 120, 123, 125, 130},
     {{2, 66},   {8, 27},  {9, 5},    {13, 34},  {14, 12},   {29, 75},   {30, 20},   {39, 25},
      {42, 54},  {47, 60}, {58, 73},  {59, 37},  {68, 51},   {77, 89},   {79, 67},   {83, 96},
      {87, 108}, {88, 62}, {99, 131}, {100, 92}, {114, 104}, {117, 128}, {121, 105}, {129, 109}}},
    {144,
     {2,  10, 12, 16, 17, 24, 30, 33,  35,  38,  48,  53,  59,  65,  68,  70,  72, 74,
      76, 81, 82, 89, 91, 94, 96, 107, 110, 112, 115, 119, 128, 132, 134, 135, 140},
     {{3, 59},    {5, 18},    {14, 1},    {20, 16},   {26, 44},   {39, 19},  {42, 80}, {46, 32},
      {51, 64},   {60, 25},   {62, 102},  {63, 52},   {84, 69},   {86, 109}, {87, 61}, {99, 96},
      {100, 104}, {106, 115}, {114, 103}, {118, 144}, {124, 137}, {142, 119}}},
};

const Econ::TypeChances Econ::BoardSpaceRewardTypeChancesData = {
    {COINS, 45}, {DICE_ROLL, 15}, {GOLDEN_CURRENCY, 40}};
const Econ::AmountChances Econ::RewardSpaceCoinAmountChances = {{1, 15}, {3, 20}, {5, 10}};
const Econ::AmountChances Econ::RewardSpaceDiceRollAmountChances = {{1, 10}, {2, 5}};
const Econ::AmountChances Econ::RewardSpaceGoldenCurrencyAmountChances = {{50, 15}, {100, 25}};

static constexpr GiftRewardTypeChance kCoins{COINS, 100}, kDice{DICE_ROLL, 100},
    kCard{COLLECTABLE_CARD, 100}, kFood{PET_FOOD, 100};
const std::vector<Econ::TypeChances> Econ::BoardGiftRewardTypeChances = {
    {kCoins, kDice, kCard},
    {kCoins, kDice, kCard, kCard},
    {kCoins, kDice, kDice, kCard, kCard},
    {kCoins, kDice, kCard, kCard, kCard},
    {kCoins, kFood, kCard, kCard, kCard, kCard},
};
const std::vector<GiftRewardTier> Econ::BoardGiftCoinRewardTiers = {
    {0, {100, 110, 120}}, {30, {70, 80, 90}},  {60, {40, 45, 50}},   {120, {30, 35, 40}},
    {350, {20, 25, 30}},  {500, {15, 20, 25}}, {1000, {10, 15, 10}},
};
const Econ::AmountChances Econ::BoardGiftRewardFoodAmountChances = {{1, 60}, {2, 40}};
const Econ::AmountChances Econ::BoardGiftRewardDiceRollAmountChances = {
    {1, 5}, {2, 12.5f}, {3, 20}, {4, 25}, {5, 20}, {6, 12.5f}, {7, 5}};
const Econ::AmountChances Econ::DailyBonusDiceRollAmountChances = {
    {1, 25}, {2, 30}, {3, 20}, {4, 15}, {5, 10}};

GiftRewardSource Econ::GiftOfBoard(int index) {
  return static_cast<GiftRewardSource>(
      static_cast<int>(GiftRewardSource::SnakesAndLaddersBoardReward_1) + index);
}

static const Step gifts(kAllGames, AppConfigs::Defaults(), 1, [](AppConfigs& configs) {
  EconConfig& config = *configs.econConfig;
  for (int board = 0; board < std::ssize(Econ::BoardDefinitions); ++board) {
    const GiftRewardSource source = Econ::GiftOfBoard(board);
    config.GiftRewardTypeChances[source] = Econ::BoardGiftRewardTypeChances[board];
    config.GiftRewardCoinRewardTiers[source] = Econ::BoardGiftCoinRewardTiers;
    config.GiftRewardFoodAmountChances[source] = Econ::BoardGiftRewardFoodAmountChances;
    config.GiftRewardDiceRollAmountChances[source] = Econ::BoardGiftRewardDiceRollAmountChances;
  }
  using enum GiftRewardSource;
  for (const GiftRewardSource source : {DailyBonusRegular, DailyBonusPickAnother, DailyBonusFTUX})
    config.GiftRewardDiceRollAmountChances[source] = Econ::DailyBonusDiceRollAmountChances;
});

BoardDefinition::BoardDefinition(int spaces, const std::vector<int>& rewardSpaces,
                                 const std::vector<NumberSpaceConnectionDefinition>& connections)
    : MaxSpaceCount(spaces) {
  for (int number = 1; number <= spaces; ++number) BoardSpaces.push_back({number});
  for (const int number : rewardSpaces) BoardSpaces.at(number - 1).IsRewardSpace = true;
  for (const auto& [from, to] : connections) BoardSpaces.at(from - 1).NumberConnected = to;
}

}  // namespace SnakesAndLaddersEvent
