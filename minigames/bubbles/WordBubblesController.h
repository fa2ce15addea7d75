#pragma once
// Word Bubbles: tap fragments in the right order to spell the words of a category, before the time
// is up. This draws the levels, runs the clock and keeps the spare lives.

#include "minigames/bubbles/WordBubblesLevel.h"
#include "minigames/frame/Round.h"

namespace KVQ::Minigames::Bubbles {

class WordBubblesController : public MinigameRules<WordBubblesController> {
 public:
  static constexpr float kResultSeconds = 1.5f;
  static constexpr size_t kHistory = 50;

  std::vector<WordBubblesCategory> categoryWords;
  std::vector<WordBubblesLevelData> levelDatas;
  std::vector<std::string> playedLevel;  // their categories, oldest first
  int CurrentLevelIndex = 0;
  WordBubblesLevel CurrentLevel;
  bool initialized = false;
  bool toturalLevel = false;
  float totalTime = 0, timer = 0;
  int remainLives = 2;             // spare ones, for the whole visit
  int FirstLevelCurrentIndex = 0;  // the fragment that the tutorial points to

  void Initialize();
  void LoadCategoryData();
  void LoadLevelData();
  void StartLevel();
  WordBubblesLevel DrawLevel(int index, int bubbles);  // beyond the table, its last row counts
  bool IsPlaying() const { return initialized && TakesMoves(); }
  void CheckTotural();
  bool SubmitWords(const std::string& word);
  void LevelComplete();
  void GameOver();

  void OnStart() override { Initialize(); }
  void OnUpdate() override;

 private:
  WordBubblesLevelData Row(int index) const;
  void Begin(int) override { StartLevel(); }
  bool TakeLife() override;
  void GiveWay(Window) override;
  DriverAnswer Solve(Hands& hands, int moves) override;
};

}  // namespace KVQ::Minigames::Bubbles
