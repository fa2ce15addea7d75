// The tile of a level: when there is one, and how it gets into the box. Its way along the line is
// that of every CellThing.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "engine/data/Random.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/alphabet/AlphabetFtuxTooltip.h"
#include "features/alphabet/AlphabetTile.h"
#include "features/alphabet/WGAlphabetCollectionFlyout.h"
#include "features/alphabet/WGAlphabetCollectionPopup.h"
#include "net/tracking/Events.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

#include <algorithm>

using Manager = Alphabet2Manager;

// With movesWithWords off, the tile changes its cell when ShiftCurrentLetter asks it to, which
// also lets it rest for a turn.
static CellThingRules Rules() {
  return {.look = std::string(AlphabetTile::kTemplate), .movesWithWords = false};
}

// Built on first use, so code that runs during static initialization can already reach it whatever
// the order of the source files. It is never deleted, so it also stays valid while other statics
// are destroyed.
Question<const Manager::TilePet*>& Manager::Pet() {
  static auto& question = *new Question<const TilePet*>("Alphabet2Manager.Pet");
  return question;
}

// ---- which level has it ----

// Empty outside category packs.
static std::string PackInPlay() {
  // packs may be null, which counts as being outside a pack; it is tested before current() is
  // asked.
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  const bool inPack = packs && PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks;
  return inPack ? ToText(packs->current()) : "";
}

// Mode and pack must both match what PlaceTile stored, or a tile left in one pack would turn up at
// the same level number of another.
bool Manager::IsCurrentModeEqualsModeWithTile() const {
  return lastGameModeWithTile == static_cast<int>(PlayingLevel::CurrentGameplayMode()) &&
         lastGameModeSecondayId.get() == PackInPlay();
}

bool Manager::IsCurrentLevelWithTile() const {
  return IsCurrentModeEqualsModeWithTile() &&
         lastLevelWithTile == PlayingLevel::GetCurrentPlayerLevelNumber();
}

// The line is reported only while a letter is pending, so callers can take a result of 0 or more
// as proof of a tile.
int Manager::GetAbWordIndex() const {
  return GetCurrentCollectionLetter().empty() ? -1 : currentLineWord.get();
}

// Reads what PlaceTile or AddToBox wrote last, so it still answers after the tile has left the
// board.
Json Manager::GetLevelTracking() const {
  return Json()
      .Set("level", lastLevelWithTile.get())
      .Set("rarity", lastLevelWithTileRarity.get())
      .Set("collected", collectedLastLevel.get());
}

// Keeps the pair in order for std::clamp and the random draw even if the settings are not: a
// minimum of 4 with a maximum of 2 gives 4 and 4.
static std::pair<int, int> LevelsPerTile() {
  const GameEcon& econ = *App::getGameEcon();
  return {econ.ab_minLevelsPerTile, std::max(econ.ab_minLevelsPerTile, econ.ab_maxLevelsPerTile)};
}

// Compares completed levels with the gap drawn by PlaceTile. If the last tile was at level 20 and
// the next is planned for 29, the gap is 9; bounds of 4 and 7 cut it to 7. Clamping at each call
// means that changed bounds also apply to a gap drawn earlier.
bool Manager::IsAlphabetTileReady() const {
  const auto [minLevelsPerTile, maxLevelsPerTile] = LevelsPerTile();
  const int64_t planned = int64_t{record().nextLevelWithTile} - lastLevelWithTile;
  return levelsLapsedSinceTileSpawned >=
             std::clamp<int64_t>(planned, minLevelsPerTile, maxLevelsPerTile) ||
         inFTUX();
}

bool Manager::IsPetAlphabetTileReady() {
  // The pet is asked only in a game that supports pets; elsewhere no draw is made.
  const TilePet* const pet = MetaGame().supportsPets() ? Pet()() : nullptr;
  return pet && pet->bringsTile();
}

void Manager::OnLevelComplete() {
  levelsLapsedSinceTileSpawned = levelsLapsedSinceTileSpawned + 1;
}

// ---- onto the board ----

void Manager::WatchBoard(WordRegion& board) {
  board.addOnLevelLoadCompleteAction(this, &Manager::onWordRegionLoaded);
  board.addOnWordFoundAction(this, &Manager::onWordRegionWordFound);
}

// The order matters: a tile on the board wins over a stored one, and a stored one over a new one.
// Without the second step, returning to a level would replace the pending letter.
void Manager::onWordRegionLoaded() {
  const WordRegion* const board = WordRegion::instance();
  if (!board || TileOnBoard()) return;
  if (GetAbWordIndex() >= 0 && IsCurrentLevelWithTile()) return RestoreTile();
  const bool regular = IsAlphabetTileReady(), pet = IsPetAlphabetTileReady();
  // A shown line means that play has begun, and then no new tile appears, though a stored one has
  // already been put back above.
  const bool begun =
      std::ranges::any_of(board->lines, [](const LineWord* l) { return l->isShown; });
  if ((regular || pet) && !begun) PlaceTile(regular);
}

void Manager::RestoreTile() {
  CellThing* const tile = CellThing::PlaceAt(*this, Rules(), currentLineWord, currentCell);
  // A letter without a cell could never be won, so it is given up here and GetAbWordIndex returns
  // -1 again.
  if (!tile) return ClearPendingTile();
  const TilePet* const pet = Pet()();
  Follow(*tile->Get<AlphabetTile>(), lastTileType.get() == "pet" && pet && pet->active());
}

// Takes a letter, finds a cell, then records the tile. When either is missing it returns before
// any setting changes, so readiness is kept for the next board.
void Manager::PlaceTile(bool regular) {
  const std::string letter = PickNextCollectionLetter();
  CellThing* const tile = letter.empty() ? nullptr : CellThing::Place(*this, Rules());
  if (!tile) return;
  currentCollectionLetter = letter;
  lastTileType = regular ? "regular" : "pet";
  Follow(*tile->Get<AlphabetTile>(), !regular);
  // Swaps in an empty event before calling the old one, which makes each subscription good for a
  // single pet tile.
  if (!regular) std::exchange(OnPetAlphabetTileSpawned, {})();
  if (inFTUX()) {
    if (regular) tile->StartRoutine(AlphabetFtuxTooltip::ShowAt(tile->object()));
    FillCollectionBoxRandomly(tilesPerCollectionBox - 1);  // so the first tile opens a box
  }

  lastLevelWithTile = PlayingLevel::GetCurrentPlayerLevelNumber();
  lastGameModeWithTile = static_cast<int>(PlayingLevel::CurrentGameplayMode());
  lastGameModeSecondayId = PackInPlay();
  // Needs currentCollectionLetter to be set already, because the rarity is looked up from it.
  lastLevelWithTileRarity = ToText(GetCurrentRarity());
  collectedLastLevel = false;
  levelsLapsedSinceTileSpawned = 0;
  const auto [minLevelsPerTile, maxLevelsPerTile] = LevelsPerTile();
  record().nextLevelWithTile =
      lastLevelWithTile + Random().FromTo(minLevelsPerTile, maxLevelsPerTile);
  App::Player()->SaveState();
}

// Called for new and restored tiles alike, once for each tile object; a second call on the same
// tile would add its listeners twice, and one win would then put two letters into the box.
void Manager::Follow(AlphabetTile& tile, bool showPet) {
  const auto settle = [this, &tile, showPet] {
    currentLineWord = tile.lineIndex();
    currentCell = tile.cellIndex();
    tile.Init(showPet);
  };
  settle();
  currentAlphabetTileObject = tile.object();
  tile.moved.Add(this, settle);
  tile.collected.Add(this, &Manager::CollectCurrentLetter);
  tile.lost.Add(this, &Manager::ClearPendingTile);
}

// Tells a tile that can still be won from one that has left its cell but is still referenced for
// its flight.
AlphabetTile* Manager::TileOnBoard() const {
  auto* const tile =
      currentAlphabetTileObject ? currentAlphabetTileObject->Get<AlphabetTile>() : nullptr;
  return tile && tile->parentCell && tile->onBoard() ? tile : nullptr;
}

SceneObject* Manager::GetLetterTransform() const {
  return TileOnBoard() ? TileOnBoard()->cell()->object() : nullptr;
}

void Manager::onTileClicked() {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGAlphabetCollectionPopup>(true))
    popup->SetupWithInfo();
}

// ---- into the box ----

void Manager::onWordRegionWordFound(const std::string&) {
  ShiftCurrentLetter();
}

// It rests in a turn that picked something else up.
void Manager::ShiftCurrentLetter() {
  AlphabetTile* const tile = TileOnBoard();
  if (tile && !WordRegion::instance()->isMovingObjectCollected) tile->MoveSoon();
}

// The letter is in the box and saved before the flyout opens, so the reward does not depend on the
// animation.
void Manager::CollectCurrentLetter() {
  AddToBox(currentCollectionLetter);
  MetaGame().ShowPanelryFlyOut<WGAlphabetCollectionFlyout>();
}

// Used for tiles from the board and from videos. A tile still pending on the board is removed as
// well, since ClearPendingTile runs in both cases. The events come before it, while the pending
// letter can still be read.
void Manager::AddToBox(const std::string& letter) {
  record().currentCollectionBox.push_back(letter);
  if (IsCollectionBoxFull()) OnAlphabetCollectionCompleted();
  OnAlphabetTileCollected();
  lastLevelWithTile = PlayingLevel::GetCurrentPlayerLevelNumber();
  collectedLastLevel = true;
  lastLevelWithTileRarity = ToText(GetRarity(letter));
  lastTileType = "regular";
  ClearPendingTile();
  App::Player()->SaveState();
}

// Emptying the letter is what ends the pending state; line and cell go back to -1 with it.
void Manager::ClearPendingTile() {
  if (AlphabetTile* const tile = TileOnBoard()) tile->Remove();
  currentCollectionLetter = "";
  currentLineWord = -1;
  currentCell = -1;
}

// ---- for a video ----

bool Manager::ShouldShowPostLevelAd() const {
  // One chance in ab_postLevelTileFreq_Modulo: with 4, Below gives 0 to 3 and only 0 counts. The
  // debug switch skips the draw but not the FTUX test.
  return !inFTUX() && (QAHACK_alwaysPostLevelTile ||
                       Random().Below(App::getGameEcon()->ab_postLevelTileFreq_Modulo) == 0);
}

const std::string& Manager::GetCurrentVideoRewardLetter() {
  if (currentVideoRewardLetter.empty()) currentVideoRewardLetter = PickNextCollectionLetter();
  return currentVideoRewardLetter;
}

// Draws a fresh letter even if one was drawn before, and keeps it, so GetCurrentVideoRewardLetter
// names the letter that went into the box.
void Manager::GrantVideoRewardTile() {
  currentVideoRewardLetter = PickNextCollectionLetter();
  App::Player()->AddCredits(
      0, Events::WG_ALPHABET_TILE_VID_REW, {},
      Json().Set("Alphabet Tile Rarity", ToText(GetRarity(currentVideoRewardLetter))));
  AddToBox(currentVideoRewardLetter);
}

void Manager::CollectCurrentVideoRewardTile() {
  // The box already has the letter; forgetting it here makes the next request draw a new one.
  currentVideoRewardLetter.clear();
  MetaGame().ShowPanelryFlyOut<WGAlphabetCollectionFlyout>();
}

// ---- for the debug page ----

void Manager::QAHACK_GetTile() {
  if (AlphabetTile* const tile = TileOnBoard()) tile->Win();
}

// The lapsed count is set to the upper bound, which no clamped gap exceeds, so a regular tile is
// due. The other conditions of onWordRegionLoaded still hold: no tile on the board and no line
// shown.
void Manager::QAHACK_AddTile() {
  record().nextLevelWithTile = -1;
  levelsLapsedSinceTileSpawned = LevelsPerTile().second;
  onWordRegionLoaded();
}

void Manager::QAHACK_FillBoxAndCollect() {
  FillCollectionBoxRandomly(tilesPerCollectionBox);
  if (auto* const flyout = MetaGame().ShowPanelryFlyOut<WGAlphabetCollectionFlyout>())
    flyout->PlayAnimation = false;
}
