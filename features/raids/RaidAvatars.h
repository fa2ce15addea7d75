#pragma once
// The portraits of rivals and of the player in the games with raids: round, with a white rim.

#include "social/identity/AvatarConfig.h"

struct RaidAvatars {
  static constexpr int kCount = 25;
  static const AvatarConfig& Config();
  static void Show(Image& picture, int avatarId);
};
