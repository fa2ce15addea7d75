#pragma once
// The way through every mini-game: an endless run of levels, divided into ranks, each rank by
// checkpoints. A rank begins where the last checkpoint of the one before stands.

#include "app/support/EncodableModel.h"
#include "engine/data/Decimal.h"
#include "engine/data/Geometry.h"
#include "engine/data/Names.h"

#include <map>
#include <string>
#include <vector>

namespace KVQ::Minigames {

inline const std::vector<int> kUsualCheckpoints = {5, 15, 25, 35, 50, 75, 100};

struct MinigameLevelRank {
  enum class RankNames { None, Gold, Platinum, Ruby, Diamond, Master };
  static const std::map<RankNames, ::Color> RankColors, TitleColors;

  int rankLevel = 0;
  Decimal percentPlayersComplete;
  std::string rankName = "None";
  std::vector<int> rankCheckpoints = kUsualCheckpoints;  // from `rankLevel` on; never empty

  // A name that is none of the six has the colours of the first rank.
  ::Color Color() const;
  ::Color TitleColor() const;
  int NumCheckpoints() const { return static_cast<int>(rankCheckpoints.size()); }
  std::string LocalName() const;  // in the player's language
  std::string ShownName() const;  // the same in upper case; the first rank has none

  static std::string RankIndexToName(int index);
};

struct MinigameRankData {
  MinigameRankData();
  std::vector<MinigameLevelRank> ranks;  // never empty
};

// Stored under the id of its mini-game, from the first checkpoint on.
class MinigamePlayerData : public EncodableModel {
 public:
  int rankIndex = 0;
  int checkpointLevel = 0;     // the last one reached in that rank
  int checkpointsReached = 0;  // since their reward was last collected
  std::string reward;          // its id
  std::vector<int> rankCheckpoints = kUsualCheckpoints;

  int GetCheckpointsCompletedInRank() const;
  float LevelsForNextRank() const;  // 0 to 1
};

struct MinigamesUtils {
  static std::string RomanNumeralize(int num);                         // "I" to "VIII"
  static bool AreFew(const Decimal& percent) { return percent < 50; }  // to be proud of it
  static std::string ColorToHex(const Color& color);
  static Color HexToColor(std::string_view hex);
};

}  // namespace KVQ::Minigames
