#pragma once
// Nothing uses this yet. On a label: shows the name of the running game.

#include "engine/scene/Component.h"

class SetTextToGameName : public Component {
 public:
  void OnStart() override;
};
