/*
 * Turns a player's place in a mini-game into a rank's name, colours, numeral and progress. Ranks
 * travel as names or as indexes, and kNames ties the two together: RankIndexToName goes one way
 * and Named the other, before the colour maps are read. MinigameRankData lays the ranks out along
 * the levels, while MinigamePlayerData counts checkpoints inside one rank.
 */
#include "minigames/frame/ranks/MinigameRanks.h"

#include "common/Localization.h"
#include "common/MetricSystem.h"

#include <algorithm>

namespace KVQ::Minigames {

using enum MinigameLevelRank::RankNames;

// The order must match RankNames, because Named casts a position in this array straight to the
// enum.
static constexpr std::array<std::string_view, 6> kNames = {"None", "Gold",    "Platinum",
                                                           "Ruby", "Diamond", "Master"};

// Read with at(), which throws on a missing key, so a new rank needs an entry here and in
// TitleColors.
const std::map<MinigameLevelRank::RankNames, Color> MinigameLevelRank::RankColors = {
    {None, ::Color::Hex(0x626262)},     {Gold, ::Color::Hex(0xbd9c13)},
    {Platinum, ::Color::Hex(0x8061b7)}, {Ruby, ::Color::Hex(0xe1163c)},
    {Diamond, ::Color::Hex(0x62b4f3)},  {Master, ::Color::Hex(0xffaf26)}};
const std::map<MinigameLevelRank::RankNames, Color> MinigameLevelRank::TitleColors = {
    {None, ::Color::Hex(0, 0)},         {Gold, ::Color::Hex(0xfcdb45)},
    {Platinum, ::Color::Hex(0xb491e3)}, {Ruby, ::Color::Hex(0xff1a45)},
    {Diamond, ::Color::Hex(0xa3d2fd)},  {Master, ::Color::Hex(0xffaf26)}};

static MinigameLevelRank::RankNames Named(std::string_view name) {
  const auto found = std::ranges::find(kNames, name);
  return found == kNames.end() ? None
                               : static_cast<MinigameLevelRank::RankNames>(found - kNames.begin());
}

::Color MinigameLevelRank::Color() const {
  return RankColors.at(Named(rankName));
}

::Color MinigameLevelRank::TitleColor() const {
  return TitleColors.at(Named(rankName));
}

std::string MinigameLevelRank::LocalName() const {
  // The English name is the fallback text; for Gold the key is "minigames_rank_gold".
  return Localization::Localize(Concat("minigames_rank_", ToLower(rankName)), rankName);
}

std::string MinigameLevelRank::ShownName() const {
  // Compares the raw name, since the translated one differs by language.
  return rankName == "None" ? "" : ToUpper(LocalName());
}

std::string MinigameLevelRank::RankIndexToName(int index) {
  // An index outside 0 to 5 gives "None" and never reads past the array.
  return std::string(kNames[index >= 0 && index < std::ssize(kNames) ? index : 0]);
}

MinigameRankData::MinigameRankData() {
  const Decimal half = Decimal(1) / Decimal(2);
  for (const Decimal& percent : std::initializer_list<Decimal>{85, 60, 30, 10, half, half}) {
    const int index = static_cast<int>(ranks.size());
    // Each rank starts one full run of checkpoints after the one before: 0, 100, 200 and so on to
    // 500 for Master.
    ranks.push_back(
        {index * kUsualCheckpoints.back(), percent, MinigameLevelRank::RankIndexToName(index)});
  }
}

// ---- the player's place ----

DESCRIBE(MinigamePlayerData) {
  // These keys are the stored form of a player's progress, so changing one cuts off what was saved
  // under it. The checkpoints have no key and keep their default.
  Field("rank", &MinigamePlayerData::rankIndex);
  Field("checkpoint", &MinigamePlayerData::checkpointLevel);
  Field("cps_reached", &MinigamePlayerData::checkpointsReached);
  Field("cps_reward", &MinigamePlayerData::reward);
}

int MinigamePlayerData::GetCheckpointsCompletedInRank() const {
  // Counts the checkpoints at or below checkpointLevel, which needs the list in ascending order: 0
  // gives 0, 20 gives 2 and 25 gives 3.
  return static_cast<int>(std::ranges::upper_bound(rankCheckpoints, checkpointLevel) -
                          rankCheckpoints.begin());
}

float MinigamePlayerData::LevelsForNextRank() const {
  return float(GetCheckpointsCompletedInRank()) / float(rankCheckpoints.size());
}

// ---- texts ----

std::string MinigamesUtils::RomanNumeralize(int num) {
  constexpr const char* kNumerals[] = {"I", "II", "III", "IV", "V", "VI", "VII", "VIII"};
  // 0 reads "I" like 1, and anything above 8 reads "VIII".
  return kNumerals[std::clamp(num, 1, 8) - 1];
}

std::string MinigamesUtils::ColorToHex(const Color& color) {
  return MetricSystem::ColorToHex(color);
}

Color MinigamesUtils::HexToColor(std::string_view hex) {
  // Only the first six digits count, so an alpha pair behind them is dropped.
  return MetricSystem::HexToColor(hex.substr(0, 6));
}

}  // namespace KVQ::Minigames
