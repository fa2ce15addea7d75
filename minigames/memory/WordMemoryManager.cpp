/*
 * Deals pairs of equal words from one category and judges the cards that are turned up. StartGame
 * has GenerateLevelData set lives, pairs and words before the screen lays out the cards.
 * FaceUpCard gathers two cards and hands them to Resolve, which counts the match or the lost life
 * and waits while the screen puts the pair away. Cards are known by their index in levelWords, and
 * -1 in card1 or card2 means no card. Locked spans the time in which a pair is being judged.
 */
#include "minigames/memory/WordMemoryManager.h"

#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "minigames/frame/Hands.h"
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

static constexpr float kCheerSeconds = 1;

static void Hear(std::string_view sound) {
  Audio().PlayGameSpecificSound(sound);
}

void WordMemoryManager::InitKestrelSingleton() {
  wordMemoryParser.emplace();
  // The categories dealt earlier outlast the session, oldest first, so that a new start does not
  // bring the same ones again.
  const Json history = Prefs::GetJson(usedCategoriesKey);
  for (const Json& name : history) usedCategories.push_back(name.Text());
}

void WordMemoryManager::OnStart() {
  Play(MINIGAME_NAME);
}

// ---- dealing ----

void WordMemoryManager::StartGame() {
  // A pair still being judged in the last round would otherwise unlock the cards of this one.
  StopAllRoutines();
  GenerateLevelData(PlayerLevel());
  if (auto* const session = MinigameManager::Instance()) session->livesOfAContinue = maxLives;
  Locked = true;
  card1 = card2 = -1;
  cardsRemaining = int(levelWords.size());
  // No category had enough words, so there is nothing to lay out.
  if (cardsRemaining == 0) return MinigamesUIController::Instance()->ShowLevelLoadError();
  uiController->LoadLevel(maxLives, lives, pairs, levelWords);
}

// One that was not dealt lately; if all large enough were, the one longest ago.
std::string WordMemoryManager::DrawCategory() const {
  const auto& words = wordMemoryParser->wordDataSource;
  const auto suffices = [&](const std::string& name) {
    // A remembered name may be gone from the word data, so it is looked up before its size is
    // read.
    return words.contains(name) && std::ssize(words.at(name)) >= pairs;
  };
  std::vector<std::string> categories;
  for (const auto& [name, list] : words)
    if (suffices(name) && !std::ranges::count(usedCategories, name)) categories.push_back(name);
  if (!categories.empty()) return Random().Pick(categories);
  // The history runs from oldest to newest, so the first hit is the one dealt longest ago. An
  // empty result means that no category is large enough.
  const auto oldest = std::ranges::find_if(usedCategories, suffices);
  return oldest == usedCategories.end() ? "" : *oldest;
}

void WordMemoryManager::GenerateLevelData(int level) {
  constexpr size_t kRemembered = 50;
  const WordMemoryLevel data = wordMemoryParser->GetWordMemoryLevelData(level);
  maxLives = lives = data.lives;
  // Must be set before DrawCategory, which measures the categories by it.
  pairs = data.pairs;
  levelWords.clear();
  const std::string category = DrawCategory();
  // levelWords is left empty, which StartGame takes as a failed load.
  if (category.empty()) return Log::Error("not enough words to make ", pairs, " pairs.");

  std::vector<std::string>& words = wordMemoryParser->wordDataSource[category];
  Random().Shuffle(words);
  // Halving the card number gives each word twice: for three pairs, cards 0 to 5 take words 0, 0,
  // 1, 1, 2, 2. DrawCategory has made sure that there are enough.
  for (int card = 0; card < 2 * pairs; ++card) levelWords.push_back(words[card / 2]);
  Random().Shuffle(levelWords);

  // Taking the name out first keeps it in the list once and moves it to the newest end.
  std::erase(usedCategories, category);
  usedCategories.push_back(category);
  while (usedCategories.size() > kRemembered) usedCategories.erase(usedCategories.begin());
  Json history;
  for (const std::string& name : usedCategories) history.Add(name);
  // Saved when dealt, so a round that is not finished counts as well.
  Prefs::SetJson(usedCategoriesKey, history);
}

// ---- playing ----

void WordMemoryManager::FaceUpCard(int index) {
  // The first card just waits for its partner. The same index must not come twice in a row, as the
  // card would match itself.
  if (card1 < 0) {
    card1 = index;
    return;
  }
  Locked = true;
  card2 = index;
  // Both places are emptied as the indices are handed over, so the next card counts as a first one
  // again.
  StartRoutine(Resolve(std::exchange(card1, -1), std::exchange(card2, -1)));
}

Routine WordMemoryManager::Resolve(int first, int second) {
  const bool match = levelWords[first] == levelWords[second];
  // Counted before the wait, so the result is settled while the pair is still on show. With six
  // cards, the third match brings cardsRemaining to 0.
  match ? cardsRemaining -= 2 : --lives;
  if (!match) uiController->SetLives(lives, maxLives);
  Hear(match ? "Correct" : "Wrong");
  // The delay leaves time for the last pair and the cheer after it; a loss waits for the pair
  // alone.
  if (cardsRemaining == 0) Won(WordMemoryUIController::kPairSeconds + kCheerSeconds);
  if (lives == 0) Lost(WordMemoryUIController::kPairSeconds);
  if (match)
    co_await uiController->DelayHidePair(first, second);
  else
    co_await uiController->DelayFaceDownPair(first, second);
  Locked = false;
  // The cheer below is for a won round, once the last pair has been put away.
  if (cardsRemaining > 0) co_return;
  Log::Info("You win!");
  Hear("Win");
  uiController->HandleComplete();
}

void WordMemoryManager::GiveWay(Window window) {
  // The other windows come up without a sound from here.
  if (window == Window::kOffer) Hear("Lose");
}

// ---- for the driver: a move is a pair ----

DriverAnswer WordMemoryManager::Solve(Hands& hands, int moves) {
  for (; moves > 0 && cardsRemaining > 0; --moves) {
    // Cards cannot be turned while a pair is judged, so each move waits for the one before it.
    if (!hands.Await([this] { return CanPlay(); }))
      return DriverAnswer::Error("no card can be turned");
    const auto cards = uiController->cards;
    const auto down = [](const Ref<CardItem>& card) { return !card->faceUp; };
    // A card already turned up has to be matched first. The loop below then touches its partner
    // alone; otherwise it touches both cards of the word.
    const int first = card1 >= 0 ? card1 : (*std::ranges::find_if(cards, down))->index;
    const std::string word = levelWords[first];
    for (const CardItem* const card : cards)
      if (!card->faceUp && levelWords[card->index] == word)
        hands.Touch({card->object()->worldPosition()});
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::WordMemory
