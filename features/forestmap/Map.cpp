/*
 * Builds, stores and counts the spots of a forest, all in the first area. Encode writes that area
 * even for an empty map, as [[]], and Decode answers such a text with none.
 */
#include "features/forestmap/Map.h"

#include <algorithm>

namespace ForestMap {

DESCRIBE_AS("Groveline.MapItem", MapItem) {
  FIELDS(type, id, status);
}

Map Map::Planted(int trees, int grown) {
  std::vector<MapItem> spots;
  // Planted(20, 3) gives ids 0 to 2 grown and 3 to 19 unplanted; a `grown` above `trees` just
  // fills the forest.
  for (int id = 0; id < trees; ++id)
    spots.emplace_back("tree", id, id < grown ? MapItem::kGrown : MapItem::kUnplanted);
  return Map(std::move(spots));
}

std::optional<Map> Map::Decode(const Json& json) {
  std::vector<MapItem> spots;
  for (const Json& spot : json["area"][size_t{0}])
    if (spot.IsObject()) spots.emplace_back().Decode(spot);
  if (spots.empty()) return std::nullopt;
  return Map(std::move(spots));
}

Json Map::Encode() const {
  Json spots = Json::EmptyArray();
  if (!area.empty())
    for (const MapItem& spot : area[0]) spots.Add(spot.Encode());
  return Json().Set("area", Json().Add(std::move(spots)));
}

bool Map::ContainsDamagedTrees() const {
  // With 5 trees standing and 2 cut down, this compares 7 with 5.
  return CurrentForestGrowth(true) > CurrentForestGrowth(false);
}

int Map::CurrentForestGrowth(bool includeDamagedTrees) const {
  if (area.empty()) return 0;
  return static_cast<int>(std::ranges::count_if(area[0], [&](const MapItem& spot) {
    return spot.IsTree() && spot.status != MapItem::kUnplanted &&
           (includeDamagedTrees || spot.status != MapItem::kDamaged);
  }));
}

}  // namespace ForestMap
