#pragma once
// Gives the valley the light of the running game: sky and colours of the "Background" in the game's
// own folder. Games without one keep the evening.

#include "engine/scene/Component.h"

class GameLight : public Component {
 public:
  void OnCreated() override;
};
