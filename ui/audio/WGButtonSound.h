#pragma once
// Beside a Button: lets the game's usual button sound be heard at each click. All shared buttons
// carry it; one that has a sound of its own says <WGButtonSound enabled="false"/>.

#include "engine/scene/Component.h"

class WGButtonSound : public Component {
 public:
  void OnStart() override;
};
