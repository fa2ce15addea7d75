/*
 * Keeps one store card for each food pack, matched by index. CreatePackItems adds the cards that
 * are lacking and then has RefreshPackItems fill them all. The packs are fetched again at each
 * step and not kept.
 */
#include "features/pets/screens/FoodDisplayManager.h"

#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreController.h"
#include "economy/store/WGStoreItem.h"

DESCRIBE(FoodDisplayManager, Component) {}

void FoodDisplayManager::CreatePackItems(SceneObject& container, IStoreUI* buyer) {
  // The choice is remembered, so later refreshes use the same buyer.
  buyer_ = buyer ? buyer : GameStoreUI::Instance();
  const int count = std::ssize(WGStoreController::RetrievePetsFoodPurchasePacks());
  // Starts at the number of cards already there, so a second call adds only the rest: with 2 cards
  // and 5 packs it makes 2, 3 and 4.
  for (int i = std::ssize(packDisplays); i < count; ++i) MakeItem(i, &container);
  RefreshPackItems();
}

void FoodDisplayManager::MakeItem(int index, SceneObject* parent) {
  SceneObject* const item = SceneObject::Copy(GameStoreUI::Moldkit_storePetFoodItem(), parent);
  item->SetName(
      Concat("PackItem_", WGStoreController::RetrievePetsFoodPurchasePacks().at(index).PetsFood()));
  packDisplays.push_back(item->Get<WGStoreItem>());
}

void FoodDisplayManager::RefreshPackItems() {
  const auto packages = WGStoreController::RetrievePetsFoodPurchasePacks();
  // The list may have changed since the cards were made; the smaller count keeps both indexes in
  // range.
  const int count = std::min(std::ssize(packages), std::ssize(packDisplays));
  for (int i = 0; i < count; ++i) packDisplays[i]->UpdateUI(packages[i], i, count, buyer_);
}
