#pragma once
// How features follow the play on the word board. Each adds one of its functions, once the board is
// there; added twice, it is called once, and never after its owner is gone:
//
//   WordRegion::instance()->addOnWordFoundAction(this, &PiggyBank::OnWordFound);

#include "engine/data/Geometry.h"
#include "engine/scene/Callback.h"

#include <memory>
#include <string>
#include <utility>

class Cell;
class GameLevel;
class LineWord;

class WordRegionHooks {
 public:
  using Word = const std::string&;
  using Level = const std::shared_ptr<GameLevel>&;

  // ---- before anything else happens ----
  // A word: (false, word, none, none). A hint: (true, "", line, cell).
  void addOnPreprocessPlayerTurnAction(auto... listener) {
    OnPreprocessPlayerTurn.AddOnce(listener...);
  }

  // ---- words ----
  // One that counts: (word, is it an extra word). An answer's line is not revealed yet.
  void addOnValidWordSubmittedAction(auto... listener) {
    OnValidWordSubmitted.AddOnce(listener...);
  }
  // A wrong one of three letters or more.
  void addOnInvalidWordSubmittedAction(auto... listener) {
    OnInvalidWordSubmitted.AddOnce(listener...);
  }
  void addOnExtraWordFoundAction(auto... listener) { onExtraWordFoundAction.AddOnce(listener...); }
  // An answer, by swiping or by a hint that completed it.
  void addOnWordFoundAction(auto... listener) { onWordFoundAction.AddOnce(listener...); }
  void removeOnWordFoundAction(auto... listener) { onWordFoundAction.Remove(listener...); }

  // ---- hints ----
  // (answer, index of the cell, was it free, was the cell picked)
  void addOnHintedUsedAction(auto... listener) { OnHintedUsed.AddOnce(listener...); }
  // Where the cell is in the world.
  void addOnHintUsedAtLocation(auto... listener) { onHintUsedAtLocation.AddOnce(listener...); }

  // ---- the level ----
  // The lines stand, nothing is checked yet.
  void addOnLevelLoadedAction(auto... listener) { OnLevelLoaded.AddOnce(listener...); }
  // Once, a frame after that.
  void addOnLevelLoadCompleteAction(auto... listener) {
    onLevelLoadCompleteAction.AddOnce(listener...);
  }
  Event<>& LevelLoadComplete() { return onLevelLoadCompleteAction; }
  // All is found; blockers may still hold the level.
  void addOnBeforeLevelCompleteAction(auto... listener) {
    OnBeforeLevelComplete.AddOnce(listener...);
  }
  // It is settled, once a level.
  void addOnLevelCompleteAction(auto... listener) { OnLevelComplete.AddOnce(listener...); }

  // ---- told by the board and by hints ----
  void NotifyPreprocessPlayerTurn(bool isHint, Word word, LineWord* line, Cell* cell) {
    OnPreprocessPlayerTurn(isHint, word, line, cell);
  }
  void NotifyWordSubmitted(Word word, bool valid, bool isExtra) {
    valid ? OnValidWordSubmitted(word, isExtra) : OnInvalidWordSubmitted();
  }
  void NotifyHintUsed(Word answer, int cellIndex, bool free, bool isPicker) {
    OnHintedUsed(answer, cellIndex, free, isPicker);
  }
  void NotifyLevelLoaded(Level level) { OnLevelLoaded(level); }
  void NotifyBeforeLevelComplete(Level level) { OnBeforeLevelComplete(level); }
  void NotifyLevelComplete(Level level) { std::exchange(OnLevelComplete, {})(level); }

 protected:
  Event<bool, Word, LineWord*, Cell*> OnPreprocessPlayerTurn;
  Event<Word, bool> OnValidWordSubmitted;
  Event<> OnInvalidWordSubmitted;
  Event<Word> onExtraWordFoundAction, onWordFoundAction;
  Event<Word, int, bool, bool> OnHintedUsed;
  Event<Vec2> onHintUsedAtLocation;
  Event<Level> OnLevelLoaded, OnBeforeLevelComplete, OnLevelComplete;
  Event<> onLevelLoadCompleteAction;
};
