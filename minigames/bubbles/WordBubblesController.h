#pragma once
// Word Bubbles: tap fragments in the right order to spell the words of a category, before the time
// is up. This draws the levels, runs the clock, keeps the spare lives and reports to the frame.

#include "app/KestrelSingleton.h"
#include "minigames/bubbles/WordBubblesLevel.h"

namespace KVQ::Minigames::Bubbles {

class WordBubblesController : public KestrelSingleton<WordBubblesController> {
 public:
  static constexpr float kResultSeconds = 1.5f;
  static constexpr size_t kHistory = 50;

  std::vector<WordBubblesCategory> categoryWords;
  std::vector<WordBubblesLevelData> levelDatas;
  std::vector<std::string> playedLevel;  // their categories, oldest first
  int CurrentLevelIndex = 0;             // of the next level; the session's, where there is one
  WordBubblesLevel CurrentLevel;
  bool initialized = false;
  bool toturalLevel = false;
  bool IsGameOver = false, IsLevelFinish = false;
  float totalTime = 0, timer = 0;
  int remainLives = 2;             // spare ones, for the whole visit
  int FirstLevelCurrentIndex = 0;  // the fragment that the tutorial points to

  void Initialize();
  void LoadCategoryData();
  void LoadLevelData();
  void StartLevel();
  WordBubblesLevel DrawLevel(int index, int bubbles);  // beyond the table, its last row counts
  bool IsPlaying() const;
  void CheckTotural();
  bool SubmitWords(const std::string& word);
  void LevelComplete();
  void GameOver();

  void OnStart() override { Initialize(); }
  void OnUpdate() override;

 private:
  WordBubblesLevelData Row(int index) const;
  Routine LevelCompleteDelay(float delay, bool wincondition);

  RoutineHandle result_;
};

}  // namespace KVQ::Minigames::Bubbles
