#pragma once
// Word Fill: trace the words of a category that tile a board, before the time is up. This builds
// the boards, keeps the lives, and tells the frame how a level ended.

#include "app/KestrelSingleton.h"
#include "minigames/fill/WFLComb.h"

#include <unordered_set>

namespace KVQ::Minigames::WordFill {

class WordFillManager : public KestrelSingleton<WordFillManager> {
 public:
  static constexpr int kLives = 3;
  static constexpr size_t kHistory = 50;

  std::vector<int> levelSizes;
  std::vector<float> levelTimers;
  std::vector<std::string> categoryNames;
  std::map<std::string, WFCategory> categories;
  std::map<std::string, WFLShapeDef> shapeDefs;
  std::map<int, std::vector<WFLComb>> levelConfigs;  // by cell count
  bool init = false;
  int playerLevel = 0, playerLevelSize = 6;
  float playerLevelTime = 30;
  std::string playerLevelCategory;
  int playerLives = kLives;
  WordFillLevel currentLevel;
  std::vector<std::string> categoryHist;  // oldest first
  std::unordered_set<std::string> commonAndUncommonWords;

  void Initialize();
  void LoadData();
  void ResetLevel();   // a new board, with all lives
  void CreateLevel();  // for the session's level, or without one for `playerLevel`
  void LostLife();
  void BeatLevel();
  void StartNextLevel() { nextLevel_ = StartRoutine(OnStartNextLevel()); }
  void ContinueToggleUI();
  bool IsValidWord(const std::string& word) const { return commonAndUncommonWords.contains(word); }

  void OnStart() override { ResetLevel(); }

 protected:
  void InitKestrelSingleton() override { Initialize(); }

 private:
  Routine OnStartNextLevel();
  void StartBoard();
  bool Build(const WFLComb& combination);

  RoutineHandle nextLevel_;
};

}  // namespace KVQ::Minigames::WordFill
