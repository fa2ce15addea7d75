#include "minigames/picturequiz/ImageQuizMinigameManager.h"

#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/picturequiz/ImageQuizDataManager.h"

namespace KVQ::Minigames::ImageQuiz {

using This = ImageQuizMinigameManager;
static const auto described = Describe<This, Component>("ImageQuizMinigameManager");

static const Minigame pictureQuiz(80, {.id = "ImageQuiz",
                                       .name = "Picture Quiz",
                                       .scene = "minigame_picturequiz",
                                       .sprite = "Icon_ImageQuiz",
                                       .unlockLevel = 25,
                                       .dlcPack = "picturequiz",
                                       .deeplinkIndex = 2});

static ImageQuizDataManager& Levels() {
  return *ImageQuizDataManager::Instance();
}

void This::OnStart() {
  if (MinigameManager* const session = MinigameManager::Instance()) {
    session->OnRestartMinigame.Add(this, &This::StartNewGame);
    session->OnInjectTracking.Add(this, &This::Instance_OnInjectTracking);
  }
  StartNewGame();
}

bool This::HasLevelData() {
  return !Levels().QuizLevels().empty();
}

ImageQuizLevelInfo& This::GetCurrentQuizLevel() {
  return Levels().QuizLevels().front();
}

void This::StartNewGame() {
  InitializeNewGameAttributes();
  Levels().StopLoading();
  Levels().LoadQuizLevels();
}

void This::InitializeNewGameAttributes() {
  MinigameState = GameState::Preparation;
  _continuesUsed = 0;
  Levels().ClearAllQuizLevels();
  const MinigameManager* const session = MinigameManager::Instance();
  if (session && MinigameManager::CurrentMinigameId() == MINIGAME_NAME)
    currentPlayerLevel = session->currentPlayerData.checkpointLevel;
}

void This::BeginGame() {
  MinigameState = GameState::Active;
  OnMinigameBegin();
}

void This::SubmitWord(std::string_view word) {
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

void This::Instance_OnInjectTracking(Json& facts) {
  facts.Set("Total Continues Used", _continuesUsed);
}

}  // namespace KVQ::Minigames::ImageQuiz
