/*
 * Fills the shelter's scene once, when it starts, with what PWQShelterController holds at that
 * moment: the inventory, the journal's button, the note for an empty shelter and the pets in the
 * yard. Nothing here follows later changes, so the yard stays as OnStart left it.
 */
#include "games/rescue/shelter/PWQShelterScreen.h"

#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/shelter/PWQPetJournalPopup.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/DescribeWindowManager.h"

namespace Pawlexa {

DESCRIBE(PWQShelterScreen, Component) {
  REQUIRED(idlePetTransforms, inventoryTransform, inventoryMoldkit, petJournalText, nobodyYet);
  FIELDS(pickupReadyGroup, pickupTimerGroup, pickupTimerText, pickupButton);
}

DESCRIBE(PWQPetPickupPopup, Component) {
  REQUIRED(collectButton, closeButton, timerGroup, petGrid, timerText, rewardText, coinAnimation,
           petMoldkit);
}

class ShelterWindow : public KVQWindow {};
class ShelterWindowManager : public OverlayWindowManager<ShelterWindowManager, ShelterWindow> {};

static const auto describedManager = DescribeWindowManager<ShelterWindowManager, ShelterWindow>(
    "ShelterWindowManager", "ShelterWindow");
static const WindowRoute route(kPawlexa, WindowRoutes::Windows(), 60, ShelterWindowManager::Host);

void PWQShelterScreen::OnStart() {
  const auto& shelter = *PWQShelterController::Instance();
  const auto& held = shelter.PetDataList();
  SceneObject::Copy(inventoryMoldkit, inventoryTransform);
  petJournalText->SetText(PWQPetJournalPopup::ButtonText());
  nobodyYet->SetActive(held.empty());
  // The list is read from its end, which puts the newest pet in the first place. With 5 pets and 3
  // places, those at 4, 3 and 2 are shown; with fewer pets than places, the last places stay
  // empty.
  for (size_t i = 0; i < held.size() && i < idlePetTransforms.size(); ++i) {
    SceneObject* const place = idlePetTransforms[i];
    Snugpaw* const pet = shelter.GetPet(held.rbegin()[i].type)->CopyInto(place, place->width());
    // Places at or left of zero get the flipped pet.
    pet->Flip(place->anchored().x <= 0);
  }
}

}  // namespace Pawlexa
