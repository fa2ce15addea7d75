#pragma once
// What the managers of games share in which one hidden word is spelled from a handful of keys: how
// far the answer has come and whether it is right, the order of hints, the keys, and the pool from
// which levels are drawn.

#include "common/RandomSet.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "minigames/frame/Round.h"

#include <array>
#include <string>
#include <vector>

namespace KVQ::Minigames {

class SpellingScreen;

class SpellingRules : public Round {
 public:
  static constexpr float kMarkSeconds = 0.5f;  // from the judgement to the next level or the answer
  static constexpr float kFailSeconds = 1.5f;  // from the judgement to the offer to continue
  static const std::array<std::string, 26> vocabulary;

  int answerProgress = 0;      // the next place to fill, hinted ones before it counted
  std::vector<int> hintOrder;  // the places that no hint has shown yet
  RandomSet randomSet;         // the levels not yet drawn in this cycle

  static Decimal hintCost();
  static int GetKeyboardLetterNumByLevel(int levelIndex);
  bool ShouldShowFTUX() const { return inMinigameFramework && PlayerLevel() == 0; }
  static void QuitGame();

  const std::vector<std::string>& answerLetters() const { return answerLetters_; }
  // Judges an answer that is complete, once a level.
  void CheckAnswerCorrect(std::string_view answer);

 protected:
  ~SpellingRules() = default;

  // The rows of a word file. None, and an error in the log, unless each has three cells or more.
  static Json ReadRows(std::string_view path);
  // The word's letters in their order, and after them any others up to so many.
  static std::vector<std::string> LettersFor(std::string_view word, int keyboardLetterNum);

  void BeginWord(std::string_view word);
  virtual SpellingScreen& screen() const = 0;
  virtual void OnAnswer(bool right) { (void)right; }
  virtual void RevealAnswer();  // after a wrong one

  void GiveWay(Window window) override;
  DriverAnswer Solve(Hands& hands, int moves) override;

 private:
  std::vector<std::string> answerLetters_;
};

}  // namespace KVQ::Minigames
