#pragma once
// The small store of pet food. It hears only of its own purchases; when one fails, it gives way to
// the message and comes back.

#include "economy/store/IStoreUI.h"
#include "engine/scene/Component.h"
#include "features/pets/LXQPetsRecords.h"

class CurrencyCollectAnimationInstantiator;
class FoodDisplayManager;
struct PurchaseResult;

class WGStore_LXQPets : public Component, public IStoreUI {
 public:
  static constexpr StoreType storeType = StoreType::FOOD;  // the only one there is

  Ref<FoodDisplayManager> packs;
  Ref<SceneObject> packParentXfm;
  Ref<Button> closeButton;
  Ref<CurrencyCollectAnimationInstantiator> foodAnim;

  static void Open(bool showNext, Action onClose = {});

  void RefreshPackItemDisplays() override;
  void CreatePackItems() override;
  void MakeStoreItem(int index, SceneObject* parent) override;
  void PurchaseItemModel(const PurchaseModel& pack) override;
  void ShowConnectionRequired() override;
  void Close() override;

  void OnStart() override;
  void OnDisabled() override;

 private:
  void OnFoodPurchaseCompleted(const PurchaseModel& purchase);
  void GiveWayTo(const PurchaseResult& result);
};
