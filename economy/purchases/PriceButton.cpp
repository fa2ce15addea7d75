/*
 * Offer keeps the purchase, a tap hands a copy to Checkout, and the outcome brings the price back
 * and goes on to finished.
 */
#include "economy/purchases/PriceButton.h"

#include "economy/purchases/Checkout.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

static const auto described = Describe<PriceButton, Component>("PriceButton")
                                  .Required("price", &PriceButton::price)
                                  .Required("waiting", &PriceButton::waiting)
                                  .Field("silent", &PriceButton::silent);

void PriceButton::OnCreated() {
  GetOrAdd<Button>()->clicked.Add(this, &PriceButton::Buy);
}

void PriceButton::Offer(PurchaseModel purchase) {
  price->SetText(purchase.LocalPrice());
  purchase_ = std::move(purchase);
}

void PriceButton::Buy() {
  // A tap before Offer, or during anybody's purchase, is dropped, so this button does not queue
  // behind another.
  if (!purchase_ || Checkout::busy()) return;
  ShowWaiting(true);
  const auto then = [this](const PurchaseResult& result) {
    // Before finished, whose listeners may offer something new.
    ShowWaiting(false);
    finished(result);
  };
  Checkout::Buy(this, *purchase_, then, silent ? Checkout::kSilent : Checkout::kShowsMessages);
}

void PriceButton::ShowWaiting(bool waits) {
  price->object()->SetActive(!waits);
  waiting->SetActive(waits);
}
