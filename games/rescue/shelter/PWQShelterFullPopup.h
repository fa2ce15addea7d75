#pragma once
// Nothing opens this window yet. Two coin packs with a bonus, for a player whose shelter is full
// when a level is won: the shelter turns nobody away.

#include "economy/purchases/PurchaseResult.h"
#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

namespace Pawlexa {

class PWQShelterFullPopup : public Component {
 public:
  Ref<SceneObject> petTransformLeft, petTransformRight;
  Ref<Button> lowPackageButton, highPackageButton;
  Ref<Label> coinAmount1, packagePrice1, coinAmount2, packagePrice2, freeCoinAmount;
  Ref<GridCoinCollectAnimationInstantiator> coinAnimation;

  void OnCloseButtonClicked();

  void OnStart() override;

 private:
  void SetPets();
  void SetPackagePrices();
  void OnBuyLowPackage() { BuyPackage(purchasePackLow); }
  void OnBuyHighPackage() { BuyPackage(purchasePackHigh); }
  void BuyPackage(PurchaseModel package);
  void OnPurchaseCompleted(const PurchaseModel& purchasedPackage);
  void OnCoinAnimationCompleted();

  PurchaseModel purchasePackLow, purchasePackHigh;
  bool bought_ = false;
};

}  // namespace Pawlexa
