/*
 * Shows the obtainable pets and offers to feed them all, or leads to the store, the explanation or
 * the pets' screen. OnStart connects the buttons, subscribes to changes of the pets' status and
 * draws the first state itself. Each later notice redraws the cards, and closes the popup once no
 * pet is hungry. The flag answered_ links the two sides: the first tap sets it, and from then on
 * the tap's handler decides how the popup ends.
 */
#include "features/pets/screens/LXQPetsFeedFoodPopup.h"

#include "app/NotificationCenter.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/LXQPetCardItem.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "features/pets/screens/PetFigure.h"
#include "features/pets/screens/WGStore_LXQPets.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/audio/Play.h"
#include "ui/windows/Doors.h"

DESCRIBE(LXQPetsFeedFoodPopup, Popup) {
  REQUIRED(particles, description, storeButton, infoButton, feedButton, visitPetsButton,
           closeButton);
  FIELDS(cards);
  Function(LXQPetsNotifications::ON_PETS_STATUS_UPDATED,
           &LXQPetsFeedFoodPopup::OnPetsStatusUpdated);
}

void LXQPetsFeedFoodPopup::OnStart() {
  storeButton->clicked.Add(this, &LXQPetsFeedFoodPopup::OnClick_FoodStore);
  infoButton->clicked.Add(this, &LXQPetsFeedFoodPopup::OnClick_Info);
  feedButton->clicked.Add(this, &LXQPetsFeedFoodPopup::OnClick_Feed);
  visitPetsButton->clicked.Add(this, &LXQPetsFeedFoodPopup::OnClick_VisitPets);
  closeButton->clicked.Add(this, &LXQPetsFeedFoodPopup::Close);
  description->SetText(Format(Localization::Localize("feed_your_pets_popup_description",
                                                     "One food feeds all your pets for {0} hours!"),
                              LXQPetsEcon::Get().FedDurationHours));
  NotificationCenter::DefaultCenter()->AddObserver(this,
                                                   LXQPetsNotifications::ON_PETS_STATUS_UPDATED);
  // Called by hand because a notice tells only of later changes. If no pet is hungry by now, the
  // popup closes at once.
  OnPetsStatusUpdated();
}

// They may have been fed on their own screen, while it waited or lay below.
void LXQPetsFeedFoodPopup::OnPetsStatusUpdated() {
  ShowCards();
  // Feeding from here also ends the hunger; without the test of answered_, a notice about it would
  // close the popup before the pets are seen eating.
  if (!answered_ && !LXQPetsManager::IsAnyPetHungry()) Close();
}

void LXQPetsFeedFoodPopup::ShowCards() {
  const LXQPetsManager::Pets pets = LXQPetsManager::GetObtainablePets();
  for (size_t i = 0; i < cards.size(); ++i) {
    // Cards without a pet are hidden, and the index is tested again before the pet is read: with 8
    // cards and 6 pets, the last two are switched off.
    cards[i]->object()->SetActive(i < pets.size());
    if (i < pets.size()) cards[i]->Setup(*pets[i], false);
  }
}

// True for the first tap only, since the exchange returns the old value: false at first, then
// true. The info button is not among those disabled, so its handler depends on this result, as
// does a tap already under way.
bool LXQPetsFeedFoodPopup::TakeTap() {
  for (Button* const button : {feedButton.get(), visitPetsButton.get(), storeButton.get()})
    button->SetInteractable(false);
  return !std::exchange(answered_, true);
}

void LXQPetsFeedFoodPopup::OnClick_Feed() {
  if (!TakeTap()) return;
  if (!LXQPetsManager::Instance()->FeedAllPets()) {
    // No food: the store opens with a way back to this popup, made while the popup is still there,
    // and only then does it close.
    WGStore_LXQPets::Open(true, WayBack(this));
    return Close();
  }
  for (const LXQPetCardItem* const card : cards) card->figure->Eat();
  particles->Play();
  PlaySound("PetsFed");
  // Two seconds leave time for the eating and the particles.
  After(2, "close", {this, &LXQPetsFeedFoodPopup::Close});
}

void LXQPetsFeedFoodPopup::OnClick_VisitPets() {
  if (!TakeTap()) return;
  LXQPetsScreenUI::ShowMainScreen();
  Close();
}

void LXQPetsFeedFoodPopup::OnClick_Info() {
  if (TakeTap()) Doors::Leave(this, "LXQPetsInfoPopup", Visit::Button);
}

void LXQPetsFeedFoodPopup::OnClick_FoodStore() {
  if (!TakeTap()) return;
  // Set before the store opens, so that a purchase made there is counted for this popup.
  PurchasePoint::current = TrackerPurchasePoints::PetsScreen_Food_Purchase_Popup;
  WGStore_LXQPets::Open(false, WayBack(this));
  Close();
}
