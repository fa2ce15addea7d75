#include "minigames/memory/WordMemoryManager.h"

#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "minigames/memory/WordMemoryUIController.h"

namespace KVQ::Minigames::WordMemory {

DESCRIBE(WordMemoryManager, Component) {
  REQUIRED(uiController);
}

static const Minigame memory(130, {.id = std::string(WordMemoryManager::MINIGAME_NAME),
                                   .name = "Word Pairs",
                                   .scene = "minigame_memory",
                                   .sprite = "Icon_WordMemory",
                                   .unlockLevel = 45,
                                   .dlcPack = "memory",
                                   .deeplinkIndex = 8});

static void Hear(std::string_view sound) {
  MinigameAudioController::Instance()->PlayGameSpecificSound(sound);
}

void WordMemoryManager::InitKestrelSingleton() {
  wordMemoryParser.emplace();
  const Json history = Json::Parse(Prefs::GetString(usedCategoriesKey, "[]")).value_or(Json());
  for (const Json& name : history) usedCategories.push_back(name.Text());
}

void WordMemoryManager::OnStart() {
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) return Log::Error("WordMemory: No Minigame Manager");
  session->OnRestartMinigame.Add(this, &WordMemoryManager::OnRestartFromCheckpoint);
  session->OnContinueMinigame.Add(this, &WordMemoryManager::HandleContinue);
  session->OnCheckpointRankUpContinue.Add(this, &WordMemoryManager::StartGame);
  MinigameAudioController::Instance()->StartMusic();
  StartGame();
}

// ---- dealing ----

void WordMemoryManager::StartGame() {
  StopAllRoutines();
  MinigameManager& session = *MinigameManager::Instance();
  GenerateLevelData(session.currentPlayerLevel);
  session.livesOfAContinue = maxLives;
  Locked = true;
  card1 = card2 = -1;
  cardsRemaining = int(levelWords.size());
  canPlay = cardsRemaining > 0;
  if (!canPlay) return MinigamesUIController::Instance()->ShowLevelLoadError();
  uiController->LoadLevel(maxLives, lives, pairs, levelWords);
}

// One that was not dealt lately; if all large enough were, the one longest ago.
std::string WordMemoryManager::DrawCategory() const {
  const auto& words = wordMemoryParser->wordDataSource;
  const auto suffices = [&](const std::string& name) {
    return words.contains(name) && std::ssize(words.at(name)) >= pairs;
  };
  std::vector<std::string> categories;
  for (const auto& [name, list] : words)
    if (suffices(name) && !std::ranges::count(usedCategories, name)) categories.push_back(name);
  if (!categories.empty()) return Random().Pick(categories);
  const auto oldest = std::ranges::find_if(usedCategories, suffices);
  return oldest == usedCategories.end() ? "" : *oldest;
}

void WordMemoryManager::GenerateLevelData(int level) {
  constexpr size_t kRemembered = 50;
  const WordMemoryLevel data = wordMemoryParser->GetWordMemoryLevelData(level);
  maxLives = lives = data.lives;
  pairs = data.pairs;
  levelWords.clear();
  const std::string category = DrawCategory();
  if (category.empty()) return Log::Error("not enough words to make ", pairs, " pairs.");

  std::vector<std::string>& words = wordMemoryParser->wordDataSource[category];
  Random().Shuffle(words);
  for (int card = 0; card < 2 * pairs; ++card) levelWords.push_back(words[card / 2]);
  Random().Shuffle(levelWords);

  std::erase(usedCategories, category);
  usedCategories.push_back(category);
  while (usedCategories.size() > kRemembered) usedCategories.erase(usedCategories.begin());
  Json history;
  for (const std::string& name : usedCategories) history.Add(name);
  Prefs::SetString(usedCategoriesKey, history.Write());
}

// ---- playing ----

bool WordMemoryManager::CanPlay() const {
  return !Locked && canPlay && !IsHeld();
}

void WordMemoryManager::FaceUpCard(int index) {
  if (card1 < 0) {
    card1 = index;
    return;
  }
  Locked = true;
  card2 = index;
  StartRoutine(Resolve(std::exchange(card1, -1), std::exchange(card2, -1)));
}

Routine WordMemoryManager::Resolve(int first, int second) {
  const bool match = levelWords[first] == levelWords[second];
  match ? cardsRemaining -= 2 : --lives;
  canPlay = cardsRemaining > 0 && lives > 0;
  if (!match) uiController->SetLives(lives, maxLives);
  Hear(match ? "Correct" : "Wrong");
  if (match)
    co_await uiController->DelayHidePair(first, second);
  else
    co_await uiController->DelayFaceDownPair(first, second);
  Locked = false;
  if (lives == 0) HandleFailed();
  if (cardsRemaining > 0) co_return;

  Log::Info("You win!");
  Hear("Win");
  uiController->HandleComplete();
  co_await uiController->Playing(1);
  if (!MinigameManager::Instance()->HandleLevelComplete())
    After(0, "deal", {this, &WordMemoryManager::StartGame});
}

void WordMemoryManager::HandleFailed() {
  Hear("Lose");
  MinigameManager::Instance()->HandleLevelFailed();
}

}  // namespace KVQ::Minigames::WordMemory
