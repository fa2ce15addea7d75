#include "minigames/chain/WordChainManager.h"

#include "engine/data/Log.h"
#include "engine/play/Driver.h"
#include "engine/scene/tweens/Tween.h"
#include "minigames/chain/WordChainUIController.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"

namespace KVQ::Minigames::WordChain {

using This = WordChainManager;
static const auto described = Describe<This, Component>("WordChainManager")
                                  .Required("wordChainUIController", &This::wordChainUIController);

static const Minigame chain(100, {.id = "WordChain",
                                  .name = "Word Chain",
                                  .scene = "minigame_chain",
                                  .sprite = "Icon_WordChain",
                                  .unlockLevel = 20,
                                  .dlcPack = "chain",
                                  .deeplinkIndex = 9});

static DriverAnswer Solve(Driver& driver, int moves) {
  return This::Instance()->wordChainUIController->Solve(driver, moves);
}

static const DriverSolver solver({.name = "WordChain",
                                  .present = [] { return This::Instance() != nullptr; },
                                  .solve = Solve});

void This::OnStart() {
  for (const Json& row : ReadRows("minigames/WordChain/word_data"))
    allLevels.push_back({.word1 = ToUpper(row[0].Text()),
                         .word2 = ToUpper(row[2].Text()),
                         .answer = ToUpper(row[1].Text())});
  if (allLevels.empty()) return;
  randomSet.addIntRange(0, int(allLevels.size()) - 1);
  if (auto* const session = MinigameManager::Instance()) {
    session->OnRestartMinigame.Add(this, &This::OnRestartFromCheckpoint);
    session->OnContinueMinigame.Add(this, &This::HandleContinue);
    session->TogglePopupWindow.Add(wordChainUIController.get(), &SpellingScreen::HideUIForPopup);
    Log::Info("subscribing to things");
  }
  InitializeLevel(GetNewLevel());
  MinigameAudioController::Instance()->StartMusic(0);
}

WordChainLevel This::GetNewLevel() {
  if (randomSet.remainingCount() == 0) randomSet.reset();
  return allLevels[randomSet.roll()];
}

void This::InitializeLevel(WordChainLevel level) {
  Tween::KillAll(this);  // a result that was still to come
  BeginWord(level.answer);
  level.keyboardLetterNum = GetKeyboardLetterNumByLevel(PlayerLevel());
  currentLevel = std::move(level);
  wordChainUIController->InitializeLevel(currentLevel);
}

std::vector<std::string> This::GetRandomizedLetters(const WordChainLevel& level) {
  return LettersFor(level.answer, level.keyboardLetterNum);
}

void This::OnRightAnswer() {
  MinigameAudioController::Instance()->PlayGameSpecificSound("Win");
  wordChainUIController->UpdateSuccessLevelUI();
  Tween::Delay(this, kMarkSeconds, [this] {
    MinigameManager* const session = MinigameManager::Instance();
    if (!session) return;
    session->HandleLevelComplete();
    InitializeLevel(GetNewLevel());
  });
}

void This::OnWrongAnswer() {
  MinigameAudioController::Instance()->PlayGameSpecificSound("Lose");
  wordChainUIController->UpdateFailedLevelUI();
  Tween::Delay(this, kMarkSeconds, [this] { wordChainUIController->ShowWholeAnswer(); });
  Tween::Delay(this, kFailSeconds, [] {
    if (auto* const session = MinigameManager::Instance()) session->HandleLevelFailed();
  });
}

}  // namespace KVQ::Minigames::WordChain
