#pragma once
// A thing of an event that sits on a cell of the word board, such as a die, a key or a ball. It is
// won by finding the word of its line, moves on with each other word or a hint on its letter, and
// is lost at the end of the line. It never shares a line or a cell with another, nor hides a
// letter. Its handler says when one is due, pays for it, and keeps its place with the progress of
// its event, or a restart would take it away:
//
//   void DiceHandler::OnWordRegionLoaded() {
//     if (!IsDue()) return;
//     die = progress.line < 0 ? CellThing::Place(*this, {})
//                             : CellThing::PlaceAt(*this, {}, progress.line, progress.cell);
//     if (!die) return;
//     KeepPlace();
//     die->moved.Add(this, &DiceHandler::KeepPlace);
//     die->collected.Add(this, &DiceHandler::AddRoll);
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

  CellThingRules rules_;
  Ref<Object> owner_;
  Ref<WordRegion> board_;
  int line_ = 0, cell_ = 0;
  bool onBoard_ = true;
  bool besideLetter_ = false;  // its cell was shown when it came
  bool mustMove_ = false;
};
