#pragma once
// The small store of the board event: its packs of dice, and the dice bundle while that is on sale.
// It closes after a purchase of dice alone, so that the player can go on rolling,
// unless he has tapped another pack meanwhile.

#include "economy/store/IStoreUI.h"
#include "economy/store/WGStoreItem.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
struct PurchaseResult;

class WGStore_DicePackItem : public WGStoreItem {
 public:
  void UpdateUI(const PurchaseModel& pack, int packIndex, int totalPackItems,
                IStoreUI* storeUI) override;
  void HandleConnectionClick(bool connected) override;
};

class WGStore_DicePacksPopup : public Component, public IStoreUI {
 public:
  SceneObject* storeDicePackItemMoldkit = nullptr;
  Ref<SceneObject> packParentXfm;
  Ref<SceneObject> ltbPackDisplay;  // the place of the bundle's card
  Ref<Button> closeButton;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;
  Ref<CurrencyCollectAnimationInstantiator> foodAnim, diceAnim;

  void RefreshPackItemDisplays() override;
  void CreatePackItems() override;
  void MakeStoreItem(int index, SceneObject* parent) override;
  void PurchaseItemModel(const PurchaseModel& pack) override;
  void ShowConnectionRequired() override;
  void Close() override;
  void SetupLimitedTimeDiceBundle();

  void OnStart() override;

 private:
  void OnPurchaseCompleted(const PurchaseModel& purchase);
  Routine DisplayPurchaseSuccess(PurchaseModel purchase);
  void DisplayPurchaseFail(const PurchaseResult& result);

  std::vector<PurchaseModel> packages;
  std::vector<Ref<WGStore_DicePackItem>> packItems;  // in the same order
};
