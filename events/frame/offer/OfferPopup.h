#pragma once
// The window in which an OfferHandler sells. It buys once however often it is tapped, stays open
// meanwhile, and lets the goods fly. When nothing came it gives way to a message and comes back
// after that. Its template is "events/frame/offerWindow".

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "events/frame/kit/EventWindow.h"

class CurrencyCollectAnimationInstantiator;
class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;
struct PurchaseResult;

class OfferPopup : public EventPopup {
 public:
  Ref<PanelryNetworkedButton> openButton;
  Ref<Button> closeButton;
  Ref<Label> openButtonText, timerText;
  Ref<GridCoinCollectAnimationInstantiator> coinAnimation;
  Ref<CurrencyCollectAnimationInstantiator> goldAnimation, gemAnimation;
  // For an offer of coins and golden currency at a discount: "events/frame/offerGoods".
  std::vector<Ref<Label>> coinTexts, appleTexts;
  Ref<Label> percentageFreeText, valueText;
  std::vector<Ref<SceneObject>> ifCoins, ifGems;  // shown by what the offer holds

  Decimal coinRewardAmount;  // or gems
  int appleRewardAmount = 0;
  DateTime dealEndTime;  // the earliest: nothing is for sale yet

  void StartTimer();
  void OnOpenButtonClick(bool connected);
  void OnPurchaseAttemptResult(const PurchaseResult& result);
  void OfferAgain();  // to who has changed his mind
  void OnCollectAnimationComplete() { Close(); }

  void OnCreated() override;

 protected:
  virtual void SetupSale() = 0;  // also when it comes back after a message
  virtual bool usesGems() const { return false; }
  virtual std::string GetDateString() const;
  virtual void DoOnPurchaseAnimation();

  void ShowRewards(const Decimal& coins, int golden);
  void ShowDeal(int discount, std::string_view usualPrice, std::string_view price, DateTime end);

 private:
  void UpdateTimer();
  void GiveWayTo(const PurchaseResult& result);

  bool buying_ = false;
};
