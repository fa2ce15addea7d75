#pragma once
// Carries the managers that live through lobby and game (see SceneManagers.h). One loader at a time
// has them; another one, in a scene loaded later, removes itself. Entering a mini-game ends them.

#include "engine/scene/Component.h"

class WGManagerLoader : public Component {
 public:
  void KillYourself();

  void OnCreated() override;
  void OnStart() override;
};
