#pragma once
// Lays the player's photo from the social network over the avatar, if the club profile uses it. It
// stands beside a TextureImage.

#include "engine/scene/Component.h"

class SocialPhoto : public Component {
 public:
  void ShowMine();  // may be called again and again: each photo is asked for once

 private:
  std::string asked_;
};
