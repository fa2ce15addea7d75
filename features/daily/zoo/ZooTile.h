#pragma once
// The animals that daily-challenge stars collect. A lifetime tile is owned once all the player's
// stars reach its number. A monthly one is offered for a month and won with that month's stars.

#include <array>
#include <string>
#include <string_view>
#include <vector>

class DateTime;

struct ZooTile {
  std::string_view name;  // also for the server and the pictures
  int requiredStars = 0;  // for a monthly tile, the economy's goal goes before it
  std::string_view funFact;

  std::string ToString() const;
};

struct ZooTilePool {
  static const std::array<ZooTile, 23> LifetimeZooTiles;  // fewest stars first
  static const std::array<ZooTile, 18> MonthlyZooTiles;

  static const ZooTile* Monthly(std::string_view name);  // or none
  // The one to offer: not owned, and not last month's while there is another. None when all are.
  static const ZooTile* ForMonth(DateTime month, const std::vector<const ZooTile*>& owned,
                                 std::string_view last);
};
