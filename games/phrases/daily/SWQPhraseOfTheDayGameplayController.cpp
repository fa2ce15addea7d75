#include "games/phrases/daily/SWQPhraseOfTheDayGameplayController.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "games/phrases/daily/SWQPhraseOfTheDayController.h"
#include "games/phrases/play/EntryFee.h"

using This = SWQPhraseOfTheDayGameplayController;
static const auto described =
    Describe<This, SWQGameplayController>("SWQPhraseOfTheDayGameplayController")
        .Function(Localization::ON_LOCALIZE, &This::OnLocalize);

static SWQPhraseOfTheDayController& Daily() {
  return *SWQPhraseOfTheDayController::Instance();
}

void This::Init() {
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
  if (!Daily().SetupLevel(currentGame)) return EntryFee::ExplainNoPhrases();
  Begin();
  if (IsOpen()) TrackLevelStart(true);
}

void This::OnLocalize() {
  MetaGame().LoadScene(SceneType::Lobby, false);
}

void This::RevealAnswer() {
  currentGame.RevealAll();
  Refresh();
  ProcessLevelComplete(false);
}

void This::SpendGems(int gems, std::string_view) {
  SWQGameplayController::SpendGems(gems, "Daily Phrases");
}

void This::ProcessLevelComplete(bool success) {
  phase_ = Phase::kOver;
  Daily().CompleteQuestion(success);
}

void This::UpdateGameSave(const SWQGameplayState* updatedData) {
  Daily().UpdateSavedGame(updatedData);
}
