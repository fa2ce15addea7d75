/*
 * Finds a tile's picture by turning its name into a file name and comparing that with the known
 * animals, lifetime tiles first and monthly ones after.
 */
#include "features/daily/zoo/DailyChallengeZooTilesConfig.h"

#include "engine/data/Text.h"
#include "features/daily/zoo/ZooTile.h"

#include <algorithm>

// How the names of their pictures begin.
static constexpr std::string_view smallTiles = "features/daily/zoo/";
static constexpr std::string_view largeTiles = "features/daily/zoo/large/tile-";

// A tile called "Red Panda" would become "red-panda".
static std::string FileName(std::string_view animal) {
  return Replace(ToLower(animal), " ", "-");
}

SpriteRef DailyChallengeZooTilesConfig::GetSprite(DailyChallengeZooTileType type,
                                                  std::string_view name) {
  std::vector<std::string> animals;
  for (const ZooTile& tile : ZooTilePool::LifetimeZooTiles) animals.push_back(FileName(tile.name));
  for (const ZooTile& tile : ZooTilePool::MonthlyZooTiles) animals.push_back(FileName(tile.name));

  const std::string wanted = FileName(name);
  auto found = std::ranges::find(animals, wanted);  // first, for there is an ant in the elephant
  if (found == animals.end())
    found = std::ranges::find_if(animals, [&](const auto& one) { return Contains(one, wanted); });
  if (found == animals.end()) return {};
  // The path is built from the animal that was found, not from the name asked for, so a part such
  // as "panda" could still lead to the picture of "red-panda".
  return Sprites::Get(
      Concat(type == DailyChallengeZooTileType::LARGE ? largeTiles : smallTiles, *found));
}
