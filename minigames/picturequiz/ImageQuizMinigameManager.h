#pragma once
// Picture Quiz: spell what the picture shows. One wrong word ends the run.

#include "engine/data/Json.h"
#include "minigames/frame/Round.h"
#include "minigames/picturequiz/ImageQuizLevels.h"

namespace KVQ::Minigames::ImageQuiz {

enum class GameState { Preparation, Active, GameOver };

class ImageQuizMinigameManager : public MinigameRules<ImageQuizMinigameManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "ImageQuiz";
  static constexpr float kMarkSeconds = 0.5f, kAnswerSeconds = 1.5f;

  int currentPlayerLevel = 0;  // a new game counts on from the checkpoint within its rank
  GameState MinigameState = GameState::Preparation;
  Event<> OnMinigameBegin, OnMinigameEnd, OnLevelComplete;

  static bool IsActive() { return Instance()->MinigameState == GameState::Active; }
  static bool HasLevelData();
  static ImageQuizLevelInfo& GetCurrentQuizLevel();  // while there is one
  static TextureRef GetCurrentQuizImage() { return GetCurrentQuizLevel().imageTexture; }
  bool IsFTUX() const { return currentPlayerLevel < 1; }

  void StartNewGame();
  void BeginGame();
  void SubmitWord(std::string_view word);

  void OnStart() override { Play(); }

 private:
  void InitializeNewGameAttributes();

  void Begin(int) override;
  void OnContinue() override;
  void OnRestartFromCheckpoint() override { StartNewGame(); }
  void GiveWay(Window) override;
  void Instance_OnInjectTracking(Json& facts) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

  int _continuesUsed = 0;
};

inline ImageQuizMinigameManager& Game() {
  return *ImageQuizMinigameManager::Instance();
}

}  // namespace KVQ::Minigames::ImageQuiz
