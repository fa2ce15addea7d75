/*
 * Loads the chains from a table, deals them in random order and hands each to the screen. OnStart
 * fills allLevels and the set of their indices before it calls Play; after that, Begin draws a
 * level and passes it to InitializeLevel. The chain in play is kept in currentLevel.
 */
#include "minigames/chain/WordChainManager.h"

#include "engine/data/Log.h"
#include "minigames/chain/WordChainUIController.h"
#include "minigames/frame/Minigame.h"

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

void WordChainManager::OnStart() {
  // Columns stand in chain order, so the middle one is the answer: FIRE, WORK, SHOP gives word1
  // FIRE, word2 SHOP and answer WORK.
  for (const Json& row : ReadRows("minigames/WordChain/word_data"))
    allLevels.push_back({.word1 = ToUpper(row[0].Text()),
                         .word2 = ToUpper(row[2].Text()),
                         .answer = ToUpper(row[1].Text())});
  // With no chains there is no index to draw, so play never starts.
  if (allLevels.empty()) return;
  randomSet.addIntRange(0, int(allLevels.size()) - 1);
  Log::Info("subscribing to things");
  Play();
}

WordChainLevel WordChainManager::GetNewLevel() {
  if (randomSet.remainingCount() == 0) randomSet.reset();
  return allLevels[randomSet.roll()];
}

void WordChainManager::InitializeLevel(WordChainLevel level) {
  BeginWord(level.answer);
  // Filled in before the move below, because the screen reads the count from currentLevel to build
  // its tiles.
  level.keyboardLetterNum = GetKeyboardLetterNumByLevel(PlayerLevel());
  currentLevel = std::move(level);
  wordChainUIController->InitializeLevel(currentLevel);
}

std::vector<std::string> WordChainManager::GetRandomizedLetters(const WordChainLevel& level) {
  return LettersFor(level.answer, level.keyboardLetterNum);
}

SpellingScreen& WordChainManager::screen() const {
  return *wordChainUIController;
}

}  // namespace KVQ::Minigames::WordChain
