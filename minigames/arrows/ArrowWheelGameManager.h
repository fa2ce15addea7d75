#pragma once
// The rules of Word Arrows: hit the four words on the wheel that belong together, and neither the
// odd one nor an arrow. It draws the word sets and keeps the hearts.

#include "minigames/frame/Round.h"

#include <optional>

namespace KVQ::Minigames::ArrowWheel {

class ArrowWheelGameManager : public MinigameRules<ArrowWheelGameManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "ArrowWheel";
  static constexpr std::string_view usedLevelsKey = "arrow_wheel_used_levels";
  static constexpr int ExpectedWordCount = 5, MaxHearts = 3;

  std::string word_level_list;  // below a heading, a set on each line with its odd word first
  int currentLevel = -1;        // the line of the set on the wheel
  int Hearts = MaxHearts;
  Event<bool> OnPlayingStateChanged;

  bool IsPlaying() const { return isPlaying; }
  void SetIsPlaying(bool playing);

  const std::vector<std::string>& Levels();
  const std::vector<int>& UsedLevels();   // oldest first
  std::vector<std::string> LevelWords();  // empty without a set
  float LevelRotation() const;            // seconds a turn
  float AdjustedRotation() const;
  bool IsCurrentLevelUsed();
  int GetRandomLevel();  // -1 when there is no set at all

  void StartNewLevel();
  void StartNewLevelFreshLives();
  void RestartNewLevelFreshLives();

  void HandleLevelComplete();
  void HandleFailure();                                                          // the odd word
  void HandleSoftFailure() { Hearts > 1 ? void(TakeLife()) : HandleFailure(); }  // another arrow

  // ---- for the debug panel ----
  static std::string CurrentLevelInfo();
  std::string LevelWordsString();
  std::string UsedLevelsString();

  void OnStart() override;

 private:
  bool DrawWholeSet();
  void ReportBrokenLevels();
  void ShowLoadError() const;

  void Begin(int) override { StartNewLevel(); }
  void OnContinue() override { StartNewLevelFreshLives(); }
  void OnRestartFromCheckpoint() override { RestartNewLevelFreshLives(); }
  bool TakeLife() override;
  void GoOnAlone(bool won) override;
  void Instance_OnInjectTracking(Json& dictionary) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  std::vector<std::string> levels;
  std::optional<std::vector<int>> usedLevels;
  bool isPlaying = false;
  int _livesUsed = 0;
  int consecutiveFailures = 0;
};

}  // namespace KVQ::Minigames::ArrowWheel
