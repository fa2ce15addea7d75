#pragma once
// Says what a power-up does and shows how it is used. A tap on its button opens it.

#include "engine/scene/Component.h"
#include "games/blocks/powerups/PowerUpType.h"

namespace Tessarock {

class TKQPowerupInfoPopup : public Component {
 public:
  Ref<Button> closeButton;
  Ref<Label> titleText, infoText;
  std::vector<Ref<SceneObject>> pages;  // by the number of the type

  void Initialize(PowerUpType powerupType);
  void OnCreated() override;
};

}  // namespace Tessarock
