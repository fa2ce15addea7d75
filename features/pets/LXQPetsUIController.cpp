/*
 * Brings up the introduction of new pets in a level: the hint button is refreshed first, then the
 * popup is requested and handed the pets, and either step is skipped when its object is not there.
 */
#include "features/pets/LXQPetsUIController.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Scenes.h"
#include "features/pets/LXQPetsFtuxPopup.h"
#include "words/hints/WGHintButton.h"

void LXQPetsUIController::ShowFTUX(const std::vector<LXQPet*>& pets) {
  UpdateHintButtonUI();  // it is about to be pointed at
  if (auto* const popup = MetaGame().ShowNext<LXQPetsFtuxPopup>()) popup->SetupFtux(pets);
}

void LXQPetsUIController::UpdateHintButtonUI() {
  if (auto* const button = Scenes::FindFirst<WGHintButton>()) button->UpdateDisplay();
}
