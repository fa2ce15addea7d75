#include "minigames/chain/WordChainManager.h"

#include "engine/data/Log.h"
#include "engine/play/Driver.h"
#include "engine/scene/tweens/Tween.h"
#include "minigames/chain/WordChainUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"

namespace KVQ::Minigames::WordChain {

DESCRIBE(WordChainManager, Component) {
  REQUIRED(wordChainUIController);
}

static const Minigame chain(100, {.id = "WordChain",
                                  .name = "Word Chain",
                                  .scene = "minigame_chain",
                                  .sprite = "Icon_WordChain",
                                  .unlockLevel = 20,
                                  .dlcPack = "chain",
                                  .deeplinkIndex = 9});

static DriverAnswer Solve(Driver& driver, int moves) {
  return WordChainManager::Instance()->wordChainUIController->Solve(driver, moves);
}

static const DriverSolver solver({.name = "WordChain",
                                  .present = [] { return WordChainManager::Instance() != nullptr; },
                                  .solve = Solve});

void WordChainManager::OnStart() {
  for (const Json& row : ReadRows("minigames/WordChain/word_data"))
    allLevels.push_back({.word1 = ToUpper(row[0].Text()),
                         .word2 = ToUpper(row[2].Text()),
                         .answer = ToUpper(row[1].Text())});
  if (allLevels.empty()) return;
  randomSet.addIntRange(0, int(allLevels.size()) - 1);
  if (auto* const session = MinigameManager::Instance()) {
    session->OnRestartMinigame.Add(this, &WordChainManager::OnRestartFromCheckpoint);
    session->OnContinueMinigame.Add(this, &WordChainManager::HandleContinue);
    session->TogglePopupWindow.Add(wordChainUIController.get(), &SpellingScreen::HideUIForPopup);
    Log::Info("subscribing to things");
  }
  InitializeLevel(GetNewLevel());
  MinigameAudioController::Instance()->StartMusic(0);
}

WordChainLevel WordChainManager::GetNewLevel() {
  if (randomSet.remainingCount() == 0) randomSet.reset();
  return allLevels[randomSet.roll()];
}

void WordChainManager::InitializeLevel(WordChainLevel level) {
  Tween::KillAll(this);  // a result that was still to come
  BeginWord(level.answer);
  level.keyboardLetterNum = GetKeyboardLetterNumByLevel(PlayerLevel());
  currentLevel = std::move(level);
  wordChainUIController->InitializeLevel(currentLevel);
}

std::vector<std::string> WordChainManager::GetRandomizedLetters(const WordChainLevel& level) {
  return LettersFor(level.answer, level.keyboardLetterNum);
}

void WordChainManager::OnRightAnswer() {
  MinigameAudioController::Instance()->PlayGameSpecificSound("Win");
  wordChainUIController->UpdateSuccessLevelUI();
  Tween::Delay(this, kMarkSeconds, [this] {
    MinigameManager* const session = MinigameManager::Instance();
    if (!session) return;
    session->HandleLevelComplete();
    InitializeLevel(GetNewLevel());
  });
}

void WordChainManager::OnWrongAnswer() {
  MinigameAudioController::Instance()->PlayGameSpecificSound("Lose");
  wordChainUIController->UpdateFailedLevelUI();
  Tween::Delay(this, kMarkSeconds, [this] { wordChainUIController->ShowWholeAnswer(); });
  Tween::Delay(this, kFailSeconds, [] {
    if (auto* const session = MinigameManager::Instance()) session->HandleLevelFailed();
  });
}

}  // namespace KVQ::Minigames::WordChain
