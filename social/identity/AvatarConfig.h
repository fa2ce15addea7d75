#pragma once
// A set of pictures that saves and servers know by their number. It stands alone in a template;
// that of the players is "social/identity/Avatars".

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class AvatarConfig : public Component {
 public:
  static const AvatarConfig& OfPlayers();

  std::vector<SpriteRef> avatarSprites;

  int AvatarSpritesCount() const { return static_cast<int>(avatarSprites.size()); }
  SpriteRef GetAvatarSpriteByID(int id) const;  // for an unknown one any, with a warning
  int GetIDByAvatarSprite(const SpriteRef& sprite, bool randomIfNotFound) const;  // else 0
};
