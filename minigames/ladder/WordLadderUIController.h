#pragma once
// The screen of Word Ladder: the task, the word with the rungs that led to it, and a keyboard that
// shows only the letters that fit.

#include "app/KestrelSingleton.h"
#include "minigames/ladder/WordLadderLetter.h"

namespace KVQ::Minigames::Ladder {

struct WordLadderLevel;

class WordLadderUIController : public KestrelSingleton<WordLadderUIController> {
 public:
  Ref<SceneObject> container, chosenWordRoot, Arrow, checkMark, crossMark;
  SceneObject *chosenWord = nullptr, *keyboardLetter = nullptr;  // templates
  Ref<Label> levelTitle;
  Ref<Label> advice;  // where the keys are, while there are none
  std::vector<Ref<SceneObject>> keyboardContainers;
  std::vector<Ref<Label>> foundWords;  // from the top rung down
  Ref<Ladder::FlyKeyBoardLetter> FlyKeyBoardLetter;
  SpriteRef chosenLetterSprite, unChosenLetterSprite;

  std::vector<Ref<WordLadderKeyboardLetter>> keyboardLetters;  // A to Z
  std::vector<Ref<WordLadderLetter>> chosenLetters;
  Ref<WordLadderLetter> chosenLetter;
  Ref<WordLadderKeyboardLetter> itemClicked;
  bool initialized = false;

  void Initialize();
  void StartLevel(const WordLadderLevel& level);
  void SetupChosenLetters(const WordLadderLevel& level);
  void RestChosenLetters();
  void RestFoundWord();
  void HideKeyboard();
  void ToggleUI(bool state);

  void LetterChosen(int clickedIndex);
  void SubmitLetter(WordLadderKeyboardLetter* item);
  std::string CalculateWord(const WordLadderKeyboardLetter* toCalculate) const;
  void ValidWord(const WordLadderLevel& level);
  void WordAlreadyUsed(const std::string&) {}  // no key leads to one
  void UpdateFoundWords(const WordLadderLevel& level);
  void LevelComplete(bool victory);

 protected:
  void InitKestrelSingleton() override { Initialize(); }

 private:
  Routine MoveArrow(float x);
  void LandLetter();

  RoutineHandle arrowMove;
};

}  // namespace KVQ::Minigames::Ladder
