#pragma once
// The pictures of the zoo tiles: each animal on its tile, small for rows and large for itself.

#include "engine/ui/Sprites.h"

#include <string_view>

enum class DailyChallengeZooTileType { SMALL, LARGE };

struct DailyChallengeZooTilesConfig {
  // By the tile's whole name in any case, else by a part of it. None when no animal is called so.
  static SpriteRef GetSprite(DailyChallengeZooTileType type, std::string_view name);
};
