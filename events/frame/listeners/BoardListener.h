#pragma once
// What happens on the word board, for events that derive from this beside WGEventHandler.

#include "engine/scene/Object.h"

#include <memory>
#include <string>
#include <vector>

class Cell;
class GameLevel;
class LineWord;

class BoardListener {
 public:
  virtual std::shared_ptr<GameLevel> getGameLevel(const GameLevel& /*refLevel*/) { return {}; }
  virtual void OnWordRegionLoaded() {}
  virtual void OnPreprocessPlayerTurn(bool /*hintUsage*/, const std::string& /*word*/, LineWord*,
                                      Cell*) {}
  // An answer, in capitals, also one that a hint has completed. Swiped, it is not revealed yet.
  // Extra words do not come here: see events/wordhunt/WordHuntEventBoard.cpp.
  virtual void OnValidWordSubmitted(const std::string& /*word*/) {}
  virtual void OnInvalidWordSubmitted() {}
  virtual void BreakStreak() {}
  virtual void OnAnyHintUsed(bool /*free*/) {}
  virtual void OnSubmitWordWithHints(const std::string& /*word*/) {}
  virtual void OnHintIncompleteWord(const std::string& /*word*/, Cell& /*hintedCell*/) {}
  virtual void OnHintForceMyEventLineWord(const std::vector<Ref<LineWord>>& /*lines*/,
                                          LineWord*& /*word*/, bool /*isPickerHint*/) {}
  virtual bool HasMovingObject() { return false; }  // Nothing calls this yet.
  virtual int GetMovingWordIndex() { return -1; }

 protected:
  ~BoardListener() = default;
};
