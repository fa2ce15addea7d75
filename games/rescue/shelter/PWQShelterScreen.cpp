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

using This = PWQShelterScreen;
using Pickup = PWQPetPickupPopup;

static const auto described = Describe<This, Component>("PWQShelterScreen")
                                  .Required("idlePetTransforms", &This::idlePetTransforms)
                                  .Required("inventoryTransform", &This::inventoryTransform)
                                  .Required("inventoryMoldkit", &This::inventoryMoldkit)
                                  .Required("petJournalText", &This::petJournalText)
                                  .Required("nobodyYet", &This::nobodyYet)
                                  .Field("pickupReadyGroup", &This::pickupReadyGroup)
                                  .Field("pickupTimerGroup", &This::pickupTimerGroup)
                                  .Field("pickupTimerText", &This::pickupTimerText)
                                  .Field("pickupButton", &This::pickupButton);

static const auto describedPickup = Describe<Pickup, Component>("PWQPetPickupPopup")
                                        .Required("collectButton", &Pickup::collectButton)
                                        .Required("closeButton", &Pickup::closeButton)
                                        .Required("timerGroup", &Pickup::timerGroup)
                                        .Required("petGrid", &Pickup::petGrid)
                                        .Required("timerText", &Pickup::timerText)
                                        .Required("rewardText", &Pickup::rewardText)
                                        .Required("coinAnimation", &Pickup::coinAnimation)
                                        .Required("petMoldkit", &Pickup::petMoldkit);

class ShelterWindow : public KVQWindow {};
class ShelterWindowManager : public OverlayWindowManager<ShelterWindowManager, ShelterWindow> {};

static const auto describedManager = DescribeWindowManager<ShelterWindowManager, ShelterWindow>(
    "ShelterWindowManager", "ShelterWindow");
static const WindowRoute route(kPawlexa, WindowRoutes::Windows(), 60, ShelterWindowManager::Host);

void This::OnStart() {
  const auto& shelter = *PWQShelterController::Instance();
  const auto& held = shelter.PetDataList();
  SceneObject::Copy(inventoryMoldkit, inventoryTransform);
  petJournalText->SetText(PWQPetJournalPopup::ButtonText());
  nobodyYet->SetActive(held.empty());
  for (size_t i = 0; i < held.size() && i < idlePetTransforms.size(); ++i) {
    SceneObject* const place = idlePetTransforms[i];
    Snugpaw* const pet = shelter.GetPet(held.rbegin()[i].type)->CopyInto(place, place->width());
    pet->Flip(place->anchored().x <= 0);
  }
}

}  // namespace Pawlexa
