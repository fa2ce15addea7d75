/*
 * Keeps the lives and the count of caught scoops, and deals out the word sets.
 * InitKestrelSingleton reads the sets, which has to happen before WordDropController asks for one
 * through GetNextLevelData; if there are none, it gets an empty set and drops nothing. Misses come
 * in through HandleFail, which takes lives until the round is lost, and OnContinue sets the round
 * going again with full lives.
 */
#include "minigames/worddrop/WordDropManager.h"

#include "app/support/CompanyDevices.h"
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/worddrop/IceCreamController.h"
#include "minigames/worddrop/WordDropController.h"
#include "minigames/worddrop/WordDropUIController.h"

namespace KVQ::Minigames::WordDrop {

DESCRIBE(WordDropManager, Component) {
  REQUIRED(failButton, addLifeButton, wordDropController, iceCreamController);
}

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

void WordDropManager::InitKestrelSingleton() {
  constexpr size_t kWordsOfASet = 4;
  failButton->clicked.Add(this, &WordDropManager::HandleFail);
  addLifeButton->clicked.Add(this, &WordDropManager::AddLife);
  const Json file =
      Json::Parse(Resources::Text("minigames/worddrop/word_data").value_or("")).value_or(Json());
  for (const Json& words : file) {
    // The controller takes four scoops from each set, so a shorter one could run out of words to
    // draw. The number has to match kScoopsOfASet there.
    if (words.size() < kWordsOfASet) continue;
    WordSet& set = parsedWordData.emplace_back();
    for (const Json& word : words) set.push_back(word.Text());
  }
  if (parsedWordData.empty()) return Log::Error("Word Drop has no words");
  randomSet.addIntRange(0, int(parsedWordData.size()) - 1);
}

void WordDropManager::OnStart() {
  for (const Button* const button : {failButton.get(), addLifeButton.get()})
    button->object()->SetActive(CompanyDevices::CompanyDevice());
  Play();
}

IceCreamController* WordDropManager::GetIceCreamController() const {
  return iceCreamController;
}

float WordDropManager::LevelSpeed() {
  // Each level shortens the fall a little: 5.5 seconds at level 0, about 3.7 at level 1000. After
  // the lesson the gaps between scoops shrink with it, as the controller derives them from this
  // value.
  return 5.5f * std::pow(0.99960566f, float(MinigameManager::Instance()->currentPlayerLevel));
}

WordSet WordDropManager::GetNextLevelData() {
  if (parsedWordData.empty()) return {};
  if (randomSet.remainingCount() == 0) randomSet.reset();
  return parsedWordData[randomSet.roll()];
}

// ---- what happens ----

void WordDropManager::AddScoop() {
  // The lesson reads this count: at 0 it sends a correct scoop, from 1 on the wrong one.
  Screen().UpdateScoopsDisplay(++playerScoops);
}

void WordDropManager::AddLife() {
  Screen().UpdateLivesDisplay(++playerLives);
}

void WordDropManager::HandleFail() {
  // Once the round is decided, a further miss makes no sound and takes no life.
  if (decided()) return;
  Audio().PlayGameSpecificSound("Lose");
  iceCreamController->DeleteWordScoops();
  Screen().UpdateLivesDisplay(--playerLives);
  if (playerLives == 0) Lost();
}

void WordDropManager::GiveWay(Window window) {
  if (window == Window::kOffer) Screen().ToggleUI(false);
}

void WordDropManager::Begin(int) {
  Screen().ToggleUI(true);
}

// Scoops that are still in the air would cost a life at once.
void WordDropManager::OnContinue() {
  wordDropController->RemoveScoops();
  iceCreamController->Init(true);
  playerLives = kLives;
  Screen().ToggleUI(true);
  Screen().UpdateLivesDisplay(playerLives);
  // An unfinished lesson begins its wait anew with another set. Scoops caught before still count,
  // so after a first catch it goes on with the wrong word.
  if (auto* const tutorial = WordDropFTUXManager::Instance(); !tutorial->ftux)
    tutorial->RestartFTUX();
}

}  // namespace KVQ::Minigames::WordDrop
