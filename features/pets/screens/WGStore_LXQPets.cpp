#include "features/pets/screens/WGStore_LXQPets.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "economy/counters/PetFoodCounter.h"
#include "economy/purchases/Checkout.h"
#include "economy/store/StoreMessages.h"
#include "engine/ui/controls/Button.h"
#include "features/pets/screens/FoodDisplayManager.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

using This = WGStore_LXQPets;
static const auto described = Describe<This, Component>("WGStore_LXQPets")
                                  .Required("packs", &This::packs)
                                  .Required("packParentXfm", &This::packParentXfm)
                                  .Required("closeButton", &This::closeButton)
                                  .Required("foodAnim", &This::foodAnim);

static const Door door(
    kWordGames, "PetFoodStore", [](const Visit& visit) { visit.Show<This>(); },
    [](const Visit&) { return MetaGame().supportsPets(); });

void This::Open(bool showNext, Action onClose) {
  Doors::Open("PetFoodStore", {.showNext = showNext, .back = std::move(onClose)});
}

void This::OnStart() {
  closeButton->clicked.Add(this, &This::Close);
  foodAnim->Counter()->autoUpdate = false;
  CreatePackItems();
}

void This::CreatePackItems() {
  packs->CreatePackItems(*packParentXfm, this);
}

void This::MakeStoreItem(int index, SceneObject* parent) {
  packs->MakeItem(index, parent);
}

void This::RefreshPackItemDisplays() {
  packs->RefreshPackItems();
}

void This::Close() {
  KVQWindow::CloseWindow(object());
}

// Food that is still in the air has told no counter yet.
void This::OnDisabled() {
  NotificationCenter::DefaultCenter()->PostNotification(
      this, LXQPetsFoodStatView::ON_FOOD_BALANCE_UPDATE);
}

// ---- buying ----

void This::PurchaseItemModel(const PurchaseModel& pack) {
  const auto then = [this](const PurchaseResult& result) {
    result.bought() ? OnFoodPurchaseCompleted(result.purchase) : OnPurchaseFailure(result);
  };
  Checkout::Buy(this, pack, then, Checkout::kSilent);
}

void This::OnFoodPurchaseCompleted(const PurchaseModel& purchase) {
  PlayStoreSound("Purchased");
  foodAnim->PlayGain(purchase.PetsFood(), {}, packParentXfm);
}

void This::ShowConnectionRequired() {
  OnPurchaseFailure({PurchaseResult::kOffline, {}});
}

void This::OnPurchaseFailure(const PurchaseResult& result) {
  SetupStoreMessage(MetaGame().ShowPanelryMonolith<WGMessagePopup>(true), result.title(),
                    result.message(), WayBack(this));
  Close();
}
