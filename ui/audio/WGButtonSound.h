#pragma once
// Beside a Button: lets the game's usual button sound be heard at each click.

#include "engine/scene/Component.h"

class WGButtonSound : public Component {
 public:
  void OnStart() override;
};
