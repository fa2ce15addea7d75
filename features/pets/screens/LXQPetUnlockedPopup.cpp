/*
 * Presents a pet that can now be unlocked, and on a tap opens the pets' screen at that pet before
 * closing itself. Setup fills in the pet and may be called again for another.
 */
#include "features/pets/screens/LXQPetUnlockedPopup.h"

#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "features/pets/screens/PetFigure.h"
#include "ui/audio/Play.h"

DESCRIBE(LXQPetUnlockedPopup, Popup) {
  REQUIRED(figure, description, buttonText, meetPetButton, closeButton);
}

void LXQPetUnlockedPopup::Setup(LXQPet& pet) {
  pet_ = &pet;
  // Show would draw a pet that is neither active nor unlocked as a silhouette; here the player is
  // to see what awaits.
  figure->ShowAtItsBest(pet);
  description->SetText(
      Format(Localization::Localize("lxqpets_unlocked_desc",
                                    "You’ve collected enough cards to unlock {0}!"),
             pet.GetPrettyName()));
  buttonText->SetText(
      Format("{0} {1}", Localization::Localize("meet_upper", "MEET"), pet.Info.Name));
}

void LXQPetUnlockedPopup::OnStart() {
  meetPetButton->clicked.Add(this, &LXQPetUnlockedPopup::OnClick_MeetPet);
  closeButton->clicked.Add(this, &LXQPetUnlockedPopup::Close);
  figure->Cheer();
  PlaySound("PetLevelUp");
}

void LXQPetUnlockedPopup::OnClick_MeetPet() {
  // Should no Setup have come before, the pointer is null and the screen falls back to its first
  // pet.
  LXQPetsScreenUI::ShowMainScreen(pet_);
  Close();
}
