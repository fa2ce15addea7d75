#pragma once
// Picture Quiz: spell what the picture shows. One wrong word ends the run.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"
#include "minigames/picturequiz/ImageQuizLevels.h"

namespace KVQ::Minigames::ImageQuiz {

enum class GameState { Preparation, Active, GameOver };

class ImageQuizMinigameManager : public KestrelSingleton<ImageQuizMinigameManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "ImageQuiz";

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
  void Instance_OnInjectTracking(Json& facts);

  void OnStart() override;

 private:
  void InitializeNewGameAttributes();

  int _continuesUsed = 0;
};

inline ImageQuizMinigameManager& Game() {
  return *ImageQuizMinigameManager::Instance();
}

}  // namespace KVQ::Minigames::ImageQuiz
