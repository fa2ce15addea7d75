/*
 * Keeps two records in step: the grid, which gives the tile in a cell, and each tile's own
 * location in the level. LayOut comes first, as the other methods read the level through
 * CurrentLevel. The path finder works on a picture of the grid taken by LoadBoard, so a removal or
 * a slide has to be followed by LoadPathdFindingAndValidateBoard before lines are searched again.
 * That method also makes sure of a next pair, by shuffling if need be.
 */
#include "games/pairs/board/PairBoard.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "games/pairs/collections/PSQCollectionsManager.h"

#include <algorithm>
#include <numeric>

namespace KVQ::Pairsnap {

using Type = PSQTileData::Type;

void PairBoard::LayOut(PSQLevel& level) {
  CurrentLevel = &level;
  shuffleUpdate = needsMovementUpdate = isLevelCompleted = false;
  const int columns = level.LevelDefinition.Width;
  Width = columns + 2;
  Height = level.LevelDefinition.Height + 2;
  tilesIndex = TileGrid(Width, Height);
  for (int tile = 0; tile < std::ssize(level.LevelTiles); ++tile) {
    GridPos& location = data(tile).location;
    // A location that still has its default value means that the tile was never placed, so its
    // index decides: with 4 columns tile 5 goes to (5 % 4 + 1, 5 / 4 + 1) = (2, 2). The + 1 skips
    // the empty ring.
    if (location == GridPos{}) location = {tile % columns + 1, tile / columns + 1};
    if (!data(tile).IsRemoved) Place(tile, location);
  }
  // The groups have to be there before the check, which looks for equal tiles in them.
  GroupTiles();
  LoadPathdFindingAndValidateBoard();
  movementMechanic = level.MovementMechanic;
  directionIndex = level.directionIndex >= 0 ? level.directionIndex % 4 : Random().Below(4);
}

// Does not empty the cell that the tile leaves. Callers start from an empty or already slid grid,
// or fill the old cell with another tile.
void PairBoard::Place(int tile, GridPos cell) {
  tilesIndex[cell] = tile;
  data(tile).location = cell;
}

// Tiles are visited by index, so the groups stand in the order of their first tile, and so do the
// tiles within a group.
void PairBoard::GroupTiles() {
  tilesBySprite.clear();
  for (int tile = 0; tile < std::ssize(CurrentLevel->LevelTiles); ++tile) {
    if (data(tile).IsRemoved) continue;
    const auto group = std::ranges::find(tilesBySprite, data(tile).SpriteIndex, &Group::sprite);
    if (group == tilesBySprite.end())
      tilesBySprite.push_back({data(tile).SpriteIndex, {tile}});
    else
      group->tiles.push_back(tile);
  }
}

std::string PairBoard::TilesToString() const {
  std::string text;
  for (int i = 0; i < Width * Height; ++i)
    text += Concat("|", tilesIndex.cells[i], i % Width == Width - 1 ? "|\n" : "");
  return text;
}

// ---- a match ----

// The search may miss a line from one end, and on an almost empty board now and then from both.
std::vector<GridPos> PairBoard::LineBetween(int tile1, int tile2) {
  // Goes from the cheap search to the thorough one, and needs the path finder loaded with the
  // present grid.
  const GridPos from = data(tile1).location, to = data(tile2).location;
  std::vector<GridPos> line = pathFinding.ValidatePath(from, to);
  if (!line.empty()) return line;
  line = pathFinding.ValidatePath(to, from);
  // Found from tile2, the line is turned round so that it still starts at tile1.
  std::ranges::reverse(line);
  return line.empty() ? pathFinding.AnyLine(from, to) : line;
}

void PairBoard::RemovePair(int tile1, int tile2) {
  RemoveTile(tile1);
  RemoveTile(tile2);
  validPair.reset();
  PerformMovementMechanic();
  // After a slide the path finder still holds the old board and there is no hint. The caller has
  // to run the check once the slide has been dealt with.
  if (!needsMovementUpdate) LoadPathdFindingAndValidateBoard();
}

void PairBoard::RemoveTile(int tile) {
  tilesIndex[data(tile).location] = EMPTY_TILE;
  data(tile).IsRemoved = true;
  for (Group& group : tilesBySprite) std::erase(group.tiles, tile);
  std::erase_if(tilesBySprite, [](const Group& group) { return group.tiles.empty(); });
}

void PairBoard::PerformMovementMechanic() {
  if (movementMechanic == PSQMovementMechanic::NO_MOVEMENT) return;
  // The direction is advanced before the slide, and stays advanced even if no tile moves. With
  // FOUR_DIRECTIONS it goes from 3 back to 0; otherwise it stays the same.
  directionIndex = NextDirection();
  if (PSQPathFinding::PerformMovement(tilesIndex, movDirections[directionIndex]) == 0) return;
  // The slide changed the grid alone; this copies the new cells into the tiles' own locations.
  for (const GridPos cell : tilesIndex.Occupied()) Place(tilesIndex[cell], cell);
  needsMovementUpdate = true;
}

// ---- there is always a move ----

void PairBoard::LoadPathdFindingAndValidateBoard() {
  pathFinding.LoadBoard(tilesIndex);
  const auto equal = std::ranges::find_if(
      tilesBySprite, [](const Group& group) { return group.tiles.size() >= 2; });
  // With no two equal tiles left nothing can be matched, even if single tiles still lie there.
  if (equal == tilesBySprite.end()) {
    Log::Info("Level Completed");
    validPair.reset();
    isLevelCompleted = true;
    return;
  }
  constexpr int kMostShuffles = 20;
  // Checks first, then shuffles up to 20 times, with a check after each. The path finder is not
  // loaded again, since a shuffle trades tiles among the same cells and the taken cells stay the
  // same.
  for (int shuffles = 0; !CheckValidPairs(); ++shuffles) {
    shuffleUpdate = true;
    if (shuffles == kMostShuffles) return BringTogether(equal->tiles[0], equal->tiles[1]);
    ShuffleBoard();
  }
}

bool PairBoard::CheckValidPairs() {
  validPair.reset();
  for (const Group& group : tilesBySprite) {
    std::vector<GridPos> cells;
    for (const int tile : group.tiles) cells.push_back(data(tile).location);
    validPair = pathFinding.FindPaths(cells);
    if (!validPair) continue;
    Log::Info(Format("Valid Path: {0}, {1}", validPair->first, validPair->second));
    return true;
  }
  return false;
}

void PairBoard::ShuffleBoard() {
  std::vector<GridPos> cells = tilesIndex.Occupied();
  std::vector<int> tiles;
  // All tiles are read out before the first is placed, as Place overwrites the grid.
  for (const GridPos cell : cells) tiles.push_back(tilesIndex[cell]);
  Random().Shuffle(cells);
  for (size_t i = 0; i < tiles.size(); ++i) Place(tiles[i], cells[i]);
}

// Whatever their pictures, some two tiles can be joined: these two take their places.
void PairBoard::BringTogether(int tile1, int tile2) {
  validPair = pathFinding.FindPaths(tilesIndex.Occupied());
  if (!validPair) return;
  for (const auto& [tile, cell] :
       {std::pair(tile1, validPair->first), {tile2, validPair->second}}) {
    // The tile in the way moves out first; after the next line its number would be gone from the
    // grid. The location is read anew in each round, because the first swap may have moved tile2.
    Place(tilesIndex[cell], data(tile).location);
    Place(tile, cell);
  }
}

// ---- timed objects ----

std::vector<int> PairBoard::SetTimedObject(int count, bool outerEdge, Type type) {
  // With `outerEdge` set, the choice is narrowed to the inner tiles. If 3 are wanted and 2 suit,
  // both are marked and the list returned has 2 entries.
  if (count <= 0) return {};
  std::vector<int> candidates(CurrentLevel->LevelTiles.size());
  std::iota(candidates.begin(), candidates.end(), 0);
  if (outerEdge) candidates = GetOuterEdgeTiles();
  std::erase_if(candidates, [&](int tile) { return !Suits(tile, type); });

  const int available = int(candidates.size());
  if (available < count) {  // on a small board, now and then
    Log::Warning(
        Format("PSQBoardController::GetTimedObject Not enought available tiles to place "
               "{0} {1} timed objects \n tiles placed: {2}",
               count, NameOf(type), available));
  }
  Random().Shuffle(candidates);
  for (int i = 0; i < std::min(count, available); ++i) data(candidates[i]).type = type;
  return candidates;
}

bool PairBoard::Suits(int tile, Type type) const {
  // None suits every tile, which lets it wipe marks; other types need an unmarked tile with no
  // equal neighbour.
  if (type == Type::None) return true;
  if (data(tile).type != Type::None || HasSameAdjacentTiles(tile)) return false;
  if (type != Type::Collection) return true;
  const PSQCollection* const collection = OpenCollection();
  return collection && collection->GetItems(data(tile).SpriteIndex) >= 0;
}

const PSQCollection* PairBoard::OpenCollection() const {
  auto* const manager = PSQCollectionsManager::Instance();
  const auto* const collection =
      manager ? manager->GetCollection(CurrentLevel->imageSetIndex) : nullptr;
  return collection && !collection->collected ? collection : nullptr;
}

void PairBoard::SetupCollections(int items) {
  if (!OpenCollection()) items = CurrentLevel->collectionItems = 0;
  if (items <= 0) return;
  const int candidates = int(SetTimedObject(items, true, Type::Collection).size());
  // Records what was really marked: 5 wanted and 3 candidates give 3.
  CurrentLevel->collectionItems = std::min(items, candidates);
}

std::vector<int> PairBoard::GetOuterEdgeTiles() const {
  std::vector<int> inner;
  // With 6 columns Width is 8, the tiles lie in x 1 to 6, and those in 2 to 5 are kept. A board
  // two tiles wide has none.
  for (const GridPos cell : tilesIndex.Occupied())
    if (cell.x >= 2 && cell.x <= Width - 3 && cell.y >= 2 && cell.y <= Height - 3)
      inner.push_back(tilesIndex[cell]);
  return inner;
}

bool PairBoard::HasSameAdjacentTiles(int tile) const {
  for (const GridPos step : adjacentPos) {
    const GridPos cell = data(tile).location + step;
    // Needs no bounds check for a tile inside the ring, as its neighbours are at worst in the
    // ring.
    const int other = tilesIndex[cell];
    if (other == EMPTY_TILE || data(other).SpriteIndex != data(tile).SpriteIndex) continue;
    Log::Info("Adjacent tile: ", cell);
    return true;
  }
  return false;
}

}  // namespace KVQ::Pairsnap
