/*
 * Answers questions about the objects of one restaurant and turns them into JSON and back. The
 * counts and the encoding read the first area through Items, while the two methods that hand out
 * or change items go to the area directly and check that it exists. Encode and Decode share one
 * layout, a list of areas of which only the first is used.
 */
#include "games/restaurant/model/Map.h"

#include "engine/data/Random.h"
#include "games/restaurant/RestaurantHooks.h"

#include <algorithm>

namespace Larderlux {

const std::vector<MapItem>& Map::Items() const {
  // A shared empty list stands in when there is no area, so the callers can loop without a null
  // check.
  static const std::vector<MapItem> none;
  return area.empty() ? none : area[0];
}

int Map::Count(int status) const {
  return static_cast<int>(std::ranges::count_if(
      Items(), [&](const MapItem& item) { return item.IsObject() && item.status == status; }));
}

int Map::CurrentRestaurantStage(bool includeDamagedObjects) const {
  // With 5 built and 1 damaged object this gives 5, or 6 when damaged ones are included.
  return Count(MapItem::kBuilt) + (includeDamagedObjects ? Count(MapItem::kDamaged) : 0);
}

int Map::TotalRestaurantItemsGrowthCount() const {
  return static_cast<int>(std::ranges::count_if(Items(), &MapItem::IsObject));
}

int Map::FirstBrokenItem() const {
  const auto broken = std::ranges::find(Items(), MapItem::kDamaged, &MapItem::status);
  return broken == Items().end() ? -1 : static_cast<int>(broken - Items().begin());
}

// The pointer leads into the area itself, so the caller can change the item's status through it;
// it lasts only as long as the list is not resized or replaced.
MapItem* Map::GetRandomObjectForAttack() {
  if (area.empty()) return nullptr;
  std::vector<MapItem*> intact;
  for (MapItem& item : area[0])
    if (item.status == MapItem::kBuilt) intact.push_back(&item);
  return intact.empty() ? nullptr : Random().Pick(intact);
}

void Map::HackToFixAllBrokenItems() {
  if (area.empty()) return;
  for (MapItem& item : area[0])
    if (item.IsObject() && item.status == MapItem::kDamaged) item.status = MapItem::kBuilt;
  RestaurantHooks::Get().sendMap.Run();
}

Json Map::Encode() const {
  Json items = Json::EmptyArray();
  for (const MapItem& item : Items())
    items.Add(Json().Set("type", item.type).Set("id", item.id).Set("status", item.status));
  return Json().Set("area", Json().Add(items)).Set("StarCollected", StarCollected);
}

Json Map::EncodeStored() const {
  // Decode does not read these two extra values; they are worked out anew from the items.
  return Encode()
      .Set("NumOfBrokenRestaurantItems", NumOfBrokenRestaurantItems())
      .Set("FirstBrokenItem", FirstBrokenItem());
}

std::optional<Map> Map::Decode(const Json& json) {
  const Json& first = json["area"][size_t{0}];
  // Without a list as first area there is no map at all, whereas an empty list gives a map with an
  // empty area.
  if (!first.IsArray()) return {};
  std::vector<MapItem> items;
  for (const Json& item : first) {
    if (!item.IsObject()) continue;
    // A status out of range is pulled to the nearest valid one: 7 becomes damaged, -1 unbuilt.
    items.push_back({item["type"].Text(), item["id"].Int(),
                     std::clamp(item["status"].Int(), MapItem::kUnbuilt, MapItem::kDamaged)});
  }
  Map map(std::move(items));
  map.StarCollected = json["StarCollected"].Int();
  return map;
}

}  // namespace Larderlux
