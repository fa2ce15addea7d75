#include "features/daily/zoo/DailyChallengeZooTilesConfig.h"

#include "engine/data/Text.h"
#include "features/daily/zoo/ZooTile.h"

#include <algorithm>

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
  const bool large = type == DailyChallengeZooTileType::LARGE;
  return Sprites::Get(Concat("features/daily/zoo/", large ? "large/tile-" : "", *found));
}
