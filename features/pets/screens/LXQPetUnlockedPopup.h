#pragma once
// Tells that a pet has cards enough, and leads to its profile, where the player unlocks it.

#include "engine/scene/Component.h"
#include "features/pets/LXQPet.h"

class Button;
class Label;
class PetFigure;

class LXQPetUnlockedPopup : public Component {
 public:
  Ref<PetFigure> figure;
  Ref<Label> description, buttonText;
  Ref<Button> meetPetButton, closeButton;

  void Setup(LXQPet& pet);  // in place of the pet before
  void OnClick_MeetPet();
  void Close();

  void OnStart() override;

 private:
  LXQPet* pet_ = nullptr;
};
