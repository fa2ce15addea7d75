/*
 * Maps pictures to numbers and back, the number being the place in avatarSprites. Saved numbers
 * therefore change their picture if the list is reordered, and new pictures belong at the end.
 */
#include "social/identity/AvatarConfig.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"

#include <algorithm>

DESCRIBE(AvatarConfig, Component) {
  FIELDS(avatarSprites);
}

const AvatarConfig& AvatarConfig::OfPlayers() {
  return *Resources::Template("social/identity/Avatars")->Get<AvatarConfig>();
}

SpriteRef AvatarConfig::GetAvatarSpriteByID(int id) const {
  if (id >= 0 && id < AvatarSpritesCount()) return avatarSprites[id];
  Log::Warning("Returning random Avatar Sprite for: ", id);
  return avatarSprites.empty() ? nullptr : Random().Pick(avatarSprites);
}

// A result of 0 can mean the first picture or, without randomIfNotFound, that none matched.
int AvatarConfig::GetIDByAvatarSprite(const SpriteRef& sprite, bool randomIfNotFound) const {
  const auto found = std::ranges::find(avatarSprites, sprite);
  if (found != avatarSprites.end()) return static_cast<int>(found - avatarSprites.begin());
  return randomIfNotFound ? Random().Below(AvatarSpritesCount()) : 0;
}
