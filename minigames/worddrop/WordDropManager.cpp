#include "minigames/worddrop/WordDropManager.h"

#include "app/support/CompanyDevices.h"
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/worddrop/IceCreamController.h"
#include "minigames/worddrop/WordDropController.h"
#include "minigames/worddrop/WordDropUIController.h"

namespace KVQ::Minigames::WordDrop {

using This = WordDropManager;
static const auto described = Describe<This, Component>("WordDropManager")
                                  .Required("failButton", &This::failButton)
                                  .Required("addLifeButton", &This::addLifeButton)
                                  .Required("wordDropController", &This::wordDropController)
                                  .Required("iceCreamController", &This::iceCreamController);

static const Minigame wordDrop(60, {.id = "WordDrop",
                                    .name = "Word Drop",
                                    .scene = "minigame_worddrop",
                                    .sprite = "Icon_WordDrop",
                                    .unlockLevel = 35,
                                    .dlcPack = "worddrop",
                                    .deeplinkIndex = 6});

static WordDropUIController& Screen() {
  return *WordDropUIController::Instance();
}

void This::InitKestrelSingleton() {
  Initialize();
  failButton->clicked.Add(this, &This::HandleFail);
  addLifeButton->clicked.Add(this, &This::AddLife);
}

void This::Initialize() {
  constexpr size_t kWordsOfASet = 4;
  MinigameManager& session = *MinigameManager::Instance();
  session.OnRestartMinigame.Add(this, &This::ResetLevel);
  session.OnContinueMinigame.Add(this, &This::OnContinue);
  session.OnCheckpointRankUpContinue.Add(this, &This::OnCheckpointRankContinue);

  const Json file =
      Json::Parse(Resources::Text("minigames/worddrop/word_data").value_or("")).value_or(Json());
  for (const Json& words : file) {
    if (words.size() < kWordsOfASet) continue;
    WordSet& set = parsedWordData.emplace_back();
    for (const Json& word : words) set.push_back(word.Text());
  }
  if (parsedWordData.empty()) return Log::Error("Word Drop has no words");
  randomSet.addIntRange(0, int(parsedWordData.size()) - 1);
}

void This::OnStart() {
  for (const Button* const button : {failButton.get(), addLifeButton.get()})
    button->object()->SetActive(CompanyDevices::CompanyDevice());
  iceCreamController->Init(true);
  Screen().UpdateLivesDisplay(playerLives);
  MinigameAudioController::Instance()->StartMusic();
}

WordDropController* This::GetWordDropController() const {
  return wordDropController;
}

IceCreamController* This::GetIceCreamController() const {
  return iceCreamController;
}

bool This::IsPaused() const {
  const MinigameManager* const session = MinigameManager::Instance();
  return isPaused || awaitsFrame_ || !session || session->IsInterrupted();
}

float This::LevelSpeed() {
  return 5.5f * std::pow(0.99960566f, float(MinigameManager::Instance()->currentPlayerLevel));
}

WordSet This::GetNextLevelData() {
  if (parsedWordData.empty()) return {};
  if (randomSet.remainingCount() == 0) randomSet.reset();
  return parsedWordData[randomSet.roll()];
}

// ---- what happens ----

void This::AddScoop() {
  Screen().UpdateScoopsDisplay(++playerScoops);
}

void This::AddLife() {
  Screen().UpdateLivesDisplay(++playerLives);
}

void This::HandleLevelComplete() {
  awaitsFrame_ = MinigameManager::Instance()->HandleLevelComplete();
  MinigamesCheckpointSlider::Instance()->UpdateUI();
}

void This::HandleFail() {
  if (playerLives == 0) return;
  MinigameAudioController::Instance()->PlayGameSpecificSound("Lose");
  iceCreamController->DeleteWordScoops();
  Screen().UpdateLivesDisplay(--playerLives);
  if (playerLives > 0) return;
  awaitsFrame_ = true;
  MinigameManager::Instance()->HandleLevelFailed();
  Screen().ToggleUI(false);
}

// Scoops that are still in the air would cost a life at once.
void This::OnContinue() {
  wordDropController->RemoveScoops();
  iceCreamController->Init(true);
  playerLives = kLives;
  OnCheckpointRankContinue();
  Screen().UpdateLivesDisplay(playerLives);
  if (auto* const tutorial = WordDropFTUXManager::Instance(); !tutorial->ftux)
    tutorial->RestartFTUX();
}

void This::OnCheckpointRankContinue() {
  awaitsFrame_ = false;
  Screen().ToggleUI(true);
}

}  // namespace KVQ::Minigames::WordDrop
