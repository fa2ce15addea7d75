#pragma once
// The shelter, laid over the lobby: the pets that came last play in its yard, above the list of
// all. The pickup has its places here and a popup, but nobody comes to fetch pets yet.

#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

namespace Pawlexa {

class PWQShelterScreen : public Component {
 public:
  static constexpr std::string_view kScene = "PWQ_Shelter";

  std::vector<Ref<SceneObject>> idlePetTransforms;
  Ref<SceneObject> inventoryTransform;
  SceneObject* inventoryMoldkit = nullptr;
  Ref<Label> petJournalText;
  Ref<SceneObject> nobodyYet;
  Ref<SceneObject> pickupReadyGroup, pickupTimerGroup;
  Ref<Label> pickupTimerText;
  Ref<Button> pickupButton;

  void OnStart() override;
};

// Nothing opens this window yet.
class PWQPetPickupPopup : public Component {
 public:
  Ref<Button> collectButton, closeButton;
  Ref<SceneObject> timerGroup, petGrid;
  Ref<Label> timerText, rewardText;
  Ref<GridCoinCollectAnimationInstantiator> coinAnimation;
  SceneObject* petMoldkit = nullptr;
};

}  // namespace Pawlexa
