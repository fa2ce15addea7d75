#pragma once
// Tells that a pet has cards enough, and leads to its profile, where the player unlocks it.

#include "features/pets/LXQPet.h"
#include "ui/windows/Popup.h"

class PetFigure;

class LXQPetUnlockedPopup : public Popup {
 public:
  Ref<PetFigure> figure;
  Ref<Label> description, buttonText;
  Ref<Button> meetPetButton, closeButton;

  void Setup(LXQPet& pet);  // in place of the pet before
  void OnClick_MeetPet();

  void OnStart() override;

 private:
  LXQPet* pet_ = nullptr;
};
