/*
 * Puts the things of events on cells of the word board, moves them along and takes them off. Place
 * picks a line and PlaceAt creates the thing there. A submitted word either wins it at once or
 * marks it to move; OnLateUpdate settles that mark, and letters from other sources, at the end of
 * the frame. Leave and Remove both clear onBoard_, which frees the line and cell before the object
 * is gone.
 */
#include "events/board/CellThing.h"

#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/frame/kit/EventLook.h"
#include "ui/audio/Play.h"
#include "words/board/BoardHooks.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <algorithm>

DESCRIBE(CellThing, Component) {}

static const Step occupies(kWordGames, BoardHooks::Get().occupiedLines, 30,
                           [](const WordRegionBase&, std::vector<int>& taken) {
                             for (const CellThing* const thing : CellThing::AllOnBoard())
                               taken.push_back(thing->lineIndex());
                           });

// Looks through the children of the cells, so no list has to be kept in step. A crossword cell
// belongs to two lines and is visited twice; comparing the line counts its thing once. Things on
// their way out are skipped.
std::vector<CellThing*> CellThing::AllOnBoard() {
  const WordRegion* const board = WordRegion::instance();
  if (!board) return {};
  std::vector<CellThing*> things;
  for (const LineWord* const line : board->lines)
    for (const Cell* const cell : line->cells)
      for (SceneObject* const child : cell->object()->children())
        if (auto* const thing = child->Get<CellThing>())
          if (thing->onBoard_ && thing->line() == line) things.push_back(thing);
  return things;
}

WGEventHandler* CellThing::owner() const {
  // Null both for an owner that is gone and for one that is not an event.
  return dynamic_cast<WGEventHandler*>(owner_.get());
}

LineWord* CellThing::line() const {
  return board_->lines[line_];
}

Cell* CellThing::cell() const {
  return line()->cells[cell_];
}

// ---- finding a place ----

// In a crossword, the thing of another line may sit there.
static bool IsTaken(const Cell* cell) {
  return std::ranges::any_of(CellThing::AllOnBoard(),
                             [cell](const CellThing* thing) { return thing->cell() == cell; });
}

// From that cell on; -1 for none.
static int FreeCell(const LineWord& line, int from, bool shownToo) {
  // With the first two of five cells shown and no things about, a search from 0 gives 2, or 0 when
  // shown cells count too.
  for (int i = from; i < std::ssize(line.cells); ++i)
    if ((shownToo || !line.cells[i]->isShown) && !IsTaken(line.cells[i])) return i;
  return -1;
}

static int StartCell(const LineWord& line, const CellThingRules& rules) {
  // Five letters start at index 2, and so do six. The search runs only forward, so a line whose
  // hidden cells all lie before its middle gives -1.
  const bool middle = rules.start == CellThingRules::kMiddle;
  return FreeCell(line, middle ? static_cast<int>((line.cells.size() - 1) / 2) : 0, false);
}

// -1 for none.
static int ChooseLine(const WordRegion& board, const CellThingRules& rules, int besides = -1) {
  using enum CellThingRules::Line;
  std::vector<int> suited = board.getAvailableLineIndices();
  std::erase_if(suited, [&](int index) {
    const LineWord& line = *board.lines[index];
    return index == besides || line.isShown || StartCell(line, rules) < 0 ||
           (rules.line == kFirstLetterHidden && FreeCell(line, 0, false) != 0);
  });
  if (suited.empty()) return -1;
  if (rules.line != kMiddleOfCommonestLength) return Random().Pick(suited);

  if (std::ranges::any_of(board.lines, &LineWord::isShown)) return -1;
  const auto length = [&](int index) { return board.lines[index]->cells.size(); };
  // Pairs compare by count and then by length. For lengths 4, 5, 5, 6, 6 both 5 and 6 occur twice,
  // so 6 wins; of the two lines left, index (2 - 1) / 2 = 0 takes the first.
  const auto peers = [&](int index) {  // of two as common, the longer
    return std::pair(std::ranges::count(suited, length(index), length), length(index));
  };
  const size_t commonest = length(std::ranges::max(suited, {}, peers));
  std::erase_if(suited, [&](int index) { return length(index) != commonest; });
  return suited[(suited.size() - 1) / 2];
}

CellThing* CellThing::Place(Object& owner, const CellThingRules& rules) {
  const WordRegion* const board = WordRegion::instance();
  const int line = board ? ChooseLine(*board, rules) : -1;
  return line < 0 ? nullptr : PlaceAt(owner, rules, line, StartCell(*board->lines[line], rules));
}

CellThing* CellThing::PlaceAt(Object& owner, const CellThingRules& rules, int line, int cell) {
  WordRegion* const board = WordRegion::instance();
  // A place kept from an earlier session may not fit this board, so it is checked before use.
  if (!board || line < 0 || line >= std::ssize(board->lines) || cell < 0) return nullptr;
  const LineWord& word = *board->lines[line];
  // The cell asked for may be shown or taken by now, so the thing goes to the next one that will
  // do. An index past the end of the word gives -1.
  cell = FreeCell(word, cell, rules.stopsOnLetters);
  if (word.isShown || cell < 0) return nullptr;
  auto* const thing = Resources::Make<CellThing>(rules.look, board->object());
  if (!thing) return nullptr;

  // These must be set before SitOn, which finds its cell through board_.
  thing->rules_ = rules;
  thing->owner_ = &owner;
  thing->board_ = board;
  board->addOnValidWordSubmittedAction(thing, &CellThing::OnWordSubmitted);
  if (auto* const look = thing->Get<EventLook>(); look && thing->owner())
    look->Show(*thing->owner());
  thing->SitOn(line, cell);
  Tween::Scale(thing->object(), 1, 0.35f).From(0).SetEase(Ease::kOutBack);
  return thing;
}

// Its anchors hold it in the cell, however the board is fitted.
void CellThing::SitOn(int line, int cell) {
  line_ = line, cell_ = cell;
  // On a shown cell it shrinks to 0.4 of the cell's size, from 0.66 to 1.06, and sits at a corner
  // so the letter can be read. Zero size and offset below make it fill the anchors exactly.
  besideLetter_ = this->cell()->isShown;
  object()->SetParent(this->cell()->object(), false);
  object()->SetAnchors(besideLetter_ ? Vec2{0.66f, 0.66f} : Vec2{0, 0},
                       besideLetter_ ? Vec2{1.06f, 1.06f} : Vec2{1, 1});
  object()->SetSizeDelta({});
  object()->SetAnchored({});
}

// ---- play ----

void CellThing::OnWordSubmitted(const std::string& word, bool extra) {
  // Extra words neither win the thing nor push it on.
  if (!onBoard_ || extra || !owner_) return;
  const auto takesIt = [&](const LineWord* found) {
    return found->answer == word &&
           (found == line() || (rules_.wonByCrossingWord && found->Has(cell())));
  };
  if (std::ranges::any_of(board_->lines, takesIt)) {
    // Tells the other things on the board, which check this before they move, that the word has
    // been spent.
    board_->isMovingObjectCollected = true;
    Leave(true);
  } else if (rules_.movesWithWords) {
    mustMove_ = true;  // once that word lies on the board: it may cross this line
  }
}

// Letters come by words, hints and pets; all of them have come by now.
void CellThing::OnLateUpdate() {
  if (!onBoard_ || !board_) return;
  // It may stay for its prizes.
  const bool eventIsOver = owner() && (owner()->EventCompleted() || owner()->IsEventExpired());
  // Removal raises neither collected nor lost, so an event that is over is not paid for it.
  if (!owner_ || eventIsOver) return Remove();
  // Hints can complete a line without its word being submitted, and that wins too. This has to
  // come before the check of the cell, or the last letter would push the thing off its own
  // finished line.
  if (line()->isShown) return Leave(true);
  // A word that has won something else leaves it in peace.
  const bool pushed = std::exchange(mustMove_, false) && !board_->isMovingObjectCollected;
  if (pushed || (cell()->isShown && !besideLetter_)) MoveOn();
}

void CellThing::MoveOn() {
  int nextLine = line_, next = FreeCell(*line(), cell_ + 1, rules_.stopsOnLetters);
  // If no other line suits, next stays below zero and the thing is lost, so the -1 in nextLine is
  // not used.
  if (next < 0 && rules_.changesLine && (nextLine = ChooseLine(*board_, rules_, line_)) >= 0)
    next = StartCell(*board_->lines[nextLine], rules_);
  if (next < 0) return Leave(false);

  // Taken before the running tweens are completed, so the move starts where the player sees the
  // thing. SitOn puts it in the new cell at once; it is then set back here and slides over.
  const Vec2 from = object()->worldPosition();
  Tween::CompleteAll(object());
  SitOn(nextLine, next);
  object()->SetWorldPosition(from);
  Tween::MoveAnchored(object(), {}, 0.3f).SetEase(Ease::kOutBack);
  // Raised after line_ and cell_ have changed, so listeners that save the place read the new one.
  moved();
}

void CellThing::Remove() {
  onBoard_ = false;
  object()->Destroy();
}

void CellThing::Leave(bool won) {
  // Cleared first, so that OnLateUpdate leaves it alone and its cell is free during the animation.
  onBoard_ = false;
  StartRoutine(LeaveInStyle(won));
  // Listeners hear of it now, without waiting for the animation to end.
  won ? collected() : lost();
}

Routine CellThing::LeaveInStyle(bool won) {
  Tween::CompleteAll(object());
  GetOrAdd<Canvas>()->SetOrder(1);  // above the cells that it passes
  if (won) {
    co_await FlyAway();
  } else {
    co_await Tween::Scale(object(), 0, 0.25f).SetEase(Ease::kInBack);
  }
  object()->Destroy();
}

Routine CellThing::FlyAway() {
  PlaySound("Progress Update");
  co_await Tween::Scale(object(), 1.5f, 0.25f).SetEase(Ease::kOutBack);
  const Ref<SceneObject> button = WGEventButton_Game::AnchorFor(owner());
  // Not awaited: the move runs along with the scaling below, which takes the same 0.55 seconds.
  // Without a button the thing shrinks to nothing where it is.
  if (button) Tween::MoveWorld(object(), button->worldPosition(), 0.55f).SetEase(Ease::kInQuad);
  co_await Tween::Scale(object(), button ? 0.6f : 0, 0.55f);
  // Things that arrive close together do not start a second punch on top of the first.
  if (button && !Tween::IsTweening(button)) Tween::PunchScale(button, {0.2f, 0.2f}, 0.3f, 2);
}
