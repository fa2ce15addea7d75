#pragma once
// The board event's first offer: dice and coins, for a quarter of an hour.

#include "economy/purchases/PurchaseModel.h"
#include "ui/windows/Popup.h"

struct PurchaseResult;

class WGStarterDicePackPopup : public Popup {
 public:
  Ref<PanelryNetworkedButton> purchaseButton;
  Ref<Button> closeButton;
  Ref<Label> timeRemaining, text_coins_amount, text_dice_amount, text_purchase_price;
  Ref<GridCoinCollectAnimationInstantiator> coinAnim;
  Ref<CurrencyCollectAnimationInstantiator> diceAnim;

  void OnStart() override;

 private:
  void UpdateTimeLeft();
  void OnPurchaseClicked();
  void OnPurchaseComplete(const PurchaseResult& result);
  void OnPurchaseSuccess();
  void CollectCoins();

  PurchaseModel starterPack;
  bool buying_ = false;
};
