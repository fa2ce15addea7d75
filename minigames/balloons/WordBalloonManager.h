#pragma once
// Word Balloon: swipe across the words of a category to pop their balloons, in an order that
// leaves the others within reach. This holds the level, the words that remain and the state.

#include "minigames/balloons/WordBalloonLevelData.h"
#include "minigames/frame/Round.h"

namespace KVQ::Minigames::WordBalloon {

enum class GameState { Preparation, Active, GameOver };

class WordBalloonManager : public MinigameRules<WordBalloonManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "WordBalloons";

  int CurrentPlayerLevel = 1;
  GameState MinigameState = GameState::Preparation;
  Event<> OnMinigameBegin, OnMinigameEnd, OnLevelComplete;
  WordBalloonLevelData CurrentLevelData;
  std::vector<std::string> RemainingWords;

  void InitializeGame(const WordBalloonLevelData* existingData);  // none: a new level
  void BeginGame();  // the block comes a second later, and only then takes swipes
  void CompleteLevel();
  void EndGame();

  bool IsFTUX() const { return CurrentPlayerLevel < 1; }
  bool TakesInput() const;
  bool IsWordRequired(std::string_view submittedWord) const;
  bool HasWordBeenSubmitted(std::string_view submittedWord) const;
  void MarkWordAsFound(const std::string& submittedWord);

  static WordBalloonLevelData GetFTUXLevelData();

  void OnStart() override { Play(); }

 private:
  WordBalloonLevelData NewLevel() const;
  void StartGame();

  void Begin(int) override;
  void OnContinue() override;
  void OnRestartFromCheckpoint() override { Begin(PlayerLevel()); }
  void GiveWay(Window) override;
  DriverAnswer Solve(Hands& hands, int moves) override;
};

inline WordBalloonManager& Game() {
  return *WordBalloonManager::Instance();
}

}  // namespace KVQ::Minigames::WordBalloon
