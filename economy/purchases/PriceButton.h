#pragma once
// The button that sells: it shows the price, buys through Checkout, and turns a wheel meanwhile.
// Its template is economy/purchases/priceButton.
//
//   buy->Offer(purchase);
//   buy->finished.Add(this, &PiggyPopup::OnPurchaseFinished);

#include "economy/purchases/PurchaseResult.h"
#include "engine/scene/Component.h"

class Label;

class PriceButton : public Component {
 public:
  Ref<Label> price;
  Ref<SceneObject> waiting;  // shown in place of the price
  bool silent = false;       // see Checkout::kSilent

  void Offer(PurchaseModel purchase);  // again, whenever the goods change
  Event<const PurchaseResult&> finished;

  void OnCreated() override;

 private:
  void Buy();
  void ShowWaiting(bool waits);

  std::optional<PurchaseModel> purchase_;
};
