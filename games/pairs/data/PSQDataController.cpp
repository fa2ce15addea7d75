/*
 * Reads the game's content once, then builds levels from it and exchanges the pictures of a
 * running one. A new level gets its shape and mechanics first, then an image set, then tiles for
 * as many pictures as the shape needs. New levels and picture changes draw from the same round of
 * sets, kept in gameStatus.SeenImageSets. The collections manager limits the sets and names the
 * pictures to put first; without it all sets count and no picture is preferred.
 */
#include "games/pairs/data/PSQDataController.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "common/RandomSet.h"
#include "common/resources/WGResources.h"
#include "engine/data/Random.h"
#include "engine/ui/Sprites.h"
#include "games/pairs/Pairsnap.h"
#include "games/pairs/collections/PSQCollectionsManager.h"

#include <algorithm>
#include <map>
#include <numeric>

namespace KVQ::Pairsnap {

static const GameManager<PSQDataController> dataManager(kPairsnap, "PairsData", 1);

template <class E>
static E Named(const Json& name) {
  // An unknown name gives the enum's zero value instead of stopping the load.
  return ValueOf<E>(name.Text()).value_or(E{});
}

PSQData PSQData::Of(const Json& data) {
  PSQData read;
  PSQEcon& econ = read.Econ;
  for (const Json& level : data["DefinedLevels"]) {
    econ.DefinedLevels.push_back({level["Height"].Int(), level["Width"].Int(), level["Time"].Int(),
                                  Named<PSQMovementMechanic>(level["MovementMechanic"]),
                                  Named<PSQBombMechanic>(level["BombMechanic"])});
  }
  for (const auto& [name, chance] : data["MovementMechanicChances"].Members())
    econ.MovementMechanicChances.push_back(
        {Named<PSQMovementMechanic>(name), float(chance.Double())});
  for (const auto& [name, chance] : data["BombChances"].Members())
    econ.BombChances.push_back({Named<PSQBombMechanic>(name), float(chance.Double())});
  for (const Json& row : data["ChestRewards"])
    econ.ChestRewards.push_back(
        {Named<PSQChestRewards::RewardType>(row["type"]), row["amount"].Int()});

  for (const Json& shape : data["LevelDefinitions"])
    read.LevelDefinitions.emplace_back().Decode(shape);
  for (const Json& set : data["ImageSets"]) {
    // The size before the push is the set's own position: the first gets 0. GetNewImageSet and
    // HasSprite index by position, so Index must stay equal to it.
    PSQImageSet made{int(read.ImageSets.size()), set["Name"].Text(), {}};
    for (const Json& picture : set["Sprites"])
      made.Sprites.push_back(Concat(set["Folder"].Text(), "/", picture.Text()));
    read.ImageSets.push_back(std::move(made));
  }
  return read;
}

void PSQDataController::InitKestrelSingleton() {
  const std::string text = WGResources::Load<std::string>("PSQData").value_or("");
  staticPSQData = PSQData::Of(Json::Parse(text).value_or(Json()));
  // Copied before the first Tune, since every tuning starts again from this record.
  shippedEcon_ = Econ();
  Tune();
}

void PSQDataController::Tune() {
  App::GetGameSepeciticEcon<PSQGameEcon>()->Tune(Econ(), shippedEcon_);
}

// Asking for picture 0 tells whether a set exists and has any picture; PSQLevel::IsPlayable uses
// it so.
bool PSQDataController::HasSprite(int imageSetIndex, int spriteIndex) const {
  return imageSetIndex >= 0 && imageSetIndex < std::ssize(ImageSets()) && spriteIndex >= 0 &&
         spriteIndex < std::ssize(ImageSets()[imageSetIndex].Sprites);
}

// Throws on an index out of range, so check stored indices with HasSprite first.
SpriteRef PSQDataController::GetSprite(int imageSetIndex, int spriteIndex) const {
  return Sprites::Get(ImageSets().at(imageSetIndex).Sprites.at(spriteIndex));
}

// ---- new levels ----

static int CollectionTiles(int levelIndex) {
  const auto* const collections = PSQCollectionsManager::Instance();
  return collections ? collections->ItemsPerLevel(levelIndex) : 0;
}

PSQLevel PSQDataController::GetNewLevel(int levelIndex) {
  PSQLevel level;
  level.LevelIndex = levelIndex;
  ChooseShape(level);
  // With LevelPerChestReward at 3, levels 0, 3 and 6 have a chest reward. The divisor is never
  // below 1, see PSQEcon::Follow.
  level.ChestReward = levelIndex % Econ().LevelPerChestReward == 0 ? Econ().ChestPerLevel : 0;
  level.collectionItems = CollectionTiles(levelIndex);
  level.timeRemaining = level.totalTime = level.LevelDefinition.Time;

  const PSQImageSet& set = GetNewImageSet();
  level.imageSetIndex = set.Index;
  int left = level.LevelDefinition.Width * level.LevelDefinition.Height;
  // A board of 6 by 5 has 30 cells and asks for 30 / 4 + 1 = 8 pictures: seven fill 28 cells, the
  // eighth the last 2. With 16 cells the fifth picture gets no tiles. The extra one is there for
  // the remainder.
  for (const int sprite : GetRandomSprites(levelIndex, set, left / DEFAULT_TILES_PER_PAIR + 1)) {
    const int tiles = std::min(left, DEFAULT_TILES_PER_PAIR);
    AddLevelTiles(level.LevelTiles, tiles, set.Index, sprite);
    left -= tiles;
  }
  // The tiles have no location yet, and IsPlayable then takes the cell from the place in the list.
  // So this shuffle is what lays out the board.
  Random().Shuffle(level.LevelTiles);
  return level;
}

void PSQDataController::ChooseShape(PSQLevel& level) {
  // With ten defined levels, indices 0 to 9 are fixed and 10 is the first to be drawn.
  if (level.LevelIndex < std::ssize(Econ().DefinedLevels)) {
    const PSQDefinedLevelInfo& fixed = Econ().DefinedLevels.at(level.LevelIndex);
    level.LevelDefinition.Height = fixed.Height;
    level.LevelDefinition.Width = fixed.Width;
    level.LevelDefinition.Time = fixed.Time;
    level.MovementMechanic = fixed.MovementMechanic;
    level.BombMechanic = fixed.BombMechanic;
    return;
  }
  const std::vector<PSQLevelDefinition>& shapes = staticPSQData.LevelDefinitions;
  RandomSet set;
  // The id is the position in shapes, so the roll can be used as an index.
  for (int i = 0; i < std::ssize(shapes); ++i) set.add(i, float(shapes[i].SelectionWeight));
  level.LevelDefinition = shapes.at(set.roll());
  level.MovementMechanic = GetMovementMechanic();
  level.BombMechanic = GetBombMechanic();
}

// Chances count in whole per cent.
template <class Row, class Mechanic>
static Mechanic Roll(const std::vector<Row>& rows, Mechanic Row::*mechanic) {
  RandomSet set;
  // A chance of 0.125 weighs 12, and one below 0.01 weighs nothing.
  for (const Row& row : rows) set.add(int(row.*mechanic), float(int(row.Chance * 100)));
  return Mechanic(set.roll());
}

PSQMovementMechanic PSQDataController::GetMovementMechanic() {
  return Roll(Econ().MovementMechanicChances, &PSQMovementChance::MovementMechanic);
}

PSQBombMechanic PSQDataController::GetBombMechanic() {
  return Roll(Econ().BombChances, &PSQBombChance::BombMechanic);
}

// 0 to count - 1 without those taken, in random order.
static std::vector<int> Others(size_t count, const std::vector<int>& taken) {
  std::vector<int> others(count);
  std::iota(others.begin(), others.end(), 0);
  for (const int one : taken) std::erase(others, one);
  Random().Shuffle(others);
  return others;
}

// The choice is narrowed to the first sets in play, but to no fewer than `least` and no more than
// exist.
const PSQImageSet& PSQDataController::GetNewImageSet(int least) {
  size_t sets = ImageSets().size();
  if (const auto* const collections = PSQCollectionsManager::Instance())
    sets = std::min<size_t>(sets, std::max(collections->SetsInPlay(), least));
  std::vector<int>& seen = gameStatus.SeenImageSets;
  // Fewer seen than sets means at least one is left over, so at(0) below finds it. When the sets
  // in play grow from one to three and 0 was seen, the next draw is 1 or 2.
  if (seen.size() >= sets) seen.clear();
  seen.push_back(Others(sets, seen).at(0));
  return ImageSets()[seen.back()];
}

// All pictures of the set in random order, the first so many from its collection.
static std::vector<int> CollectionFirst(const PSQImageSet& set, int items) {
  std::vector<int> sprites;
  if (const auto* const collections = PSQCollectionsManager::Instance())
    sprites = collections->GetRandomItems(items, set.Index);
  // Those from the collection are taken out of the rest, so no picture comes twice through this
  // step.
  for (const int other : Others(set.Sprites.size(), sprites)) sprites.push_back(other);
  return sprites;
}

std::vector<int> PSQDataController::GetRandomSprites(int levelIndex, const PSQImageSet& imageSet,
                                                     int count) {
  std::vector<int> sprites = CollectionFirst(imageSet, CollectionTiles(levelIndex));
  // Cuts from the end, where the ordinary pictures stand.
  sprites.resize(std::min<size_t>(count, sprites.size()));
  return sprites;
}

void PSQDataController::AddLevelTiles(std::vector<PSQTileData>& levelTiles, int tilesPerPair,
                                      int imageSet, int spriteIndex) {
  PSQTileData tile;
  tile.ImageSetIndex = imageSet;
  tile.SpriteIndex = spriteIndex;
  levelTiles.insert(levelTiles.end(), tilesPerPair, tile);
}

void PSQDataController::ChangeImageSet(PSQLevel& level) {
  std::map<int, size_t> turns;  // of each old picture: those of collection tiles choose first
  // A picture keeps the number of its first tile, as emplace ignores a key it already has. If the
  // collection tiles show pictures 7 and 2, in that order, 7 gets turn 0 and 2 gets turn 1.
  for (const PSQTileData& tile : level.LevelTiles)
    if (tile.type == PSQTileData::Type::Collection) turns.emplace(tile.SpriteIndex, turns.size());

  // A new round of sets, or the first after a resumed level, may draw the one that is to go. And
  // who has pictures to collect gets a set that lacks some, if there is another one.
  const auto isFull = [](int index) {
    auto* const collections = PSQCollectionsManager::Instance();
    const PSQCollection* const one = collections ? collections->GetCollection(index) : nullptr;
    return one && one->IsCompleted();
  };
  // A round already begun may hold all other sets but the right one; the full round after it
  // brings each once. Two rounds cover both.
  const size_t twoRounds = 2 * ImageSets().size();
  const PSQImageSet* set = &ImageSets()[level.imageSetIndex];
  for (size_t i = 0; i < twoRounds; ++i) {
    // At least two sets, so that a player with one in play can still get another.
    const PSQImageSet& drawn = GetNewImageSet(2);
    if (drawn.Index == level.imageSetIndex) continue;
    // Noted even when full: if no set lacks pictures, the last one drawn is used. With a single
    // set in the game, the old one stays and only its pictures are redrawn.
    set = &drawn;
    if (turns.empty() || !isFull(drawn.Index)) break;
  }
  level.imageSetIndex = set->Index;

  // Must come before the loop: here turns counts only the collection pictures, and the loop adds
  // the others.
  const std::vector<int> sprites = CollectionFirst(*set, int(turns.size()));
  for (PSQTileData& tile : level.LevelTiles) {
    // An old picture met before finds its turn again, a new one gets the next number, so equal
    // tiles stay equal. Removed tiles change too, since IsPlayable checks their pictures as well.
    const size_t turn = turns.emplace(tile.SpriteIndex, turns.size()).first->second;
    tile.ImageSetIndex = set->Index;
    // The remainder keeps the index in range when the set has fewer pictures than the level uses.
    tile.SpriteIndex = sprites[turn % sprites.size()];
  }
}

}  // namespace KVQ::Pairsnap
