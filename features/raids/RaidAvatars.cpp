/*
 * Finds portraits by id in a shared template and puts them on images.
 */
#include "features/raids/RaidAvatars.h"

#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Image.h"

const AvatarConfig& RaidAvatars::Config() {
  // The template must exist and carry an AvatarConfig, as both are dereferenced at once.
  return *Resources::Template("features/raids/Avatars")->Get<AvatarConfig>();
}

void RaidAvatars::Show(Image& picture, int avatarId) {
  picture.SetSprite(Config().GetAvatarSpriteByID(avatarId));
}
