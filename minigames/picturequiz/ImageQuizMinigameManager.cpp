#include "minigames/picturequiz/ImageQuizMinigameManager.h"

#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/picturequiz/ImageQuizDataManager.h"

namespace KVQ::Minigames::ImageQuiz {

DESCRIBE(ImageQuizMinigameManager, Component) {}

static const Minigame pictureQuiz(80, {.id = "ImageQuiz",
                                       .name = "Picture Quiz",
                                       .scene = "minigame_picturequiz",
                                       .sprite = "Icon_ImageQuiz",
                                       .unlockLevel = 25,
                                       .dlcPack = "picturequiz",
                                       .deeplinkIndex = 2});

void ImageQuizMinigameManager::OnStart() {
  if (MinigameManager* const session = MinigameManager::Instance()) {
    session->OnRestartMinigame.Add(this, &ImageQuizMinigameManager::StartNewGame);
    session->OnInjectTracking.Add(this, &ImageQuizMinigameManager::Instance_OnInjectTracking);
  }
  StartNewGame();
}

bool ImageQuizMinigameManager::HasLevelData() {
  return !Levels().QuizLevels().empty();
}

ImageQuizLevelInfo& ImageQuizMinigameManager::GetCurrentQuizLevel() {
  return Levels().QuizLevels().front();
}

void ImageQuizMinigameManager::StartNewGame() {
  InitializeNewGameAttributes();
  Levels().StopLoading();
  Levels().LoadQuizLevels();
}

void ImageQuizMinigameManager::InitializeNewGameAttributes() {
  MinigameState = GameState::Preparation;
  _continuesUsed = 0;
  Levels().ClearAllQuizLevels();
  const MinigameManager* const session = MinigameManager::Instance();
  if (session && MinigameManager::CurrentMinigameId() == MINIGAME_NAME)
    currentPlayerLevel = session->currentPlayerData.checkpointLevel;
}

void ImageQuizMinigameManager::BeginGame() {
  MinigameState = GameState::Active;
  OnMinigameBegin();
}

void ImageQuizMinigameManager::SubmitWord(std::string_view word) {
  if (!IsActive() || !HasLevelData()) return;
  if (word == GetCurrentQuizLevel().word) {
    ++currentPlayerLevel;
    Levels().ConsumeCurrentLevel();
    return OnLevelComplete();
  }
  MinigameState = GameState::GameOver;
  ++_continuesUsed;
  OnMinigameEnd();
}

void ImageQuizMinigameManager::Instance_OnInjectTracking(Json& facts) {
  facts.Set("Total Continues Used", _continuesUsed);
}

}  // namespace KVQ::Minigames::ImageQuiz
