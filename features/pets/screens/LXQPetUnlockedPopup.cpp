#include "features/pets/screens/LXQPetUnlockedPopup.h"

#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "features/pets/LXQPet.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "features/pets/screens/PetFigure.h"

using This = LXQPetUnlockedPopup;
static const auto described = Describe<This, Component>("LXQPetUnlockedPopup")
                                  .Required("figure", &This::figure)
                                  .Required("description", &This::description)
                                  .Required("buttonText", &This::buttonText)
                                  .Required("meetPetButton", &This::meetPetButton)
                                  .Required("closeButton", &This::closeButton);

void This::Setup(LXQPet& pet) {
  pet_ = &pet;
  figure->ShowAtItsBest(pet);
  description->SetText(
      Format(Localization::Localize("lxqpets_unlocked_desc",
                                    "You’ve collected enough cards to unlock {0}!"),
             pet.GetPrettyName()));
  buttonText->SetText(
      Format("{0} {1}", Localization::Localize("meet_upper", "MEET"), pet.Info.Name));
}

void This::OnStart() {
  meetPetButton->clicked.Add(this, &This::OnClick_MeetPet);
  closeButton->clicked.Add(this, &This::Close);
  figure->Cheer();
  PlayEventSound("PetLevelUp");
}

void This::OnClick_MeetPet() {
  LXQPetsScreenUI::ShowMainScreen(pet_);
  Close();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}
