#pragma once
// Which objects of one restaurant are built, and which of them are damaged. The player's is stored
// and sent to the raid server; those of rivals are made on the device (LDQGameEconHelper).

#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <vector>

namespace Larderlux {

struct MapItem {
  static constexpr int kUnbuilt = 0, kBuilt = 1, kDamaged = 2;
  static constexpr std::string_view kObject = "tree";  // the server's word for any object

  std::string type;
  int id = 0;
  int status = kUnbuilt;

  bool IsObject() const { return type == kObject; }
  bool operator==(const MapItem&) const = default;
};

class Map {
 public:
  Map() = default;  // without an area
  explicit Map(std::vector<MapItem> initialAreaItems) : area{std::move(initialAreaItems)} {}
  bool operator==(const Map&) const = default;

  std::vector<std::vector<MapItem>> area;  // only the first counts
  int StarCollected = 0;                   // those that the restaurant's progress bar holds back

  // None without an area.
  std::vector<MapItem>* GetRestaurantData() { return area.empty() ? nullptr : &area[0]; }
  const std::vector<MapItem>* GetRestaurantData() const {
    return area.empty() ? nullptr : &area[0];
  }

  int CurrentRestaurantStage(bool includeDamagedObjects) const;
  int TotalRestaurantItemsGrowthCount() const;
  int NumOfBrokenRestaurantItems() const { return Count(MapItem::kDamaged); }
  bool ContainsDamagedObjects() const { return Count(MapItem::kDamaged) > 0; }
  int AttackableObjects() const { return Count(MapItem::kBuilt); }
  bool ContainsAttackableObjects() const { return AttackableObjects() > 0; }
  int FirstBrokenItem() const;          // its position; -1: none
  MapItem* GetRandomObjectForAttack();  // an intact one, or none
  void HackToFixAllBrokenItems();       // and tells the raid server

  Json Encode() const;        // for the raid server
  Json EncodeStored() const;  // also with the number of broken objects and the first of them
  static std::optional<Map> Decode(const Json& json);  // either form
  friend std::string ToText(const Map& map) { return map.EncodeStored().Write(); }
  friend bool FromText(std::string_view text, Map& map) {
    map = Decode(Json::Parse(text).value_or(Json())).value_or(Map());
    return true;
  }

 private:
  const std::vector<MapItem>& Items() const;
  int Count(int status) const;
};

}  // namespace Larderlux
