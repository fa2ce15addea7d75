#pragma once
// Word Chain: of three words the middle one is hidden, and makes a word or a phrase with each of
// its neighbours (FIRE, WORK, SHOP). The manager draws the chains and tells the frame how each
// ended.

#include "app/KestrelSingleton.h"
#include "minigames/frame/spelling/SpellingRules.h"

namespace KVQ::Minigames::WordChain {

class WordChainUIController;

struct WordChainLevel {
  std::string word1, word2, answer;
  int keyboardLetterNum = 0;
};

class WordChainManager : public KestrelSingleton<WordChainManager>, public SpellingRules {
 public:
  Ref<WordChainUIController> wordChainUIController;
  WordChainLevel currentLevel;
  std::vector<WordChainLevel> allLevels;

  WordChainLevel GetNewLevel();  // each chain once, before any comes again
  void InitializeLevel(WordChainLevel level);
  static std::vector<std::string> GetRandomizedLetters(const WordChainLevel& level);

  void HandleContinue() { InitializeLevel(GetNewLevel()); }
  void OnRestartFromCheckpoint() { InitializeLevel(GetNewLevel()); }

  void OnStart() override;

 private:
  void OnRightAnswer() override;
  void OnWrongAnswer() override;
};

}  // namespace KVQ::Minigames::WordChain
