#include "games/restaurant/model/LDQGameEcon.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/player/Player.h"
#include "economy/ads/AdsManager.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

#include <algorithm>
#include <cmath>

namespace Larderlux {

LDQEconConfig::LDQEconConfig(const EconConfig& shared) : EconConfig(shared) {
  using enum GiftRewardSource;
  AdvancedPlayerEnabled = false;
  CreditPackMultiplier = 1;
  GiftRewardTypeChances.clear();
  for (const GiftRewardSource source : {DailyBonusRegular, DailyBonusFTUX, DailyBonusPickAnother})
    for (const GiftRewardTypeChance& chance : LDQGameEcon::DailyBonusRewardTypeChances)
      GiftRewardTypeChances[source].push_back(chance);
}

const std::vector<LDQLevelDef>& LDQEconConfig::levelDefs() const {
  if (!levelDefs_.empty()) return levelDefs_;
  const std::string text = Resources::Text("games/restaurant/LevelDefs").value_or("");
  for (const Json& level : Json::Parse(text).value_or(Json()))
    levelDefs_.push_back(LDQLevelDef::FromJson(level));
  return levelDefs_;
}

LDQGameEcon* LDQGameEcon::Instance() {
  GameEcon* const econ = App::getGameEcon();
  return econ ? &dynamic_cast<LDQGameEcon&>(*econ) : nullptr;
}

const std::vector<LDQLevelDef>& LDQGameEcon::LevelDefs() {
  return dynamic_cast<const LDQEconConfig&>(*App::Configuration()->econConfig).levelDefs();
}

int LDQGameEcon::SpinsPerInterstitial() const {
  return AdsManager::Instance()->InterstitialSeconds();
}

int LDQGameEcon::MaxShieldCount() const {
  const int level = App::Player()->level();
  return level >= unlockLevel5thShield ? 5 : level >= unlockLevel4thShield ? 4 : 3;
}

// ---- raids ----

RandomSet& LDQGameEcon::RaidRankRoller() {
  if (!raidRankRoller) raidRankRoller = GetPlayerRaidRankRoller(0, 1);
  return *raidRankRoller;
}

RandomSet LDQGameEcon::GetPlayerRaidRankRoller(int64_t baseValue,
                                               const Decimal& playerCredits) const {
  RandomSet roller;
  roller.replacement = true;
  for (int rank = 0; rank < std::ssize(raidRankWeights); ++rank) {
    if (Decimal(double{raidRankMultipliers[rank]}) * baseValue >= playerCredits) break;
    roller.add(rank, static_cast<float>(raidRankWeights[rank]));
  }
  return roller;
}

// ---- the raid server's values ----

// What is no number changes nothing.
template <class T>
static void Read(const Json& from, std::string_view key, T& field, int least, int most) {
  T value{};
  if (FromText(from[key].Text(), value) && std::isfinite(static_cast<double>(value)))
    field = std::clamp<T>(value, static_cast<T>(least), static_cast<T>(most));
}

void LDQGameEcon::ReadServerValues(const Json& econ) {
  constexpr int kMany = 1'000'000;
  const auto broken = [](const Json& group) { return !group.IsNull() && !group.IsObject(); };
  Read(econ, "R_Spin_Amt", defaultRechargeableSpinAmount, 0, kMany);
  Read(econ, "L_O_S", lowOnSpins, 0, kMany);

  const Json& unlock = econ["Ul"];
  if (broken(unlock)) return;
  Read(unlock, "Spin_Bb", spinBuyButtonUnlockLevel, 0, kMany);
  Read(unlock, "Bet_Mult", betMultiplierUnlockLevel, 0, kMany);
  Read(unlock, "4th_Shield", unlockLevel4thShield, 0, kMany);
  Read(unlock, "5th_Shield", unlockLevel5thShield, 0, kMany);

  Read(econ, "Dly_Bn_T", dailyBonusHours, 1, kMany);
  Read(econ, "Dly_Bn_Min", dailyBonusMinRewardPercentage, 0, kMany);
  Read(econ, "Dly_Bn_Max", dailyBonusMaxRewardPercentage, 0, kMany);

  const Json& schedule = econ["As_N_Rs"]["sch"];
  if (broken(schedule)) return;
  Read(schedule, "omin_oi", onlineMinOffensiveInterval, 1, kMany);
  Read(schedule, "omax_oi", onlineMaxOffensiveInterval, 1, kMany);
  Read(schedule, "max_rr", maxRaidsReceived, 0, kMany);
  Read(schedule, "max_uar", maxUnblockAttacksReceived, 0, kMany);
  Read(schedule, "oapd", offensiveActionsPerDay, 1, 24 * 60);
  Read(schedule, "dooa_ps", daysOfOffensiveActionsPostSession, 0, 365);

  const Json& attack = econ["As_N_Rs"]["atk"];
  Read(attack, "lsr", attackLowSuccessRate, 0, 100);
  Read(attack, "hsr", attackHighSuccessRate, 0, 100);
}

void LDQGameEcon::ParseServerJsonKnobs(const Json& jsonDict) {
  ReadServerValues(jsonDict);
  onlineMaxOffensiveInterval = std::max(onlineMaxOffensiveInterval, onlineMinOffensiveInterval + 1);
  dailyBonusMaxRewardPercentage =
      std::max(dailyBonusMaxRewardPercentage, dailyBonusMinRewardPercentage);
}

// ---- coming back ----

static Decimal WholeMillionsOf(int level, int percent) {
  constexpr int kMillion = 1'000'000;
  const auto& defs = LDQGameEcon::LevelDefs();
  const Decimal total = defs.at(std::clamp<int>(level, 1, std::ssize(defs)) - 1).TotalBuildCost();
  const Decimal amount = total * percent / 100, millions = amount / kMillion;
  const Decimal coins = millions.Round() * kMillion;
  Log::Info(Format("Total Build cost level {0} = {1}", level, total));
  Log::Info(Format("{0} percent of total = {1} ", Decimal(percent) / 100, amount.Round(2)));
  Log::Info(
      Format("which in millions is {0} which rounds to {1}", millions.Round(2), millions.Round()));
  Log::Info(Format("for a final reward of {0}", coins));
  return coins;
}

std::optional<ReturnGameGiftReward> LDQGameEcon::GetReturnReward(int level, float leftHours) const {
  // Coins for up to two days, twice as many for up to a week, then a share of the restaurant.
  static constexpr struct {
    int upToLevel, coins, percent;
  } returnGameRewardConfig[] = {
      {4, 1'500'000, 80},  {10, 2'000'000, 60}, {30, 3'000'000, 47},  {50, 3'500'000, 35},
      {70, 4'000'000, 27}, {90, 4'500'000, 20}, {110, 5'000'000, 16}, {130, 5'500'000, 12},
      {150, 6'000'000, 9}, {170, 6'500'000, 7}, {190, 7'000'000, 5},  {10'000'000, 7'500'000, 4}};
  for (const auto& [upToLevel, coins, percent] : returnGameRewardConfig) {
    if (level > upToLevel) continue;
    if (leftHours < 24) return ReturnGameGiftReward{1, coins, 0};
    if (leftHours < 48) return ReturnGameGiftReward{2, coins, 20};
    if (leftHours < 168) return ReturnGameGiftReward{3, coins * 2, 30};
    return ReturnGameGiftReward{4, WholeMillionsOf(level, percent), 100};
  }
  return {};
}

// ---- the first ninety spins ----

static std::vector<LDQFTUXLevel> WriteScript() {
  using enum LDQPayout;
  // clang-format off
  constexpr LDQPayout kPayouts[] = {
      Bag2,   Bag3,   Coin3,  Attack, Coin1,  Shield, Coin2, Spins, Bag3,  Coin1,
      Attack, Coin3,  Bag1,   Raid,   Bag3,   Coin1,  Coin2, Bag1,  Coin2, Attack,
      Coin3,  Bag1,   Bag2,   Spins,  Raid,   Bag1,   Bag3,  Coin2, Bag2,  Coin2,
      Shield, Bag2,   Bag3,   Raid,   Coin1,  None,   Bag3,  Coin3, Coin2, Bag1,
      Attack, Shield, Bag1,   Coin2,  Attack, Bag3,   Coin3, Raid,  Coin3, Bag2,
      Bag3,   Coin1,  Bag2,   None,   Bag2,   Coin2,  Bag3,  Raid,  Coin3, Coin3,
      Coin1,  Bag3,   Shield, Bag2,   Bag1,   Coin3,  Bag2,  Coin2, Coin3, Bag3,
      None,   Bag3,   Attack, None,   Bag2,   Spins,  Bag3,  Bag2,  Coin3, Bag1,
      Shield, Coin1,  Bag1,   Raid,   Coin3,  Coin1,  Coin2, Bag2,  Coin3, Bag3};
  // clang-format on
  const LDQFTUXLevel encounters[] = {
      {4, Attack, true, 0, "", 3, 19},           {11, Attack, false, 0, "", 4, 18},
      {14, Raid, false, 90'000, "5/6", 5, 22},   {20, Attack, true, 0, "", 10, 22},
      {25, Raid, false, 180'000, "1/3", 6, 24},  {34, Raid, false, 30'000, "5/6", 7, 23},
      {41, Attack, false, 0, "", 8, 21},         {45, Attack, false, 0, "", 9, 22},
      {48, Raid, false, 240'000, "6/6", 10, 24}, {58, Raid, false, 270'000, "6/6", 8, 23},
      {73, Attack, true, 0, "", 2, 16},          {84, Raid, false, 36'000, "5/6", 3, 17}};

  std::vector<LDQFTUXLevel> script(std::size(kPayouts));
  for (int i = 0; i < std::ssize(script); ++i) {
    script[i].SpinNum = i + 1;
    script[i].Payout = kPayouts[i];
  }
  for (const LDQFTUXLevel& spin : encounters) script[spin.SpinNum - 1] = spin;
  return script;
}

const std::vector<LDQFTUXLevel>& LDQGameEcon::FTUXScripts() {
  static const std::vector<LDQFTUXLevel> script = WriteScript();
  return script;
}

}  // namespace Larderlux
