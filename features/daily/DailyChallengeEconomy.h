#pragma once
// Goals, prices and rewards of the daily challenge, and the rules by which its levels are made. The
// server sends all of it with every answer; there are no defaults.

#include "engine/data/Decimal.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

class GameLevel;
class Json;

// In coins.
struct DailyChallenge_RetryCosts {
  int currentDay = 0;  // the challenge that is open now
  int missedDays = 0;  // any other
};

struct DailyChallengeDefinition {
  int MinRequiredLength = 0;  // of an answer, in levels of the older generator
  int CoinReward = 0;
  std::vector<int> GoldenRewards;                    // by stars, from none
  std::vector<int> StarThresholds;                   // percent of the words
  std::map<int, std::vector<int>> LettersWordCount;  // letters: the fewest and the most answers

  // Drawn for the level prepared last.
  int LettersLength = 0;
  int MinRequiredWordsAmount = 0, MaxRequiredWordsAmount = 0;

  Decimal GetReward() const { return CoinReward; }
};

// How large the wheels are for players with up to so many stars.
struct StarTier {
  int MaximumIndex = 0;
  std::vector<std::pair<int, float>> Probabilities;  // letters and their chance

  int LettersFor(float roll) const;  // 0 to 1; the last where the chances fall short of it
  std::string ToJSON() const;
};

struct StarTiers {
  std::vector<StarTier> Tiers;

  const StarTier* For(int stars) const;  // none only without any tier
};

struct DailyChallengeEconomy {
  int RequiredMonthlyStars = 0;
  int RequiredWeeklyStars = 0;
  DailyChallenge_RetryCosts RetryCosts;
  std::optional<DailyChallengeDefinition> ChallengeDefinition;
  std::optional<::StarTiers> StarTiers;

  // Every key may be missing. None when one that is there cannot be read.
  static std::optional<DailyChallengeEconomy> Read(const Json& source);

  // A level for a player with so many stars, and the tier by which it was made. None when the
  // economy does not tell its size.
  std::shared_ptr<GameLevel> GenerateLevel(int stars, StarTier& tier);

 private:
  bool RunLevelGenerationPrep(int stars, StarTier& tier);
};
