/*
 * Fills the gift tables with defaults, ties knob paths to fields and answers the questions that
 * need more than one field, such as a letter's cost or a level's chest. The constructor sets up
 * the tables that the base class shares, and ReadFromKnobs corrects two of them after each
 * reading. The chest type also depends on the player's level, and the multipliers on the player's
 * bucket.
 */
#include "games/phrases/level/SWQEcon.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/RandomSet.h"

using enum GiftRewardSource;
using Tiers = std::vector<GiftRewardTier>;

const std::vector<GiftRewardTypeChance> SWQEcon::ChapterRewardTypeChances = {{GiftRewardType::COINS,
                                                                              100}},
                                        SWQEcon::DailyBonusRewardTypeChances = {
                                            {GiftRewardType::COINS, 100}};
const Tiers SWQEcon::DailyBonusCoinRewardTiers = {{0, {500, 600, 700}},
                                                  {500, {400, 500, 600}},
                                                  {1000, {300, 400, 500}},
                                                  {1500, {200, 300, 400}},
                                                  {2000, {100, 200, 300}}};
const Tiers SWQEcon::DailyBonusFTUXCoinRewardTiers = {{0, {700}}};
const Tiers SWQEcon::DailyBonusPickAnotherCoinRewardTiers = {{0, {10, 15, 20}}};
// A copy of the tiers above, so it must stay below them: within a file such objects are
// initialized in the order of their definitions.
const Tiers SWQEcon::ChapterRewardCoinRewardTiers = DailyBonusCoinRewardTiers;

SWQEcon::SWQEcon() {
  // The same 700 as in DailyBonusFTUXCoinRewardTiers. ReadFromKnobs builds that tier anew from
  // this field, so if the two defaults differ, the gift changes with the first reading.
  dbFtuxCr = 700;
  leaguesUnlockLevel = -1;
  for (const GiftRewardSource source : {DailyBonusRegular, DailyBonusFTUX, DailyBonusPickAnother})
    GiftRewardTypeChances()[source] = DailyBonusRewardTypeChances;
  GiftRewardTypeChances()[ChapterReward] = ChapterRewardTypeChances;

  auto& tiers = GiftRewardCoinRewardTiers();
  tiers[DailyBonusRegular] = DailyBonusCoinRewardTiers;
  tiers[DailyBonusFTUX] = DailyBonusFTUXCoinRewardTiers;
  tiers[DailyBonusPickAnother] = DailyBonusPickAnotherCoinRewardTiers;
  tiers[ChapterReward] = ChapterRewardCoinRewardTiers;
}

SWQEcon& SWQEcon::Get() {
  // App must already hold the numbers of this game when this is called.
  return *App::GetGameSepeciticEcon<SWQEcon>();
}

int SWQEcon::CostOf(char32_t letter) const {
  // The vowels are upper case, as the phrases are. A lower-case "a" would not be found and would
  // cost as much as a consonant.
  return vowels.find(letter) != vowels.npos ? vowelCost : consonantCost;
}

SWQChestType SWQEcon::GetChestType() const {
  // Levels 1 to 3 become the chest values 0 to 2, so this relies on the numbering of ChestType.
  if (const int level = MetaGame().PlayerLevel(); level >= 1 && level <= 3)
    return static_cast<SWQChestType>(level - 1);
  RandomSet chests;
  // From level 4 on, each call rolls anew, so a caller that needs the same chest again must keep
  // the result. With weights of 60, 30 and 10, one roll in ten gives a golden chest.
  for (const auto& [chest, weight] : ChestWeights())
    chests.add(static_cast<int>(chest), static_cast<float>(weight));
  return static_cast<SWQChestType>(chests.roll());
}

std::vector<int> SWQEcon::GetChestRewardMultiplier(SWQChestType type) const {
  const bool bucketA = EqualsIgnoreCase(App::Player()->playerBucket, "a");
  // A chest type that is missing from the chosen table throws, so both tables need an entry for
  // each type.
  return (bucketA ? chestRewardBucketA : chestRewardMultis).at(type);
}

KnobTable SWQEcon::Knobs() {
  constexpr int kMost = 100'000;  // far beyond all tuning, and far from where sums overflow
  // Without a level from which they come, the daily phrases have no knobs.
  const bool daily = GetGameplayKnobs()["da_ph"].Has("ul");
  const auto ofDaily = [daily](std::string_view path) { return daily ? path : ""; };
  // Amounts are held between 0 and kMost. The levels have no range: leaguesUnlockLevel starts at
  // -1, which a least value of 0 would shut out.
  return Joined(GameEcon::Knobs(),
                {{"swq_gp.itb", defaultTokens, 0, kMost},
                 {"swq_gp.lef", levelEntryFee, 0, kMost},
                 {"swq_gp.v_c", vowelCost, 0, kMost},
                 {"swq_gp.c_c", consonantCost, 0, kMost},
                 {"swq_gp.b_lcr", baseLevelCompletionReward, 0, kMost},
                 {"swq_p_ups.hint.c", powerupHintCost, 0, kMost},
                 {"swq_p_ups.hint.ul", powerupHintUnlockLevel},
                 {"swq_p_ups.hint.ftux", powerupHintFtuxLevel},
                 {"swq_p_ups.r_lett.c", powerupRemoveCost, 0, kMost},
                 {"swq_p_ups.r_lett.ul", powerupRemoveUnlockLevel},
                 {"swq_p_ups.r_lett.ftux", powerupRemoveFtuxLevel},
                 {"va_rew_gems", rewardedVideoGemReward, 0, kMost},
                 {"swq_lul", leaguesUnlockLevel},
                 {ofDaily("da_ph.ul"), qotdUnlockLevel},
                 {ofDaily("da_ph.ph1.rew_c"), QotdNormalReward.rewardAmount, 0, kMost},
                 {ofDaily("da_ph.ph1.tok"), QotdNormalReward.tokensAmount, 0, kMost},
                 {ofDaily("da_ph.ph2.rew_g"), QotdBonusReward.rewardAmount, 0, kMost},
                 {ofDaily("da_ph.ph2.tok"), QotdBonusReward.tokensAmount, 0, kMost}});
}

// The base lays the daily bonus's tiers over its other two gifts as well.
void SWQEcon::ReadFromKnobs() {
  // This has to run first, or it would undo the two assignments below.
  GameEcon::ReadFromKnobs();
  auto& tiers = GiftRewardCoinRewardTiers();
  // Rewards from the knobs become a single tier that starts at 0; without them the default of 10,
  // 15 or 20 coins returns.
  tiers[DailyBonusPickAnother] = dailyBonusVideoRewards.empty()
                                     ? DailyBonusPickAnotherCoinRewardTiers
                                     : Tiers{{0, dailyBonusVideoRewards}};
  tiers[DailyBonusFTUX] = {{0, {dbFtuxCr}}};
}
