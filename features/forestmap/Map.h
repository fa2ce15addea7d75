#pragma once
// Which trees of a forest stand, lie cut down or are still to plant. A plain value: the player has
// one, and so has each rival and each event with a forest. Stored and sent in the same shape:
//
//   {"area":[[{"type":"tree","id":0,"status":1}, ...]]}

#include "app/support/EncodableModel.h"

#include <optional>
#include <string>
#include <vector>

namespace ForestMap {

struct MapItem : EncodableModel {
  enum Status { kUnplanted = 0, kGrown = 1, kDamaged = 2 };

  MapItem() = default;
  MapItem(std::string mType, int mId, int mStatus)
      : type(std::move(mType)), id(mId), status(mStatus) {}
  bool IsTree() const { return type == "tree"; }

  std::string type;
  int id = 0;
  int status = kUnplanted;
};

class Map {
 public:
  Map() = default;
  explicit Map(std::vector<MapItem> initialAreaItems) : area{std::move(initialAreaItems)} {}
  // `trees` spots, of which the first `grown` stand.
  static Map Planted(int trees, int grown);
  // None when it has no spot to show.
  static std::optional<Map> Decode(const Json& json);
  Json Encode() const;
  friend std::string ToText(const Map& map) { return map.Encode().Write(); }
  friend bool FromText(std::string_view text, Map& map) {
    map = Decode(Json::Parse(text).value_or(Json())).value_or(Map());
    return true;
  }

  // The first area, the only one in use; none without it.
  std::vector<MapItem>* GetForestData() { return area.empty() ? nullptr : &area[0]; }
  const std::vector<MapItem>* GetForestData() const { return area.empty() ? nullptr : &area[0]; }
  bool ContainsDamagedTrees() const;
  int CurrentForestGrowth(bool includeDamagedTrees) const;

  std::vector<std::vector<MapItem>> area;
};

}  // namespace ForestMap
