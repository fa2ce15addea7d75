#pragma once
// The pets' screen: a card for each, and above them the profile of the one chosen.

#include "engine/scene/Component.h"
#include "features/pets/LXQPet.h"

class LXQPetCardItem;
class LXQPetProfile;

class PetsScreenMain : public Component {
 public:
  Ref<Button> buttonExit, buttonInfo;
  Ref<LXQPetProfile> petProfile;
  Ref<SceneObject> petsContainer;  // of lines, each in the middle however many cards it gets
  SceneObject* petCardItemMoldkit = nullptr;

  void Refresh(LXQPet* pet = nullptr);  // none: the one chosen before, or the first
  void OnPetsStatusUpdated() { Refresh(); }

  void OnStart() override;

 private:
  void Initialize();
  void UpdateCardsCollection(LXQPet* highlightPet);
  void OnClick_PetsInfo();
  void BackToLobby();

  LXQPet* HighlightPet = nullptr;
  std::vector<Ref<LXQPetCardItem>> cards_;
};
