#include "games/pairs/data/PSQLevel.h"

#include "app/player/GameInPlay.h"
#include "engine/data/Log.h"
#include "games/pairs/data/PSQDataController.h"

#include <set>

namespace KVQ::Pairsnap {

static const GameInPlay kept(PSQLevel::LEVEL_PROGRESS_KEY), asItBegan(PSQLevel::LEVEL_START_KEY);

// In the order in which they are stored.
static constexpr std::pair<std::string_view, int PSQLevel::*> kNumbers[] = {
    {"Points", &PSQLevel::Points},
    {"timeRemaining", &PSQLevel::timeRemaining},
    {"totalTime", &PSQLevel::totalTime},
    {"collectedChestRewards", &PSQLevel::collectedChestRewards},
    {"directionIndex", &PSQLevel::directionIndex},
    {"imageSetIndex", &PSQLevel::imageSetIndex},
    {"hintsUsed", &PSQLevel::hintsUsed},
    {"shufflesUsed", &PSQLevel::shufflesUsed},
    {"imageChangesUsed", &PSQLevel::imageChangesUsed},
    {"freeHintsUsed", &PSQLevel::freeHintsUsed},
    {"collectionItems", &PSQLevel::collectionItems},
    {"collectedCollectionItems", &PSQLevel::collectedCollectionItems},
};

Json PSQLevelDefinition::Serialize() const {
  return Json()
      .Set("Height", Height)
      .Set("Width", Width)
      .Set("SelectionWeight", SelectionWeight)
      .Set("Time", Time);
}

PSQLevelDefinition PSQLevelDefinition::Deserialize(const Json& stored) {
  return {stored["Height"].Int(), stored["Width"].Int(), stored["SelectionWeight"].Int(),
          stored["Time"].Int()};
}

Json PSQTileData::Serialize() const {
  return Json()
      .Set("ImageSetIndex", ImageSetIndex)
      .Set("SpriteIndex", SpriteIndex)
      .Set("IsRemoved", IsRemoved)
      .Set("type", static_cast<int>(type))
      .Set("location", ToText(location));
}

bool PSQTileData::Deserialize(const Json& stored) {
  if (!stored.Has("ImageSetIndex") || !stored.Has("SpriteIndex") || !stored.Has("IsRemoved"))
    return false;
  ImageSetIndex = stored["ImageSetIndex"].Int();
  SpriteIndex = stored["SpriteIndex"].Int();
  IsRemoved = stored["IsRemoved"].Bool();
  const std::vector<std::string> place = Split(stored["location"].Text(), ",");
  return FromText(stored["type"].Text(), type) && place.size() >= 2 &&
         FromText(place[0], location.x) && FromText(place[1], location.y);
}

bool PSQLevel::IsNew() {
  return !kept.Waits();
}

void PSQLevel::LoadFromJSON() {
  kept.Resume([this](const Json& stored) {
    const bool isOver = stored["Level"].Int() != LevelIndex || stored["timeRemaining"].Int() < 1;
    if (stored.IsObject() && isOver) return false;
    PSQLevel read = *this;
    const bool isWhole = stored.IsObject() && read.Read(stored) && read.IsPlayable();
    if (isWhole)
      *this = std::move(read);
    else
      Log::Error("PSQLevel: the stored level is damaged, it begins anew");
    return isWhole;
  });
}

bool PSQLevel::Read(const Json& stored) {
  for (const auto& [key, number] : kNumbers)
    if (stored.Has(key)) this->*number = stored[key].Int();
  if (stored.Has("LevelDefinition")) {
    LevelDefinition = PSQLevelDefinition::Deserialize(
        Json::Parse(stored["LevelDefinition"].Text()).value_or(Json()));
  }
  hintShown = stored["hintShown"].Bool();
  if (stored.Has("LevelTiles")) LevelTiles.clear();
  for (const Json& tile : stored["LevelTiles"])
    if (tile.IsObject() && !LevelTiles.emplace_back().Deserialize(tile)) return false;

  const auto read = [&](std::string_view key, auto& mechanic) {
    return !stored.Has(key) || FromText(stored[key].Text(), mechanic);
  };
  return read("BombMechanic", BombMechanic) && read("MovementMechanic", MovementMechanic);
}

// The board trusts its level: a tile for every cell, each in a place of its own, with a picture.
bool PSQLevel::IsPlayable() const {
  const int width = LevelDefinition.Width, height = LevelDefinition.Height;
  if (width < 1 || height < 1 || int64_t{width} * height != std::ssize(LevelTiles)) return false;
  const PSQDataController* const data = PSQDataController::Instance();
  if (data && !data->HasSprite(imageSetIndex, 0)) return false;

  std::set<int> taken;
  for (int i = 0; i < std::ssize(LevelTiles); ++i) {
    const PSQTileData& tile = LevelTiles[i];
    const auto [x, y] =
        tile.location == GridPos{} ? GridPos{i % width + 1, i / width + 1} : tile.location;
    if (x < 1 || x > width || y < 1 || y > height) return false;
    if (!tile.IsRemoved && !taken.insert(y * width + x).second) return false;
    if (data && !data->HasSprite(tile.ImageSetIndex, tile.SpriteIndex)) return false;
  }
  return true;
}

void PSQLevel::SaveToPrefs(bool saveStart) const {
  Json stored;
  stored.Set("Level", LevelIndex)
      .Set("LevelDefinition", LevelDefinition.Serialize().Write())
      .Set("MovementMechanic", static_cast<int>(MovementMechanic))
      .Set("BombMechanic", static_cast<int>(BombMechanic));
  for (const auto& [key, number] : kNumbers) stored.Set(key, this->*number);
  Json tiles = Json::EmptyArray();
  for (const PSQTileData& tile : LevelTiles) tiles.Add(tile.Serialize());
  stored.Set("LevelTiles", std::move(tiles));
  if (hintShown) stored.Set("hintShown", true);

  kept.Keep(stored.Write());
  if (saveStart) asItBegan.Keep(stored.Write());
}

void PSQLevel::Restart() {
  asItBegan.Waits() ? kept.Keep(asItBegan.Read().Write()) : kept.End();
}

void PSQLevel::Delete() {
  kept.End();
  asItBegan.End();
}

}  // namespace KVQ::Pairsnap
