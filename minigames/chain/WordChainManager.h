#pragma once
// Word Chain: of three words the middle one is hidden, and makes a word or a phrase with each of
// its neighbours (FIRE, WORK, SHOP). The manager draws the chains.

#include "minigames/frame/spelling/SpellingRules.h"

namespace KVQ::Minigames::WordChain {

class WordChainUIController;

struct WordChainLevel {
  std::string word1, word2, answer;
  int keyboardLetterNum = 0;
};

class WordChainManager : public MinigameRules<WordChainManager, SpellingRules> {
 public:
  Ref<WordChainUIController> wordChainUIController;
  WordChainLevel currentLevel;
  std::vector<WordChainLevel> allLevels;

  WordChainLevel GetNewLevel();  // each chain once, before any comes again
  void InitializeLevel(WordChainLevel level);
  static std::vector<std::string> GetRandomizedLetters(const WordChainLevel& level);

  void OnStart() override;

 private:
  void Begin(int) override { InitializeLevel(GetNewLevel()); }
  SpellingScreen& screen() const override;
};

}  // namespace KVQ::Minigames::WordChain
