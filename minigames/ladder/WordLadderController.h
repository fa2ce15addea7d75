#pragma once
// The rules of Word Ladder: change a word into another, a letter at a time, through real words.
// Who picks a letter that cannot be changed has lost. There is no clock and no hint.

#include "minigames/frame/Round.h"
#include "minigames/ladder/Rungs.h"

#include <deque>
#include <map>

namespace KVQ::Minigames::Ladder {

struct WordLadderLevel {
  std::string startingWord, requiredWord;
  std::string chosenWord = {};          // the current one
  std::deque<std::string> ladder = {};  // the last ones before it, oldest first

  friend std::string ToText(const WordLadderLevel& level);
};

class WordLadderController : public MinigameRules<WordLadderController> {
 public:
  static constexpr int MAX_WORD_LENGTH = 5, MAX_FOUND_WORDS = 5;

  std::vector<WordLadderLevel> levels;  // not played yet
  std::map<int, WordSet> validWords;    // by length
  WordLadderLevel currentLevel;
  bool initialized = false;

  bool takesTaps() const { return TakesMoves(); }

  void Initialize();
  void LoadLevelDefinitions();
  void LoadWordsLists();
  void StartLevel();
  // Without any, the level is lost.
  std::vector<std::string> GenerateLettersForTappedLetter(int index);
  void SubmitWord(const std::string& chosenWord);
  void ShowWordAlreadyUsed(const std::string& chosenWord);
  void LevelComplete();
  void GameOver();

  void OnStart() override { Initialize(); }

 private:
  bool WasUsed(const std::string& word) const;
  void Begin(int) override { StartLevel(); }
  void GiveWay(Window) override;
  DriverAnswer Solve(Hands& hands, int moves) override;
};

}  // namespace KVQ::Minigames::Ladder
