#include "minigames/quiz/WordQuizManager.h"

#include "engine/play/Driver.h"
#include "engine/scene/tweens/Tween.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/quiz/WordQuizUIController.h"

#include <algorithm>

namespace KVQ::Minigames::WordQuiz {

DESCRIBE(WordQuizManager, Component) {
  REQUIRED(wordQuizUIController);
}

static const Minigame quiz(110, {.id = "WordQuiz",
                                 .name = "Word Quiz",
                                 .scene = "minigame_quiz",
                                 .sprite = "Icon_WordQuiz",
                                 .unlockLevel = 20,
                                 .dlcPack = "quiz",
                                 .deeplinkIndex = 3});

static DriverAnswer Solve(Driver& driver, int moves) {
  return WordQuizManager::Instance()->wordQuizUIController->Solve(driver, moves);
}

static const DriverSolver solver({.name = "WordQuiz",
                                  .present = [] { return WordQuizManager::Instance() != nullptr; },
                                  .solve = Solve});

WordQuizLevel WordQuizLevel::FromRow(const Json& row) {
  std::string text = row[2].Text();
  for (size_t cell = 3; cell < row.size(); ++cell) text += "," + row[cell].Text();
  if (row.size() > 3) std::erase(text, '"');
  std::erase(text, '\t');
  std::erase(text, '\n');
  return {ToUpper(row[0].Text()), Trim(text)};
}

std::string WordQuizLevel::ToString() const {
  return Format("Word: {0} | Definition: {1} | KeyboardLetterNum | {2}", word, definition,
                keyboardLetterNum);
}

void WordQuizManager::OnStart() {
  for (const Json& row : ReadRows("minigames/WordQuiz/word_data"))
    allLevels.push_back(WordQuizLevel::FromRow(row));
  if (allLevels.empty()) return;
  randomSet.addIntRange(0, int(allLevels.size()) - 1);
  trackedLevels = allLevels;
  if (auto* const session = MinigameManager::Instance()) {
    session->OnRestartMinigame.Add(this, &WordQuizManager::OnRestartFromCheckpoint);
    session->OnContinueMinigame.Add(this, &WordQuizManager::HandleContinue);
    session->TogglePopupWindow.Add(this, &WordQuizManager::TogglePopupWindow);
    session->OnInjectTracking.Add(this, &WordQuizManager::Instance_OnInjectTracking);
  }
  InitializeLevel(GetNewLevel());
  MinigameAudioController::Instance()->StartMusic(0);
}

// ---- levels ----

WordQuizLevel WordQuizManager::GetNewLevel() {
  if (randomSet.remainingCount() == 0) {
    randomSet.reset();
    removedLevels.clear();
    trackedLevels = allLevels;
  }
  if (hasAdded) TrackRemovedLevel(currentLevel);
  return allLevels[randomSet.roll()];
}

void WordQuizManager::TrackRemovedLevel(const WordQuizLevel& level) {
  const auto open = std::ranges::find(trackedLevels, level.word, &WordQuizLevel::word);
  if (open == trackedLevels.end()) return;
  removedLevels.push_back(level);
  trackedLevels.erase(open);
}

void WordQuizManager::InitializeLevel(WordQuizLevel level) {
  Tween::KillAll(this);  // a result that was still to come
  BeginWord(level.word);
  level.keyboardLetterNum = GetKeyboardLetterNumByLevel(PlayerLevel());
  hasAdded = true;
  currentLevel = std::move(level);
  wordQuizUIController->InitializeLevel(currentLevel);
}

std::vector<std::string> WordQuizManager::GetRandomizedLetters(const WordQuizLevel& level) {
  return LettersFor(level.word, level.keyboardLetterNum);
}

// ---- results ----

void WordQuizManager::OnRightAnswer() {
  MinigameAudioController::Instance()->PlayGameSpecificSound("Win");
  wordQuizUIController->UpdateSuccessLevelUI();
  wordQuizUIController->Cheer();
  Tween::Delay(this, kMarkSeconds, {this, &WordQuizManager::ReportWin}).InRealTime();
}

void WordQuizManager::OnWrongAnswer() {
  MinigameAudioController::Instance()->PlayGameSpecificSound("Lose");
  wordQuizUIController->UpdateFailedLevelUI(true);
  wordQuizUIController->ShakeHead();
  Tween::Delay(this, kMarkSeconds, {this, &WordQuizManager::RevealAnswer}).InRealTime();
  Tween::Delay(this, kFailSeconds, {this, &WordQuizManager::ReportFailure}).InRealTime();
}

void WordQuizManager::ReportWin() {
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  session->HandleLevelComplete();
  InitializeLevel(GetNewLevel());
}

void WordQuizManager::RevealAnswer() {
  wordQuizUIController->UpdateFailedLevelUI(false);
  wordQuizUIController->ShowWholeAnswer();
}

void WordQuizManager::ReportFailure() {
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  ++_continuesUsed;
  session->HandleLevelFailed();
}

// ---- for the frame ----

void WordQuizManager::OnRestartFromCheckpoint() {
  _continuesUsed = 0;
  InitializeLevel(GetNewLevel());
}

void WordQuizManager::TogglePopupWindow(bool showing) {
  wordQuizUIController->HideUIForPopup(showing);
}

void WordQuizManager::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Continues Used", _continuesUsed);
}

// ---- for the debug panel ----

std::string WordQuizManager::ReturnWordPool() const {
  std::string text = "CURRENT LEVEL POOL\n";
  for (const WordQuizLevel& level : trackedLevels)
    text += Format("Word: <color=#F2240D>{0}</color>\n", level.word);
  text += "WORD GRAVEYARD\n";
  for (const WordQuizLevel& level : removedLevels)
    text += Format("Used Word: <color=#F2240D>{0}</color>\n", level.word);
  return text;
}

}  // namespace KVQ::Minigames::WordQuiz
