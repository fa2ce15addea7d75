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

void SWQPhraseOfTheDayGameplayController::SpendGems(int gems, std::string_view) {
  SWQGameplayController::SpendGems(gems, "Daily Phrases");
}

void SWQPhraseOfTheDayGameplayController::ProcessLevelComplete(bool success) {
  phase_ = Phase::kOver;
  SWQPhraseOfTheDayController::Instance()->CompleteQuestion(success);
}

void SWQPhraseOfTheDayGameplayController::UpdateGameSave(const SWQGameplayState* updatedData) {
  SWQPhraseOfTheDayController::Instance()->UpdateSavedGame(updatedData);
}
