/*
 * Decides which level carries a letter tile, puts it on the board and brings its letter into the
 * collection box. Loading a board leads to onWordRegionLoaded, which puts a stored tile back or
 * places a new one. Follow then ties the tile's events to the manager: a move rewrites the stored
 * place, a win goes through AddToBox, a loss ends in ClearPendingTile. Line, cell, letter, level
 * and mode are stored settings, so a pending tile can be rebuilt when its level is loaded again. A
 * letter earned by a video joins the same path at AddToBox.
 */
#include "features/alphabet/Alphabet2Manager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "features/alphabet/AlphabetEcon.h"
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

// AddObserver in OnStart names OnLocalize by its text, so the function listed here and that text
// have to stay the same.
DESCRIBE(Alphabet2Manager, Component) {
  FUNCTIONS(OnLocalize);
}
static const SceneManagers::Entry manager(kAlphabetGames, "Alphabet2Manager",
                                          {SceneType::Bootstrap}, 15, [](SceneObject& object) {
                                            object.Add<Alphabet2Manager>();
                                          });

void Alphabet2Manager::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnLocalize");
  // Called once directly, so the collection follows the language from the start and not only after
  // a change.
  OnLocalize();
}

void Alphabet2Manager::OnLocalize() {
  FollowLanguage();
  if (LanguageSupported()) LeaveIfCollectedElsewhere();
}

// ---- whether there is one ----

bool Alphabet2Manager::IsAvailable() {
  // Instance() is tested before it is used, so this can be asked before the manager exists and
  // then answers false.
  return LanguageSupported() && Instance() && Instance()->isAvailable();
}

bool Alphabet2Manager::isAvailable() const {
  return GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        AlphabetEcon::Get().ab_unlockLevel);
}

bool Alphabet2Manager::canAddGameplayTile() {
  return !PlayerHooks::Get().playingDailyChallenge();
}

// The tile does not travel with the words by itself: ShiftCurrentLetter moves it, called for each
// found word.
static CellThingRules Rules() {
  return {.look = std::string(AlphabetTile::kTemplate), .movesWithWords = false};
}

// ---- which level has it ----

// Empty outside category packs.
static std::string PackInPlay() {
  const LevelHooks::CategoryPacks* const packs = LevelHooks::Get().categoryPacks();
  const bool inPack = packs && PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks;
  return inPack ? ToText(packs->current()) : "";
}

// The pack is compared along with the mode, because a level number alone does not tell packs
// apart: level 5 of one pack must not pass for level 5 of another.
bool Alphabet2Manager::IsCurrentModeEqualsModeWithTile() const {
  return lastGameModeWithTile == static_cast<int>(PlayingLevel::CurrentGameplayMode()) &&
         lastGameModeSecondayId.get() == PackInPlay();
}

bool Alphabet2Manager::IsCurrentLevelWithTile() const {
  return IsCurrentModeEqualsModeWithTile() &&
         lastLevelWithTile == PlayingLevel::GetCurrentPlayerLevelNumber();
}

int Alphabet2Manager::GetAbWordIndex() const {
  return GetCurrentCollectionLetter().empty() ? -1 : currentLineWord.get();
}

Json Alphabet2Manager::GetLevelTracking() const {
  return Json()
      .Set("level", lastLevelWithTile.get())
      .Set("rarity", lastLevelWithTileRarity.get())
      .Set("collected", collectedLastLevel.get());
}

// The upper bound is raised to the lower one where it is smaller, since std::clamp needs them in
// order: 5 and 3 become 5 and 5.
static std::pair<int, int> LevelsPerTile() {
  const AlphabetEcon& econ = AlphabetEcon::Get();
  return {econ.ab_minLevelsPerTile, std::max(econ.ab_minLevelsPerTile, econ.ab_maxLevelsPerTile)};
}

// The planned gap is the drawn level minus the last level with a tile, held within the bounds.
// With bounds 3 and 6, last level 40 and next level 45, it takes 5 completed levels; a next level
// of -1 gives -41, which is raised to 3. The subtraction is done in 64 bits so that it cannot
// overflow. During the FTUX the count does not matter.
bool Alphabet2Manager::IsAlphabetTileReady() const {
  const auto [minLevelsPerTile, maxLevelsPerTile] = LevelsPerTile();
  const int64_t planned = int64_t{record().ab_nextLevel} - lastLevelWithTile;
  return levelsLapsedSinceTileSpawned >=
             std::clamp<int64_t>(planned, minLevelsPerTile, maxLevelsPerTile) ||
         inFTUX();
}

bool Alphabet2Manager::IsPetAlphabetTileReady() {
  const TilePet* const pet = Pet()();
  return pet && pet->bringsTile();
}

void Alphabet2Manager::OnLevelComplete() {
  levelsLapsedSinceTileSpawned = levelsLapsedSinceTileSpawned + 1;
}

// ---- onto the board ----

void Alphabet2Manager::WatchBoard(WordRegion& board) {
  board.addOnLevelLoadCompleteAction(this, &Alphabet2Manager::onWordRegionLoaded);
  board.addOnWordFoundAction(this, [this](const std::string&) { ShiftCurrentLetter(); });
}

// A tile already on the board ends this at once, so a second call adds no other. A stored tile of
// this very level is put back before anything is drawn, and a new one is placed only while no line
// is shown yet.
void Alphabet2Manager::onWordRegionLoaded() {
  const WordRegion* const board = WordRegion::instance();
  if (!board || TileOnBoard()) return;
  if (GetAbWordIndex() >= 0 && IsCurrentLevelWithTile()) return RestoreTile();
  // Both are asked even when the first is true, so the pet makes its draw for this board either
  // way. If both are ready, the tile counts as regular.
  const bool regular = IsAlphabetTileReady(), pet = IsPetAlphabetTileReady();
  const bool begun =
      std::ranges::any_of(board->lines, [](const LineWord* l) { return l->isShown; });
  if ((regular || pet) && !begun) PlaceTile(regular);
}

// If the stored line and cell no longer take a tile, the pending letter is dropped. The counters
// and the planned next level stay as PlaceTile left them.
void Alphabet2Manager::RestoreTile() {
  CellThing* const tile = CellThing::PlaceAt(*this, Rules(), currentLineWord, currentCell);
  if (!tile) return ClearPendingTile();
  const TilePet* const pet = Pet()();
  Follow(*tile->Get<AlphabetTile>(), lastTileType.get() == "pet" && pet && pet->active());
}

// Nothing is stored until both a letter and a place are found, so a failed attempt leaves the
// level count alone and the next board can try again.
void Alphabet2Manager::PlaceTile(bool regular) {
  const std::string letter = PickNextCollectionLetter();
  CellThing* const tile = letter.empty() ? nullptr : CellThing::Place(*this, Rules());
  if (!tile) return;
  currentCollectionLetter = letter;
  lastTileType = regular ? "regular" : "pet";
  Follow(*tile->Get<AlphabetTile>(), !regular);
  // The listeners are taken out of the event before they are called, so each hears it once and one
  // added during the call waits for the next pet tile.
  if (!regular) std::exchange(OnPetAlphabetTileSpawned, {})();
  if (inFTUX()) {
    if (regular) tile->StartRoutine(AlphabetFtuxTooltip::ShowAt(tile));
    FillCollectionBoxRandomly(tilesPerCollectionBox - 1);  // so the first tile opens a box
  }

  lastLevelWithTile = PlayingLevel::GetCurrentPlayerLevelNumber();
  lastGameModeWithTile = static_cast<int>(PlayingLevel::CurrentGameplayMode());
  lastGameModeSecondayId = PackInPlay();
  lastLevelWithTileRarity = ToText(GetCurrentRarity());
  collectedLastLevel = false;
  levelsLapsedSinceTileSpawned = 0;
  const auto [minLevelsPerTile, maxLevelsPerTile] = LevelsPerTile();
  // Counts from the level stored just above, so that line has to come first: level 40 and a draw
  // of 5 plan level 45.
  record().ab_nextLevel = lastLevelWithTile + Random().FromTo(minLevelsPerTile, maxLevelsPerTile);
  App::Player()->SaveState();
}

// settle runs once now and again after each move, which keeps the stored line and cell equal to
// the tile's real place for RestoreTile. It holds the tile by reference, and the events that keep
// it belong to that same tile.
void Alphabet2Manager::Follow(AlphabetTile& tile, bool showPet) {
  const auto settle = [this, &tile, showPet] {
    currentLineWord = tile.lineIndex();
    currentCell = tile.cellIndex();
    tile.Init(showPet);
  };
  settle();
  currentAlphabetTileObject = tile.object();
  tile.moved.Add(this, settle);
  tile.collected.Add(this, &Alphabet2Manager::CollectCurrentLetter);
  tile.lost.Add(this, &Alphabet2Manager::ClearPendingTile);
}

// The object stays referenced while the tile flies to the flyout, so having one is not enough: it
// must also have a parent cell and be on the board.
AlphabetTile* Alphabet2Manager::TileOnBoard() const {
  auto* const tile =
      currentAlphabetTileObject ? currentAlphabetTileObject->Get<AlphabetTile>() : nullptr;
  return tile && tile->parentCell && tile->onBoard() ? tile : nullptr;
}

SceneObject* Alphabet2Manager::GetLetterTransform() const {
  return TileOnBoard() ? TileOnBoard()->cell()->object() : nullptr;
}

void Alphabet2Manager::onTileClicked() {
  if (auto* const popup = MetaGame().ShowNext<WGAlphabetCollectionPopup>()) popup->SetupWithInfo();
}

// ---- into the box ----

// It rests in a turn that picked something else up.
void Alphabet2Manager::ShiftCurrentLetter() {
  AlphabetTile* const tile = TileOnBoard();
  if (tile && !WordRegion::instance()->isMovingObjectCollected) tile->MoveSoon();
}

void Alphabet2Manager::CollectCurrentLetter() {
  AddToBox(currentCollectionLetter);
  MetaGame().ShowPanelryFlyOut<WGAlphabetCollectionFlyout>();
}

// Both events fire before ClearPendingTile, the one for a full box first, so their listeners still
// find the pending letter. The level is stored anew because the tile may have come from a video
// instead of this board. Saving comes last and takes in all of these changes.
void Alphabet2Manager::AddToBox(const std::string& letter) {
  GetCurrentCollectionBox().push_back(letter);
  if (IsCollectionBoxFull()) OnAlphabetCollectionCompleted();
  OnAlphabetTileCollected();
  lastLevelWithTile = PlayingLevel::GetCurrentPlayerLevelNumber();
  collectedLastLevel = true;
  lastLevelWithTileRarity = ToText(GetRarity(letter));
  lastTileType = "regular";
  ClearPendingTile();
  App::Player()->SaveState();
}

void Alphabet2Manager::ClearPendingTile() {
  if (AlphabetTile* const tile = TileOnBoard()) tile->Remove();
  currentCollectionLetter = "";
  currentLineWord = -1;
  currentCell = -1;
}

// ---- for a video ----

bool Alphabet2Manager::ShouldShowPostLevelAd() const {
  return !inFTUX() && (QAHACK_alwaysPostLevelTile ||
                       Random().Below(AlphabetEcon::Get().ab_postLevelTileFreq_Modulo) == 0);
}

// Draws on the first request and then returns the same letter until CollectCurrentVideoRewardTile
// clears it.
const std::string& Alphabet2Manager::GetCurrentVideoRewardLetter() {
  if (currentVideoRewardLetter.empty()) currentVideoRewardLetter = PickNextCollectionLetter();
  return currentVideoRewardLetter;
}

void Alphabet2Manager::GrantVideoRewardTile() {
  currentVideoRewardLetter = PickNextCollectionLetter();
  const std::string rarity = ToText(GetRarity(currentVideoRewardLetter));
  // The amount is 0, so this call carries just the event and the rarity; the letter itself goes in
  // through AddToBox.
  Rewards::Give("credits", 0,
                {Events::WG_ALPHABET_TILE_VID_REW, {}, Json().Set("Alphabet Tile Rarity", rarity)});
  AddToBox(currentVideoRewardLetter);
}

void Alphabet2Manager::CollectCurrentVideoRewardTile() {
  currentVideoRewardLetter.clear();
  MetaGame().ShowPanelryFlyOut<WGAlphabetCollectionFlyout>();
}

// ---- for the debug page ----

void Alphabet2Manager::QAHACK_GetTile() {
  if (AlphabetTile* const tile = TileOnBoard()) tile->Win();
}

void Alphabet2Manager::QAHACK_AddTile() {
  record().ab_nextLevel = -1;
  levelsLapsedSinceTileSpawned = LevelsPerTile().second;
  onWordRegionLoaded();
}

void Alphabet2Manager::QAHACK_FillBoxAndCollect() {
  FillCollectionBoxRandomly(tilesPerCollectionBox);
  if (auto* const flyout = MetaGame().ShowPanelryFlyOut<WGAlphabetCollectionFlyout>())
    flyout->PlayAnimation = false;
}

// Fills each position of each word directly, without going through the box.
void Alphabet2Manager::QAHACK_CompleteCurrentCollection() {
  for (const std::string& word : GetCurrentCollection())
    for (int i = 0; i < std::ssize(Letters(word)); ++i) CollectTileFromBox(word, i);
}

// Works on the player's own record, not on a copy: box, progress and bonus are emptied first, and
// the collection is complete afterwards. Each round fills one box, puts its letters into the words
// and empties it again, so the logged number counts boxes.
Routine Alphabet2Manager::SampleDraws() {
  GetCurrentCollectionBox().clear();
  record().ab_currentCollectionProgress.clear();
  record().ab_currentCollectionBonus = 0;
  int draws = 0;
  for (; hasDataLoaded() && !IsCurrentCollectionComplete(); ++draws) {
    FillCollectionBoxRandomly(tilesPerCollectionBox);
    for (const auto& [word, index] :
         GetRandomSeededPositionsForCollection(GetCurrentCollectionBox()))
      CollectTileFromBox(word, index);
    GetCurrentCollectionBox().clear();
    // One box per frame, so that a long run does not hold up the game.
    co_await NextFrame();
  }
  Log::Error(Format("Complete collection after {0} draws", draws));
}
