#pragma once
// The one way into the store's billing. Screens use Checkout, which asks for the network first and
// brings the outcome back; who starts a purchase here hears of it only by the hooks of
// PurchasesHandler.

#include "economy/purchases/PurchaseModel.h"

class PurchaseProxy {
 public:
  // Whether it started. Not for a package without a product, before billing is up, or while
  // another one is under way.
  static bool Purchase(PurchaseModel purchase);

  static TrackerPurchasePoints CurrentPurchasePoint() { return PurchasePoint::current; }
  static void SetCurrentPurchasePoint(TrackerPurchasePoints to) { PurchasePoint::current = to; }
};
