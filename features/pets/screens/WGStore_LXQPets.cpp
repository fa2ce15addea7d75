/*
 * Runs a store window that leaves the making and refreshing of its items to a list of packs. A
 * chosen pack goes to the checkout, and the result either plays a sound and a gain animation or
 * makes the window give way to a message. The animation's counter is kept from updating by itself,
 * so the balance is announced when the window is disabled.
 */
#include "features/pets/screens/WGStore_LXQPets.h"

#include "app/NotificationCenter.h"
#include "economy/counters/PetFoodCounter.h"
#include "economy/purchases/Checkout.h"
#include "engine/ui/controls/Button.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/FoodDisplayManager.h"
#include "ui/audio/Play.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGStore_LXQPets, Component) {
  REQUIRED(packs, packParentXfm, closeButton, foodAnim);
}

// Registered during static initialization. Open reaches the window only by this name, so the two
// strings must stay the same.
static const Door door(kPetGames, "PetFoodStore",
                       [](const Visit& visit) { visit.Show<WGStore_LXQPets>(); });

void WGStore_LXQPets::Open(bool showNext, Action onClose) {
  Doors::Open("PetFoodStore", {.showNext = showNext, .back = std::move(onClose)});
}

void WGStore_LXQPets::OnStart() {
  closeButton->clicked.Add(this, &WGStore_LXQPets::Close);
  // Otherwise the counter could show the new balance before the food has flown to it.
  foodAnim->Counter()->autoUpdate = false;
  CreatePackItems();
}

void WGStore_LXQPets::CreatePackItems() {
  packs->CreatePackItems(*packParentXfm, this);
}

void WGStore_LXQPets::MakeStoreItem(int index, SceneObject* parent) {
  packs->MakeItem(index, parent);
}

void WGStore_LXQPets::RefreshPackItemDisplays() {
  packs->RefreshPackItems();
}

void WGStore_LXQPets::Close() {
  KVQWindow::CloseWindow(object());
}

// Food that is still in the air has told no counter yet.
void WGStore_LXQPets::OnDisabled() {
  // Posted whether or not anything was bought, since closing can cut an animation short and leave
  // other counters with the old balance.
  NotificationCenter::DefaultCenter()->PostNotification(
      this, LXQPetsFoodStatView::ON_FOOD_BALANCE_UPDATE);
}

// ---- buying ----

void WGStore_LXQPets::PurchaseItemModel(const PurchaseModel& pack) {
  // A result that was neither bought nor needs a message does nothing, and the store stays open as
  // it was.
  const auto then = [this](const PurchaseResult& result) {
    if (result.bought()) return OnFoodPurchaseCompleted(result.purchase);
    if (result.needsMessage()) GiveWayTo(result);
  };
  Checkout::Buy(this, pack, then, Checkout::kSilent);
}

void WGStore_LXQPets::OnFoodPurchaseCompleted(const PurchaseModel& purchase) {
  PlaySound("Purchased");
  foodAnim->PlayGain(purchase.PetsFood(), {}, packParentXfm);
}

void WGStore_LXQPets::ShowConnectionRequired() {
  GiveWayTo({PurchaseResult::kOffline, {}});
}

void WGStore_LXQPets::GiveWayTo(const PurchaseResult& result) {
  // The checkout takes over while this window is still there, and only then does it close. The
  // condition holds at all times, so it never stands in the way of a return.
  Checkout::GiveWay(this, result, [] { return true; });  // there are other packs
  Close();
}
