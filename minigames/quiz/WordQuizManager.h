#pragma once
// Word Quiz: the owl describes a word, and the player spells it. The manager draws the words.

#include "minigames/frame/spelling/SpellingRules.h"

namespace KVQ::Minigames::WordQuiz {

class WordQuizUIController;

struct WordQuizLevel {
  std::string word, definition;
  int keyboardLetterNum = 0;

  // [word, unused, definition]. More cells are a definition that was cut at its commas.
  static WordQuizLevel FromRow(const Json& row);
  std::string ToString() const;
};

class WordQuizManager : public MinigameRules<WordQuizManager, SpellingRules> {
 public:
  Ref<WordQuizUIController> wordQuizUIController;
  WordQuizLevel currentLevel;
  std::vector<WordQuizLevel> allLevels;
  std::vector<WordQuizLevel> removedLevels, trackedLevels;  // played and open, for the debug panel
  bool hasAdded = false;                                    // a level has begun

  WordQuizLevel GetNewLevel();  // each word once, before any comes again
  void InitializeLevel(WordQuizLevel level);
  static std::vector<std::string> GetRandomizedLetters(const WordQuizLevel& level);
  void TrackRemovedLevel(const WordQuizLevel& level);

  // ---- for the debug panel ----
  std::string ReturnCurrentAnswer() const { return currentLevel.word; }
  std::string ReturnWordPool() const;

  void OnStart() override;

 private:
  void Begin(int) override { InitializeLevel(GetNewLevel()); }
  void OnRestartFromCheckpoint() override;
  void OnAnswer(bool right) override;
  void RevealAnswer() override;
  void Instance_OnInjectTracking(Json& dictionary) override;
  SpellingScreen& screen() const override;

  int _continuesUsed = 0;
};

}  // namespace KVQ::Minigames::WordQuiz
