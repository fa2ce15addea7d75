/*
 * Builds the pet cards on the first refresh that finds a manager, and keeps one pet highlighted
 * among them from then on. A chosen card passes its pet to Refresh, while the start and a status
 * notification call it with none and so redraw the earlier choice. Refresh sets up the profile
 * first and then lets every card compare itself with the highlighted pet.
 */
#include "features/pets/screens/PetsScreenMain.h"

#include "app/NotificationCenter.h"
#include "engine/ui/controls/Button.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/LXQPetCardItem.h"
#include "features/pets/screens/LXQPetProfile.h"
#include "features/pets/screens/LXQPetsInfoPopup.h"
#include "features/pets/screens/LXQPetsScreenUI.h"

DESCRIBE(PetsScreenMain, Component) {
  REQUIRED(buttonExit, buttonInfo, petProfile, petsContainer, petCardItemMoldkit);
  Function(LXQPetsNotifications::ON_PETS_STATUS_UPDATED, &PetsScreenMain::OnPetsStatusUpdated);
}

void PetsScreenMain::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this,
                                                   LXQPetsNotifications::ON_PETS_STATUS_UPDATED);
  buttonExit->clicked.Add(this, &PetsScreenMain::BackToLobby);
  buttonInfo->clicked.Add(this, &PetsScreenMain::OnClick_PetsInfo);
  Refresh();
}

void PetsScreenMain::BackToLobby() {
  LXQPetsScreenUI::BackButtonPressed();
}

void PetsScreenMain::OnClick_PetsInfo() {
  if (auto* const windows = LXQPetsWindowManager::Instance())
    windows->ShowPanelryMonolith<LXQPetsInfoPopup>();
}

void PetsScreenMain::Initialize() {
  constexpr size_t kCardsInLine = 3;
  for (LXQPet* const pet : LXQPetsManager::GetObtainablePets()) {
    SceneObject* const line = petsContainer->children().at(cards_.size() / kCardsInLine);
    auto* const card = SceneObject::Copy(petCardItemMoldkit, line)->Get<LXQPetCardItem>();
    card->Setup(*pet, false);
    card->chosen = {this, [this, pet] { Refresh(pet); }};
    cards_.push_back(card);
  }
}

void PetsScreenMain::Refresh(LXQPet* pet) {
  if (!LXQPetsManager::Instance()) return;
  // Only while there are no cards yet, as a second run would add the same pets again.
  if (cards_.empty()) Initialize();
  if (pet) HighlightPet = pet;
  // The address of an element is kept here beyond this call, so the collection must not be empty
  // and must not move its pets while the screen lives.
  if (!HighlightPet) HighlightPet = &LXQPetsManager::GetAllPetsCollection().front();
  petProfile->Setup(*HighlightPet);
  UpdateCardsCollection(HighlightPet);
}

void PetsScreenMain::UpdateCardsCollection(LXQPet* highlightPet) {
  for (LXQPetCardItem* const card : cards_) card->UpdateCard(highlightPet);
}
