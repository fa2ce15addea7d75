#pragma once
// Leads fast players past easy levels. Each level finished faster than most players do takes the
// easiest of the levels ahead off the player's way. Those levels are a list of their own, the skip
// curve. Only for English players of the first generator, and only when a knob switches it on.

#include "net/JsonSerializable.h"
#include "words/levels/curve/LevelCurve.h"

#include <memory>

struct SkippedLevel : JsonSerializable<SkippedLevel> {
  std::string word;                   // letters of the wheel, joined by "|"
  int index = 0;                      // number of the level on the skip curve
  int avgCompletionTime = 0;          // milliseconds
  int skipTriggerCompletionTime = 0;  // milliseconds; of the fast player, in the level before

  std::string ToDebugString() const;
};

class LevelSkip {
 public:
  static constexpr int LEVEL_SKIP_LEVEL_LIMIT = 300;
  static constexpr std::string_view PP_INVALID_LEVELS = "skipped_levels";
  static constexpr std::string_view PP_SKIP_CURRENT_LEVEL_INFO = "skip_current_level_info";
  static constexpr std::string_view PP_SKIP_PLAYER_LEVEL = "skip_player_level";

  LevelSkip();

  void LevelStarts();
  void LevelCompleted(float averageSeconds);
  bool levelCompletedInLessThanAverage() const { return fast_; }

  // The level of the skip curve for this player level; none while the skip is off or the curve is
  // too short. `mayRemove`: a fast finish now takes a level off the way.
  std::shared_ptr<const GameLevel> Choose(int playerLevel, bool mayRemove);

  // ---- for the debug page ----
  const std::vector<SkippedLevel>& LevelsToSkip() const { return levelsToSkip_; }  // newest first
  Json CurrentLevelSkipStatus() const;
  const std::string& debugFetchFromLevelSkipStatus() const { return decision_; }

 private:
  bool IsActive(int playerLevel);
  void RemoveEasiest(const LevelCurve::GameLevels& curve, int from);
  bool IsSkipped(const GameLevel& level) const;
  void StoreStatus() const;

  std::vector<SkippedLevel> levelsToSkip_;
  int place_ = -1;          // on the skip curve, of the level last given out; -1: none yet
  bool completed_ = false;  // a level was finished since then
  int playerLevel_ = 0;     // for which it was given out
  double startedAt_ = 0;    // in seconds of the clock that nobody can change
  int completionMillis_ = 0;
  bool fast_ = false;
  std::string decision_;
};
