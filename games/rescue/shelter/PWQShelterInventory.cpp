/*
 * Shows the shelter's pets as one row per type, with its own copy of the amounts. petDataList and
 * petDisplays run parallel, so index i means the same type in both and each change must touch the
 * two together. AddPet and RemovePet alter just this view; the controller's list stays as it is,
 * and a Refresh replaces the copy with it.
 */
#include "games/rescue/shelter/PWQShelterInventory.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/shelter/PetDisplays.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

namespace Pawlexa {

DESCRIBE(PWQShelterInventory, Component) {
  REQUIRED(titleText, scrollViewContentTransform, petStoredMoldkit);
  FUNCTIONS(OnInventoryClicked);
  // The name must match the notification that OnCreated subscribes to, as the posted name is what
  // leads to Refresh.
  Function("OnPetPickup", &PWQShelterInventory::Refresh);
}

void PWQShelterInventory::OnCreated() {
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnPetPickup");
}

void PWQShelterInventory::Refresh() {
  for (const auto& row : std::exchange(petDisplays, {})) row->object()->Destroy();
  petDataList.clear();
  const auto& held = PWQShelterController::Instance()->PetDataList();
  // The controller keeps the latest type last, so walking backwards puts it first here.
  for (auto pet = held.rbegin(); pet != held.rend(); ++pet) AddRow(*pet);
  ShowTitle();
}

void PWQShelterInventory::AddRow(PetData pet) {
  auto* const row =
      SceneObject::Copy(petStoredMoldkit, scrollViewContentTransform)->Get<PWQStoredPetDisplay>();
  row->Setup(pet.type, pet.amount);
  petDataList.push_back(pet);
  petDisplays.push_back(row);
}

// How much room there is matters once half of it is taken; before, it would look like a goal.
void PWQShelterInventory::ShowTitle() {
  const int pets = GetTotalPetAmount(), room = PWQShelterController::Instance()->ShelterCapacity();
  // With room for 20, 9 pets show only the 9, while 10 show 10/20.
  const std::string title =
      pets * 2 < room ? Localization::Localize("pwq_shelter_pets", "PET SHELTER {0}")
                      : Localization::Localize("pwq_shelter_count", "PET SHELTER {0}/{1}");
  titleText->SetText(Format(title, pets, room));
}

// Returns the list's size when the type is absent, and callers test for that.
size_t PWQShelterInventory::IndexOf(SnugpawType type) const {
  return std::ranges::find(petDataList, type, &PetData::type) - petDataList.begin();
}

void PWQShelterInventory::AddPet(SnugpawType type) {
  const size_t index = IndexOf(type);
  // The new row lands exactly at index, the old size. It starts at 0 because the next line counts
  // the pet.
  if (index == petDataList.size()) AddRow({type, 0});
  petDisplays[index]->SetAmount(++petDataList[index].amount);
  // Moves the row only in the scene; the vectors keep their order, so their indexes still match.
  petDisplays[index]->object()->MoveToBack();
  Tween::Scale(petDisplays[index]->object(), 1, 0.3f).From(0);
  lastPetAdded = type;
  ShowTitle();
}

bool PWQShelterInventory::RemovePet(SnugpawType type) {
  const size_t index = IndexOf(type);
  if (index == petDataList.size()) return false;
  petDisplays[index]->SetAmount(--petDataList[index].amount);
  // The last pet of a type takes its row along, and both vectors lose the same index to stay
  // parallel.
  if (petDataList[index].amount == 0) {
    petDisplays[index]->object()->Destroy();
    petDisplays.erase(petDisplays.begin() + index);
    petDataList.erase(petDataList.begin() + index);
  }
  ShowTitle();
  return true;
}

int PWQShelterInventory::GetTotalPetAmount() const {
  int total = 0;
  for (const PetData& pet : petDataList) total += pet.amount;
  return total;
}

void PWQShelterInventory::OnInventoryClicked() {
  // The current window closes before the overlay scene opens.
  WGWindowManager::Instance()->CloseCurrentWindow();
  OverlayScene::Open(SceneType::Special);
}

}  // namespace Pawlexa
