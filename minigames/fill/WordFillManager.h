#pragma once
// Word Fill: trace the words of a category that tile a board, before the time is up. This builds
// the boards and keeps the lives.

#include "minigames/fill/WFLComb.h"
#include "minigames/frame/Round.h"

#include <unordered_set>

namespace KVQ::Minigames::WordFill {

class WordFillManager : public MinigameRules<WordFillManager> {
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
  void CreateLevel();  // for `playerLevel`
  void LostLife();
  void BeatLevel();
  bool IsValidWord(const std::string& word) const { return commonAndUncommonWords.contains(word); }

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override { Initialize(); }

 private:
  bool Build(const WFLComb& combination);

  void Begin(int level) override;
  void OnContinue() override { ResetLevel(); }
  void OnRankUpContinue() override;
  bool TakeLife() override { return --playerLives > 0; }
  void GiveWay(Window window) override;
  bool IsFrozen() const override;
  DriverAnswer Solve(Hands& hands, int moves) override;
};

}  // namespace KVQ::Minigames::WordFill
