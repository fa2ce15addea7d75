// The piggy on the word board: when one comes, where it is, and the raid that it starts. It walks
// by itself, as every CellThing does.

#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Resources.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "events/piggyraid/PiggyBankRaidPickerPopup.h"
#include "events/piggyraid/PiggyBankRaidTile.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

static CellThingRules TileRules() {
  return {.look = Resources::PathOf(MoldkitLoader::LoadMoldkit("Events", "PiggyBankRaidTile")),
          .line = CellThingRules::kFirstLetterHidden,
          .wonByCrossingWord = true};
}

// ---- placing it ----

void PiggyBankRaidEventHandler::OnWordRegionLoaded() {
  if (!WordRegion::instance() || !PlayingLevel::IsRegular()) return;
  if (!IsRunning() || IsEventCompleted()) return;
  LoadGameData();
  if (progressData.raidDue) OpenRaidPicker();  // the game was left in the middle of one
}

void PiggyBankRaidEventHandler::LoadGameData() {
  if (currentTileObj) return;
  CellThing* tile = nullptr;
  if (IsNewTileDue()) {
    // A new piggy comes only to a board with no word shown yet. Returning here leaves the level
    // unrecorded, so the piggy stays due and may come in the next level.
    if (std::ranges::any_of(WordRegion::instance()->lines, &LineWord::isShown)) return;
    tile = CellThing::Place(*this, TileRules());
    if (!tile) return;
    progressData.currentAssociatedLevel = PlayingLevel::GetCurrentPlayerLevelNumber();
  } else if (IsTileCurrentlyInPlay()) {
    tile = CellThing::PlaceAt(*this, TileRules(), progressData.currentLineWord,
                              progressData.currentCell);
    // The tile couldn't be put back at its stored place; forgetting that place keeps the same
    // attempt from being repeated.
    if (!tile) ClearTileObject();
  }
  RetrieveRaidPool();

  currentTileObj = dynamic_cast<PiggyBankRaidTile*>(tile);
  if (!currentTileObj) return;
  currentTileObj->moved.Add(this, &PiggyBankRaidEventHandler::ShiftTileObject);
  currentTileObj->lost.Add(this, &PiggyBankRaidEventHandler::ClearTileObject);
  currentTileObj->collected.Add(this, &PiggyBankRaidEventHandler::CollectTileObject);
  currentTileObj->shaken.Add(this, &PiggyBankRaidEventHandler::OpenRaidPicker);
  // Stores the starting place at once, and with it the level noted above, from which the next gap
  // is counted.
  ShiftTileObject();
}

bool PiggyBankRaidEventHandler::IsNewTileDue() const {
  const int last = progressData.currentAssociatedLevel;
  const int buffer = QA_LevelBufferHack ? 1 : econ.levelBuffer;
  // A last level of -1 makes a piggy due at once. With a buffer of 2, one in level 10 makes the
  // next due at 12; the debug switch makes it 11.
  return last == -1 || PlayingLevel::GetCurrentPlayerLevelNumber() - last >= buffer;
}

// ---- where it is ----

bool PiggyBankRaidEventHandler::IsTileCurrentlyInPlay() const {
  // Goes by the stored place, not by the tile object. Each index is checked before it is used,
  // because it may not fit the board now loaded; the -1 that ClearTileObject stores fails here
  // too.
  const WordRegion* const board = WordRegion::instance();
  const int line = progressData.currentLineWord, cell = progressData.currentCell;
  return board && PlayingLevel::IsRegular() &&
         PlayingLevel::GetCurrentPlayerLevelNumber() == progressData.currentAssociatedLevel &&
         line >= 0 && line < std::ssize(board->lines) && cell >= 0 &&
         cell < std::ssize(board->lines[line]->cells);
}

int PiggyBankRaidEventHandler::GetMovingWordIndex() {
  return IsTileCurrentlyInPlay() ? progressData.currentLineWord : -1;
}

void PiggyBankRaidEventHandler::ShiftTileObject() {
  progressData.currentLineWord = currentTileObj->lineIndex();
  progressData.currentCell = currentTileObj->cellIndex();
  // Needs the new currentLineWord, which the search skips, as the tile's own line holds the cell
  // too.
  progressData.alternateLineWord = FindAlternateLineWord();
  progressData.SaveToJSON();
}

// Only in a crossword do two lines share a cell.
int PiggyBankRaidEventHandler::FindAlternateLineWord() const {
  const auto& lines = WordRegion::instance()->lines;
  for (int i = 0; i < std::ssize(lines); ++i)
    if (i != progressData.currentLineWord && lines[i]->Has(currentTileObj->cell())) return i;
  return -1;
}

void PiggyBankRaidEventHandler::ClearTileObject() {
  // currentAssociatedLevel stays, so the gap to the next piggy still counts from this one's level.
  progressData.currentLineWord = progressData.alternateLineWord = progressData.currentCell = -1;
  progressData.SaveToJSON();
}

void PiggyBankRaidEventHandler::OnPreprocessPlayerTurn(bool, Word word, LineWord*, Cell*) {
  // Only marks the board beforehand; the raid itself begins when the tile reports `collected`.
  if (currentTileObj && currentTileObj->onBoard() && word == currentTileObj->line()->answer)
    WordRegion::instance()->isMovingObjectCollected = true;
}

void PiggyBankRaidEventHandler::OnSubmitWordWithHints(Word word) {
  if (currentTileObj) currentTileObj->OnWordRegionWordFound(word);
}

// ---- the raid ----

void PiggyBankRaidEventHandler::CollectTileObject() {
  // Set before ClearTileObject, whose save then stores it: if the game is left from here on,
  // OnWordRegionLoaded can open the picker again.
  progressData.raidDue = true;
  ClearTileObject();
  WordRegion::instance()->AddLevelCompleteBlocker(LevelCompleteBlockerType::PIGGY_BANK,
                                                  currentTileObj);
}

void PiggyBankRaidEventHandler::OpenRaidPicker() {
  if (!IsRunning()) return;
  auto* const picker = MetaGame().ShowPanelryMonolith<PiggyBankRaidPickerPopup>();
  if (!picker) return;
  WordRegion::instance()->AddLevelCompleteBlocker(LevelCompleteBlockerType::PIGGY_BANK, picker);
  // Loot already drawn belongs to a raid that was broken off. It goes on with the same opponent,
  // amounts and smashed piggies, so leaving the game doesn't bring a new draw. CompleteRaid
  // empties the loot for the next raid.
  if (progressData.loot.empty()) {
    progressData.opponent = DrawOpponent();
    progressData.loot = GeneratePickerOptionsFromCoins(progressData.opponent.coins);
    progressData.SaveToJSON();
  }
  currentOpponent = progressData.opponent;
  picker->Initialize(progressData, {this, &PiggyBankRaidEventHandler::OnRaidPickerPopupClose});
}

void PiggyBankRaidEventHandler::NoteSmashed(int piggy) {
  progressData.smashed.push_back(piggy);
  // Saved at every smash, so a picker that is opened again is given those already broken.
  progressData.SaveToJSON();
}

void PiggyBankRaidEventHandler::OnRaidPickerPopupClose() {
  // The board may be gone by the time the picker closes.
  if (WordRegion* const board = WordRegion::instance())
    board->RemoveLevelCompleteBlocker(LevelCompleteBlockerType::PIGGY_BANK);
}
