/*
 * Keeps a level in two stored copies: the running state and the level as it began. SaveToPrefs
 * writes them, LoadFromJSON takes the first back after checking it, Restart puts the second in its
 * place, and Delete ends both. Questions such as CanRestart read the storage, not a level object.
 */
#include "games/pairs/data/PSQLevel.h"

#include "app/player/GameInPlay.h"
#include "engine/data/Log.h"
#include "games/pairs/data/PSQDataController.h"

#include <set>

namespace KVQ::Pairsnap {

static const GameInPlay kept(PSQLevel::LEVEL_PROGRESS_KEY), asItBegan(PSQLevel::LEVEL_START_KEY);

DESCRIBE(PSQLevelDefinition) {
  FIELDS(Height, Width, SelectionWeight, Time);
}

DESCRIBE(PSQTileData) {
  REQUIRED(ImageSetIndex, SpriteIndex, IsRemoved);
  Required("type", &Described::type).Mark("number");
  REQUIRED(location);
}

DESCRIBE(PSQLevel) {
  Field("Level", &Described::LevelIndex);
  Field("LevelDefinition", &Described::LevelDefinition).Mark("folded");
  Field("MovementMechanic", &Described::MovementMechanic).Mark("number");
  Field("BombMechanic", &Described::BombMechanic).Mark("number");
  FIELDS(Points, timeRemaining, totalTime, collectedChestRewards, directionIndex, imageSetIndex);
  FIELDS(hintsUsed, shufflesUsed, imageChangesUsed, freeHintsUsed);
  FIELDS(collectionItems, collectedCollectionItems, LevelTiles);
  Field("hintShown", &Described::hintShown).Mark("if any");
}

// "3,4" gives x 3 and y 4; further parts are ignored. On failure cell.x may already be
// overwritten. The leading :: is needed, as this overload hides the global ones.
bool FromText(std::string_view text, GridPos& cell) {
  const std::vector<std::string> place = Split(text, ",");
  return place.size() >= 2 && ::FromText(place[0], cell.x) && ::FromText(place[1], cell.y);
}

bool PSQLevel::IsNew() {
  return !kept.Waits();
}

// Set LevelIndex before the call: a stored level with another number, or with no time left, counts
// as over and is dropped without an error.
void PSQLevel::LoadFromJSON() {
  kept.Resume([this](const Json& stored) {
    const bool isOver = stored["Level"].Int() != LevelIndex || stored["timeRemaining"].Int() < 1;
    if (stored.IsObject() && isOver) return false;
    // Decoded into a copy, so a damaged record leaves this level as it was.
    PSQLevel read = *this;
    const bool isWhole =
        stored.IsObject() && read.Decode(stored, TemplateModel::Keystash) && read.IsPlayable();
    if (isWhole)
      *this = std::move(read);
    else
      Log::Error("PSQLevel: the stored level is damaged, it begins anew");
    return isWhole;
  });
}

// The board trusts its level: a tile for every cell, each in a place of its own, with a picture.
bool PSQLevel::IsPlayable() const {
  const int width = LevelDefinition.Width, height = LevelDefinition.Height;
  // Multiplied in 64 bits, for damaged sizes could overflow an int.
  if (width < 1 || height < 1 || int64_t{width} * height != std::ssize(LevelTiles)) return false;
  const PSQDataController* const data = PSQDataController::Instance();
  if (data && !data->HasSprite(imageSetIndex, 0)) return false;

  std::set<int> taken;
  for (int i = 0; i < std::ssize(LevelTiles); ++i) {
    const PSQTileData& tile = LevelTiles[i];
    // A tile without a location stands where its index puts it: at width 6, index 8 is column 3,
    // row 2.
    const auto [x, y] =
        tile.location == GridPos{} ? GridPos{i % width + 1, i / width + 1} : tile.location;
    if (x < 1 || x > width || y < 1 || y > height) return false;
    // The key is unique because x runs from 1 to width: at width 6, (6,1) gives 12 and (1,2) gives
    // 13. Removed tiles don't occupy their cell.
    if (!tile.IsRemoved && !taken.insert(y * width + x).second) return false;
    if (data && !data->HasSprite(tile.ImageSetIndex, tile.SpriteIndex)) return false;
  }
  return true;
}

// Pass saveStart only when the level begins, since it replaces what Restart goes back to.
void PSQLevel::SaveToPrefs(bool saveStart) const {
  const std::string state = Encode(TemplateModel::Keystash).Write();
  kept.Keep(state);
  if (saveStart) asItBegan.Keep(state);
}

void PSQLevel::Restart() {
  if (!asItBegan.Waits()) return kept.End();
  Json level = asItBegan.Read();
  level.Set("collectionItems", 0);
  // Read before kept.End(), which closes the running record; the start copy doesn't know of a hint
  // shown later.
  if (kept.Read()["hintShown"].Bool()) level.Set("hintShown", true);
  kept.End();  // with what has helped in it
  kept.Keep(level.Write());
}

bool PSQLevel::CanRestart() {
  return !IsNew() && asItBegan.Waits();
}

// The running level stays; only CanRestart turns false.
void PSQLevel::ForbidRestart() {
  Prefs::DeleteKey(asItBegan.Key());
}

bool PSQLevel::HasPicturesToCollect() {
  const Json level = kept.Read();  // the tiles belong to it
  for (const Json& tile : level["LevelTiles"])
    if (tile["type"].Int() == int(PSQTileData::Type::Collection)) return true;
  return false;
}

void PSQLevel::Delete() {
  kept.End();
  asItBegan.End();
}

}  // namespace KVQ::Pairsnap
