/*
 * Supplies the word quiz with its words and passes results to its screen, while the spelling
 * itself is left to SpellingRules. OnStart reads the list and starts play; GetNewLevel draws a
 * level and InitializeLevel makes it current and shows it. randomSet alone decides which word
 * comes next: trackedLevels and removedLevels only follow along for the text of ReturnWordPool.
 */
#include "minigames/quiz/WordQuizManager.h"

#include "minigames/frame/Minigame.h"
#include "minigames/quiz/WordQuizUIController.h"

#include <algorithm>

namespace KVQ::Minigames::WordQuiz {

DESCRIBE(WordQuizManager, Component) {
  REQUIRED(wordQuizUIController);
}

static const Minigame quiz(110, {.id = "WordQuiz",
                                 .name = "Word Quiz",
                                 .scene = "minigame_quiz",
                                 .sprite = "Icon_WordQuiz",
                                 .unlockLevel = 20,
                                 .dlcPack = "quiz",
                                 .deeplinkIndex = 3});

// A definition with commas may arrive cut into several cells, so all from the third on are joined
// again: "a small and furry pet" with its quotes, split in two, comes back as one text.
WordQuizLevel WordQuizLevel::FromRow(const Json& row) {
  std::string text = row[2].Text();
  for (size_t cell = 3; cell < row.size(); ++cell) text += "," + row[cell].Text();
  // Quotes are removed only when the definition was cut; in a whole one they may belong to the
  // text.
  if (row.size() > 3) std::erase(text, '"');
  std::erase(text, '\t');
  std::erase(text, '\n');
  return {ToUpper(row[0].Text()), Trim(text)};
}

std::string WordQuizLevel::ToString() const {
  return Format("Word: {0} | Definition: {1} | KeyboardLetterNum | {2}", word, definition,
                keyboardLetterNum);
}

void WordQuizManager::OnStart() {
  for (const Json& row : ReadRows("minigames/WordQuiz/word_data"))
    allLevels.push_back(WordQuizLevel::FromRow(row));
  // Leaves before a range of 0 to -1 is made and before play starts with nothing to ask.
  if (allLevels.empty()) return;
  // The numbers are places in allLevels, so that list must not change after this.
  randomSet.addIntRange(0, int(allLevels.size()) - 1);
  trackedLevels = allLevels;
  Play();
}

// ---- levels ----

WordQuizLevel WordQuizManager::GetNewLevel() {
  // Once each place has been drawn, the set and both debug lists start over together.
  if (randomSet.remainingCount() == 0) {
    randomSet.reset();
    removedLevels.clear();
    trackedLevels = allLevels;
  }
  // A word is moved only when the next one is drawn, so the word in play still counts as open.
  // hasAdded is false until a first level exists, which keeps the blank currentLevel out.
  if (hasAdded) TrackRemovedLevel(currentLevel);
  return allLevels[randomSet.roll()];
}

void WordQuizManager::TrackRemovedLevel(const WordQuizLevel& level) {
  const auto open = std::ranges::find(trackedLevels, level.word, &WordQuizLevel::word);
  // A word no longer open is left alone, so it is not listed as used twice.
  if (open == trackedLevels.end()) return;
  removedLevels.push_back(level);
  trackedLevels.erase(open);
}

void WordQuizManager::InitializeLevel(WordQuizLevel level) {
  BeginWord(level.word);
  // The key count must be set before the screen gets the level, since GetRandomizedLetters reads
  // it from there. The move comes after the last use of level.
  level.keyboardLetterNum = GetKeyboardLetterNumByLevel(PlayerLevel());
  hasAdded = true;
  currentLevel = std::move(level);
  wordQuizUIController->InitializeLevel(currentLevel);
}

std::vector<std::string> WordQuizManager::GetRandomizedLetters(const WordQuizLevel& level) {
  return LettersFor(level.word, level.keyboardLetterNum);
}

// ---- the answer ----

SpellingScreen& WordQuizManager::screen() const {
  return *wordQuizUIController;
}

void WordQuizManager::OnAnswer(bool right) {
  // Adds 1 for a wrong answer and 0 for a right one.
  _continuesUsed += !right;
  right ? wordQuizUIController->Cheer() : wordQuizUIController->ShakeHead();
}

void WordQuizManager::RevealAnswer() {
  wordQuizUIController->UpdateFailedLevelUI(false);
  SpellingRules::RevealAnswer();
}

// ---- for the frame ----

void WordQuizManager::OnRestartFromCheckpoint() {
  // Reset ahead of the base class's restart, so nothing that restart does counts on from the old
  // run.
  _continuesUsed = 0;
  SpellingRules::OnRestartFromCheckpoint();
}

void WordQuizManager::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Continues Used", _continuesUsed);
}

// ---- for the debug panel ----

std::string WordQuizManager::ReturnWordPool() const {
  std::string text = "CURRENT LEVEL POOL\n";
  for (const WordQuizLevel& level : trackedLevels)
    text += Format("Word: <color=#F2240D>{0}</color>\n", level.word);
  text += "WORD GRAVEYARD\n";
  for (const WordQuizLevel& level : removedLevels)
    text += Format("Used Word: <color=#F2240D>{0}</color>\n", level.word);
  return text;
}

}  // namespace KVQ::Minigames::WordQuiz
