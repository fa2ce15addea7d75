#include "features/raids/RaidAvatars.h"

#include "engine/scene/Resources.h"

const AvatarConfig& RaidAvatars::Config() {
  return *Resources::Template("features/raids/Avatars")->Get<AvatarConfig>();
}
