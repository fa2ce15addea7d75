/*
 * Keeps the state of a picture quiz run and judges the words. StartNewGame goes back to
 * Preparation and loads levels; Begin has the screen wait for one, and the screen calls BeginGame,
 * whose event makes it draw the level. SubmitWord then either moves on or ends the run. The level
 * in play is the front of the data manager's list.
 */
#include "minigames/picturequiz/ImageQuizMinigameManager.h"

#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/picturequiz/ImageQuizDataManager.h"
#include "minigames/picturequiz/ImageQuizUIController.h"

namespace KVQ::Minigames::ImageQuiz {

DESCRIBE(ImageQuizMinigameManager, Component) {}

// The id must equal MINIGAME_NAME, or a new game would not take up the checkpoint level.
static const Minigame pictureQuiz(80, {.id = "ImageQuiz",
                                       .name = "Picture Quiz",
                                       .scene = "minigame_picturequiz",
                                       .sprite = "Icon_ImageQuiz",
                                       .unlockLevel = 25,
                                       .dlcPack = "picturequiz",
                                       .deeplinkIndex = 2});

bool ImageQuizMinigameManager::HasLevelData() {
  return !Levels().QuizLevels().empty();
}

// Ask HasLevelData first: front() of an empty list is undefined.
ImageQuizLevelInfo& ImageQuizMinigameManager::GetCurrentQuizLevel() {
  return Levels().QuizLevels().front();
}

void ImageQuizMinigameManager::StartNewGame() {
  // The state must be Preparation before loading starts, as the screen's load handlers do nothing
  // in any other.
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
    // The level is used up before listeners hear of it, so they should not ask for the solved
    // word. After a wrong word it stays, because the screen has yet to show the answer, and
    // OnContinue uses it up.
    Levels().ConsumeCurrentLevel();
    OnLevelComplete();
    return Won(kMarkSeconds);
  }
  MinigameState = GameState::GameOver;
  ++_continuesUsed;
  OnMinigameEnd();
  // Two seconds: 0.5 for the mark, as MarkWrong waits, then 1.5 for the answer.
  Lost(kMarkSeconds + kAnswerSeconds);
}

// ---- for the frame ----

void ImageQuizMinigameManager::Begin(int) {
  ImageQuizUIController::Instance()->PlayMinigame();
}

// The word has been shown, so another one comes.
void ImageQuizMinigameManager::OnContinue() {
  Levels().ConsumeCurrentLevel();
  Begin(PlayerLevel());
}

void ImageQuizMinigameManager::GiveWay(Window) {
  ImageQuizUIController::Instance()->ShowGameplay(false);
}

void ImageQuizMinigameManager::Instance_OnInjectTracking(Json& facts) {
  facts.Set("Total Continues Used", _continuesUsed);
}

}  // namespace KVQ::Minigames::ImageQuiz
