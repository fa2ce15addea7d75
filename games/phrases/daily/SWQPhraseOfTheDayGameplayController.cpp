/*
 * Runs one daily phrase on top of the shared gameplay controller. SWQPhraseOfTheDayController
 * supplies the state, stores it and counts the answer. A solved phrase is counted in OnSolved and
 * a failed one in ProcessLevelComplete, with phase_ telling the two apart.
 */
#include "games/phrases/daily/SWQPhraseOfTheDayGameplayController.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "games/phrases/play/EntryFee.h"

DESCRIBE(SWQPhraseOfTheDayGameplayController, SWQGameplayController) {
  Function(Localization::ON_LOCALIZE, &SWQPhraseOfTheDayGameplayController::OnLocalize);
}

void SWQPhraseOfTheDayGameplayController::Init() {
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
  if (!SWQPhraseOfTheDayController::Instance()->SetupLevel(currentGame))
    return EntryFee::ExplainNoPhrases();
  Begin();
  if (IsOpen()) TrackLevelStart(true);
}

void SWQPhraseOfTheDayGameplayController::OnLocalize() {
  MetaGame().LoadScene(SceneType::Lobby, false);
}

void SWQPhraseOfTheDayGameplayController::RevealAnswer() {
  currentGame.RevealAll();
  Refresh();
  ProcessLevelComplete(false);
}

// With its last letter, before the celebration: the player may leave during that.
void SWQPhraseOfTheDayGameplayController::OnSolved() {
  phase_ = Phase::kOver;
  SWQPhraseOfTheDayController::Instance()->CountAnswer(true);
}

void SWQPhraseOfTheDayGameplayController::ProcessLevelComplete(bool success) {
  // std::exchange closes the phrase and tells whether it was still open. After OnSolved it is
  // already kOver, so the right answer is not counted and paid a second time; a revealed one that
  // is still open is counted here as wrong.
  if (std::exchange(phase_, Phase::kOver) != Phase::kOver)
    SWQPhraseOfTheDayController::Instance()->CountAnswer(success);
  SWQPhraseOfTheDayController::Instance()->CompleteQuestion(success);
}

void SWQPhraseOfTheDayGameplayController::UpdateGameSave(const SWQGameplayState* updatedData) {
  SWQPhraseOfTheDayController::Instance()->UpdateSavedGame(updatedData);
}
