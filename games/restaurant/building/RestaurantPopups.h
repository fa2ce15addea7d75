#pragma once
// The two small windows of the restaurant screen.

#include "app/SceneType.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace Larderlux {

// The chest that waits in a new restaurant. It opens, takes the player along to the slot, and pays
// its spins there; until then the chest counts as closed, so a killed game offers it again.
class LDQForestChestButtonPopup : public Component {
 public:
  Ref<Button> chestButton;
  Ref<SceneObject> bg, glow, chest, battery;

  void OnChestClicked();
  void OnSceneLoaded(SceneType type);
  void OnSwiperFinished();
  Routine DelayOpenChest();

  void OnCreated() override;
  void OnStart() override;

 private:
  void GoToSlot();
};

// The last restaurant is complete.
class LDQNoMoreRestaurantPopup : public Component {
 public:
  Ref<Button> playButton;

  void OnStart() override;
};

}  // namespace Larderlux
