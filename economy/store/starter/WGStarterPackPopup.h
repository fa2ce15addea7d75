#pragma once
// The window of the starter pack, with its countdown. A player who came for want of coins and does
// not buy goes on to the store.

#include "engine/scene/Component.h"

#include <string>

class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
struct PurchaseModel;
struct PurchaseResult;

class WGStarterPackPopup : public Component {
 public:
  Ref<PanelryNetworkedButton> button;
  Ref<Label> timeRemaining, text_coins_amount, text_purchase_price;
  Ref<GridCoinCollectAnimationInstantiator> coinAnimator;

  static std::string CoinsText(const PurchaseModel& pack);  // "2,900 COINS"
  void Close();

  void OnStart() override;

 private:
  void UpdateTimeRemaining();
  void OnPurchaseClicked();
  void OnPurchaseResponse(const PurchaseResult& result);
  void GoToStore();
  bool OnKey(const KeyPress& press);

  bool madePurchase = false, buying_ = false;
};
