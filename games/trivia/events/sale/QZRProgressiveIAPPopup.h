#pragma once
// The offer of the progressive sale: what the player's tier gives, what it is worth, and how far it
// is to the top one.

#include "engine/draw/Sprite.h"
#include "events/frame/goal/PrizePopup.h"

struct PurchaseResult;

class QZRProgressiveIAPPopup : public PrizePopup {
 public:
  Ref<Label> coinText, gemText, priceText, freeText, valueText, timeRemainingText, nextTierText;
  Ref<Image> coinImage, gemImage;
  SpriteRef coinLowSprite, coinMedSprite, coinMaxSprite, gemLowSprite, gemMedSprite, gemMaxSprite;
  Ref<Button> purchaseButton;
  Ref<Counter> coinAnimation, gemAnimation;

  void OnClickPurchase();
  void OnStart() override;

 private:
  void SetupUI();
  void UpdateTime();
  void OnPurchaseResult(const PurchaseResult& result);
  void GiveWayTo(const PurchaseResult& result);
};
