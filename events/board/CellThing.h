#pragma once
// A thing of an event that sits on a cell of the word board, such as a die, a key or a ball. It is
// won by finding the word of its line, moves on with each other word or a hint on its letter, and
// is lost at the end of the line. It never shares a line or a cell with another, nor hides a
// letter. Its handler says when one is due, and pays for it:
//
//   void DiceHandler::OnWordRegionLoaded() {
//     const CellThingRules rules{.key = "dice_on_board"};
//     die = CellThing::Restore(*this, rules);
//     if (!die && !CellThing::WasOnThisBoard(rules) && Due()) die = CellThing::Place(*this, rules);
//     if (die) die->collected.Add(this, &DiceHandler::AddRoll);
//   }
//
// For more than that, derive, and put the subclass on a template of your own. The owner may then be
// something else than an event.

#include "engine/scene/Component.h"

class Cell;
class LineWord;
class WGEventHandler;
class WordRegion;

struct CellThingRules {
  // Of the settings, under which its place outlives a restart. Empty: it does not.
  std::string key;
  // As it comes, it wears the picture and colour of its event.
  std::string look = "events/board/cellThing";

  // Among the lines that are free and not yet found.
  enum Line {
    kAnyLine,
    kFirstLetterHidden,
    kMiddleOfCommonestLength,  // and only while no word is found
  } line = kAnyLine;
  enum Start { kFirstHidden, kMiddle } start = kFirstHidden;

  bool stopsOnLetters = false;     // it does not skip the cells that are shown
  bool changesLine = false;        // at the end of its line, where there is another
  bool wonByCrossingWord = false;  // that covers its cell
  bool movesWithWords = true;      // else its owner says when, with MoveSoon
};

class CellThing : public Component {
 public:
  // None when no line suits it.
  static CellThing* Place(Object& owner, const CellThingRules& rules);
  static CellThing* PlaceAt(Object& owner, const CellThingRules& rules, int line, int cell);
  // Where it was on this very board; none when it was never there, or is won or lost.
  static CellThing* Restore(Object& owner, const CellThingRules& rules);
  static bool WasOnThisBoard(const CellThingRules& rules);
  static std::vector<CellThing*> AllOnBoard();

  // Each in the frame of the word or hint, so what listeners write is saved with the board. After
  // the first two it only has its way out to go.
  Event<> collected, lost, moved;

  bool onBoard() const { return onBoard_; }
  int lineIndex() const { return onBoard_ ? line_ : -1; }
  int cellIndex() const { return cell_; }
  LineWord* line() const;
  Cell* cell() const;
  void MoveSoon() { mustMove_ = true; }  // at the end of this frame, with the word on the board
  void Remove();                         // without a word; it also goes by itself with its event

  void OnLateUpdate() override;

 protected:
  virtual Routine FlyAway();      // when it is won: to its event's button
  WGEventHandler* owner() const;  // none when it belongs to no event
  void OnWordSubmitted(const std::string& word, bool extra);

 private:
  void MoveOn();
  void SitOn(int line, int cell);
  void Leave(bool won);
  Routine LeaveInStyle(bool won);
  void Save() const;

  CellThingRules rules_;
  Ref<Object> owner_;
  Ref<WordRegion> board_;
  int line_ = 0, cell_ = 0;
  bool onBoard_ = true;
  bool besideLetter_ = false;  // its cell was shown when it came
  bool mustMove_ = false;
};
