#pragma once
// The list of who lives in the shelter, the newest first. AddPet and RemovePet change only what it
// shows; the shelter itself changes through PWQShelterController.

#include "engine/scene/Component.h"
#include "games/rescue/levels/PetData.h"
#include "games/rescue/pets/SnugpawType.h"

namespace Pawlexa {

class PWQStoredPetDisplay;

class PWQShelterInventory : public Component {
 public:
  Ref<Label> titleText;
  Ref<SceneObject> scrollViewContentTransform;
  SceneObject* petStoredMoldkit = nullptr;

  void Refresh();
  void AddPet(SnugpawType type);
  bool RemovePet(SnugpawType type);
  void RemoveLastPet() { RemovePet(lastPetAdded); }  // Nothing calls this yet.
  int GetTotalPetAmount() const;
  void OnInventoryClicked();  // Nothing calls this yet.

  void OnCreated() override;
  void OnEnabled() override { Refresh(); }

 private:
  size_t IndexOf(SnugpawType type) const;  // past the end when it is not listed
  void AddRow(PetData pet);
  void ShowTitle();

  std::vector<PetData> petDataList;
  std::vector<Ref<PWQStoredPetDisplay>> petDisplays;  // in the same order
  SnugpawType lastPetAdded{};
};

}  // namespace Pawlexa
