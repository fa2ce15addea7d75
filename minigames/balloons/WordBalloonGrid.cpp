/*
 * Builds the block, turns a swipe into a word and pops it. Slots hang in columns and hold the
 * links to their neighbours, while the tiles have a parent of their own; letterSlotCollection
 * finds a slot by its place in the full block. RegisterSlotForInput keeps the run of slots under
 * the finger in currentInputQueue, and OnPointerUp has ResolveInput judge it. After a pop
 * LinkSlots must run before anything is searched, since the swipe and the test for a dead end both
 * follow the links.
 */
#include "minigames/balloons/WordBalloonGrid.h"

#include "common/Localization.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"
#include "minigames/balloons/WordBalloonManager.h"
#include "minigames/balloons/WordBalloonUIController.h"
#include "minigames/frame/services/MinigameAudioController.h"

#include <algorithm>

namespace KVQ::Minigames::WordBalloon {

using enum SlotDirection;

DESCRIBE(WordBalloonGrid, Component) {
  REQUIRED(gridColumnMoldkit, letterSlotMoldkit, letterTileMoldkit, popMoldkit,
           letterSlotGridParent, letterTileParent);
}

static constexpr SlotDirection kDirections[] = {RIGHT, LEFT, BELOW, ABOVE};

static void Play(std::string_view sound, int clip = 0) {
  Audio().PlayGameSpecificSound(sound, clip);
}

// ---- the block ----

void WordBalloonGrid::CreateGrid(const std::vector<std::string>& letterTileData, int columnLimit) {
  if (columnLimit <= 0) return;
  // Kept because ids are counted with this width; RemoveSlotsFromGrid still needs it when columns
  // have gone.
  initialColumnCount = columnLimit;
  FitBoard(columnLimit, int(letterTileData.size()) / columnLimit);
  for (int column = 0; column < columnLimit; ++column)
    gridColumnCollection[column] = SceneObject::Copy(gridColumnMoldkit, letterSlotGridParent);
  for (int id = 0; id < std::ssize(letterTileData); ++id) {
    const std::string& letter = letterTileData[id];
    // An empty cell gets no slot but uses up its id, so id % columnLimit stays right for the rest.
    if (letter.empty()) continue;
    const int column = id % columnLimit;
    auto* slot = SceneObject::Copy(letterSlotMoldkit, gridColumnCollection[column])
                     ->Get<WordBalloonLetterSlot>();
    slot->object()->SetName(Concat("LetterSlot_", id));
    slot->Initialize(id, column, id / columnLimit);
    auto* tile =
        SceneObject::Copy(letterTileMoldkit, letterTileParent)->Get<WordBalloonLetterTile>();
    tile->object()->SetName(Format("LetterTile_{0}{1}", id, letter));
    tile->object()->MoveToBack();  // a string hangs over the balloon below
    tile->Initialize(slot, letter);
    slot->SetTile(tile);
    letterSlotCollection[id] = slot;
  }
  LinkSlots();
}

// Shrinks the board to fit and never enlarges it. In a room of 600 by 400, 8 columns and 3 rows of
// cells of 100 give 0.75 and 1.33, so the scale is 0.75.
void WordBalloonGrid::FitBoard(int columns, int rows) const {
  const Vec2 room = object()->size(), cell = letterSlotMoldkit->size();
  letterTileParent->parent()->SetScale(
      std::min({1.f, room.x / (cell.x * float(columns)), room.y / (cell.y * float(rows))}));
}

void WordBalloonGrid::ClearGrid() {
  currentInputQueue.clear();
  isInputModeOn = false;
  // The tiles do not hang in the columns, so they have to be destroyed one by one; the slots go
  // with their columns.
  for (const auto& [id, slot] : std::exchange(letterSlotCollection, {}))
    slot->letterTile->object()->Destroy();
  for (const auto& [index, column] : std::exchange(gridColumnCollection, {})) column->Destroy();
}

// From the columns as they now stand.
void WordBalloonGrid::LinkSlots() {
  const auto at = [this](size_t x, size_t y) {
    const SceneObject* const column = letterSlotGridParent->child(x);
    return column && column->child(y) ? column->child(y)->Get<WordBalloonLetterSlot>() : nullptr;
  };
  for (const auto& [id, slot] : letterSlotCollection) {
    const size_t x = slot->object()->parent()->index(), y = slot->object()->index();
    slot->rowId = int(y);
    // x and y are unsigned, so 0 - 1 would be a huge index; past the other end, a missing child
    // gives null.
    slot->SetLinksToNeighborSlots(x > 0 ? at(x - 1, y) : nullptr, at(x + 1, y),
                                  y > 0 ? at(x, y - 1) : nullptr, at(x, y + 1));
  }
}

void WordBalloonGrid::RemoveSlotsFromGrid(
    const std::vector<WordBalloonLetterSlot*>& slotsToRemove) {
  for (const WordBalloonLetterSlot* const slot : slotsToRemove) {
    SceneObject* const column = slot->object()->parent();
    // The shreds take place and colour from the tile, so they come before it is destroyed.
    Burst(*slot->letterTile);
    letterSlotCollection.erase(slot->Uid);
    slot->letterTile->object()->Destroy();
    slot->object()->Destroy();
    if (!column->children().empty()) continue;
    // With 6 columns at the start, slot 14 belongs to column 2, wherever that column now stands.
    gridColumnCollection.erase(slot->Uid % initialColumnCount);
    column->Destroy();
  }
  LinkSlots();
  OnGridChanged();
}

void WordBalloonGrid::Burst(const WordBalloonLetterTile& tile) const {
  SceneObject* const shreds = SceneObject::Copy(popMoldkit, letterTileParent);
  shreds->SetPosition(tile.object()->position());
  shreds->Get<Particles>()->SetColor(tile.sprite->color().WithAlpha(1));
  shreds->SetActive(true);  // only now: it bursts where it stands
  shreds->DestroyAfter(1.5f);
}

// ---- the swipe ----

void WordBalloonGrid::Select(std::vector<WordBalloonLetterSlot*> slots) {
  // A finger that rests on the same run must not start the sound again.
  if (slots == currentInputQueue) return;
  for (const WordBalloonLetterSlot* slot : currentInputQueue)
    slot->letterTile->ChangeState(LetterTileState::IDLE);
  currentInputQueue = std::move(slots);
  for (const WordBalloonLetterSlot* slot : currentInputQueue)
    slot->letterTile->ChangeState(LetterTileState::SELECTED);
  // The clip follows the length: three letters play clip 2.
  if (!currentInputQueue.empty()) Play("Touch", int(currentInputQueue.size()) - 1);
}

void WordBalloonGrid::RegisterSlotForInput(WordBalloonLetterSlot* incomingSlot) {
  if (currentInputQueue.empty() || currentInputQueue.front() == incomingSlot)
    return Select({incomingSlot});
  WordBalloonLetterSlot* const origin = currentInputQueue.front();
  // The slots between the first and the newest are filled in from the links, so a fast finger may
  // skip some. Off the row and column of the first slot nothing matches, and the old run stays.
  for (const SlotDirection direction : kDirections) {
    std::vector<WordBalloonLetterSlot*> run;
    if (!CheckSlotsLinkedInDirection(origin, incomingSlot, direction, run)) continue;
    run.insert(run.begin(), origin);
    run.push_back(incomingSlot);
    return Select(std::move(run));
  }
}

bool WordBalloonGrid::CheckSlotsLinkedInDirection(
    const WordBalloonLetterSlot* originSlot, const WordBalloonLetterSlot* destinationSlot,
    SlotDirection directionToCheck, std::vector<WordBalloonLetterSlot*>& slotsInPath) {
  slotsInPath.clear();
  for (WordBalloonLetterSlot* slot = originSlot->SlotLink.GetLinkedSlot(directionToCheck); slot;
       slot = slot->SlotLink.GetLinkedSlot(directionToCheck)) {
    if (slot == destinationSlot) return true;
    slotsInPath.push_back(slot);
  }
  return false;
}

void WordBalloonGrid::OnPointerUp(const Pointer&) {
  isInputModeOn = false;
  Game().TakesInput() ? ResolveInput() : Select({});
}

void WordBalloonGrid::ResolveInput() {
  std::vector<WordBalloonLetterSlot*> run = currentInputQueue;
  Select({});
  if (run.size() < MINIMUM_LENGTH_PER_WORD) return;
  // A word reads to the right or downwards, whichever way the swipe went.
  std::ranges::sort(run, {},
                    [](const WordBalloonLetterSlot* slot) { return slot->columnId + slot->rowId; });
  // The order holds after columns have gone: a lost column leaves a jump in the column numbers,
  // but they still rise to the right.
  std::string word;
  for (const WordBalloonLetterSlot* const slot : run) word += slot->letterTile->Value();

  WordBalloonUIController& screen = *WordBalloonUIController::Instance();
  if (!Game().IsWordRequired(word) || Game().HasWordBeenSubmitted(word)) {
    Play("Wrong");
    OnWordProcessed(false, word);
    return screen.ShowFlyoutStatus(Format(
        Localization::Localize("balloons_wrong_word", flyoutMessageWrongWordSubmitted), word));
  }
  Play("Pop");
  Game().MarkWordAsFound(word);
  RemoveSlotsFromGrid(run);
  OnWordProcessed(true, word);
  // This has to come before the search for moves, which finds nothing on a finished block and
  // would lead to EndGame.
  if (Game().RemainingWords.empty()) return Game().CompleteLevel();
  if (!GetSolvableSlotSequence().empty()) return;
  screen.ShowFlyoutStatus(Localization::Localize("balloons_no_moves", flyoutMessageNoMovesLeft));
  Game().EndGame();
}

// ---- what can be popped ----

bool WordBalloonGrid::IsStraight(const std::vector<int>& ids) const {
  // Follows the links id by id: slots 4, 5 and 6 pass if 5 is linked to 4 and 6 to 5 in one
  // direction. A popped slot gives null and fails. ids must not be empty.
  return std::ranges::any_of(kDirections, [&](SlotDirection direction) {
    const WordBalloonLetterSlot* slot = GetSlotFromUid(ids.front());
    for (size_t i = 1; slot && i < ids.size(); ++i) {
      slot = slot->SlotLink.GetLinkedSlot(direction);
      if (slot && slot->Uid != ids[i]) return false;
    }
    return slot != nullptr;
  });
}

std::vector<int> WordBalloonGrid::GetSolvableSlotSequence() const {
  // The places planned for a word are tried first; when pops have pulled them apart, its letters
  // may still line up elsewhere, and the scan finds that.
  for (const WordSolutionData& step : Game().CurrentLevelData.gridSolutionData)
    if (!Game().HasWordBeenSubmitted(step.word) && IsStraight(step.slotSequence))
      return step.slotSequence;
  return GetSolvableSlotSequenceByScanningGrid();
}

std::vector<int> WordBalloonGrid::GetSolvableSlotSequenceByScanningGrid() const {
  for (const std::string& word : Game().RemainingWords) {
    const std::vector<std::string> letters = Letters(word);
    // Only to the right and downwards, as ResolveInput reads a run that way. letters[ids.size()]
    // stays in range because a full match returns at once.
    for (const auto& [id, first] : letterSlotCollection)
      for (const SlotDirection direction : {RIGHT, BELOW}) {
        std::vector<int> ids;
        for (const WordBalloonLetterSlot* slot = first;
             SlotHasLetterValue(slot, letters[ids.size()]);
             slot = slot->SlotLink.GetLinkedSlot(direction)) {
          ids.push_back(slot->Uid);
          if (ids.size() == letters.size()) return ids;
        }
      }
  }
  return {};
}

void WordBalloonGrid::HighlightSlots(const std::vector<int>& slotsToUse) const {
  for (const int id : slotsToUse)
    if (const WordBalloonLetterSlot* const slot = GetSlotFromUid(id)) slot->letterTile->Highlight();
}

WordBalloonLetterSlot* WordBalloonGrid::GetSlotFromUid(int id) const {
  const auto found = letterSlotCollection.find(id);
  return found == letterSlotCollection.end() ? nullptr : found->second;
}

WordBalloonLetterSlot* WordBalloonGrid::GetSlotFromLetterValue(std::string_view letter) const {
  for (const auto& [id, slot] : letterSlotCollection)
    if (SlotHasLetterValue(slot, letter)) return slot;
  return nullptr;
}

bool WordBalloonGrid::SlotHasLetterValue(const WordBalloonLetterSlot* comparisonSlot,
                                         std::string_view value) {
  // A missing slot counts as no match, which ends the scan at the edge of the block.
  return comparisonSlot && comparisonSlot->HasLetterTile() &&
         EqualsIgnoreCase(comparisonSlot->letterTile->Value(), value);
}

}  // namespace KVQ::Minigames::WordBalloon
