#pragma once
// Hands a purchase to the store's billing, for Checkout alone: that asks for the network and the
// last purchase of the same pack before, and brings the outcome back to the screen.

#include "economy/purchases/PurchaseModel.h"

class PurchaseProxy {
 public:
  // Whether it started. Not for a package without a product, before billing is up, or while
  // another one is under way.
  static bool Purchase(PurchaseModel purchase);

  static TrackerPurchasePoints CurrentPurchasePoint() { return PurchasePoint::current; }
  static void SetCurrentPurchasePoint(TrackerPurchasePoints to) { PurchasePoint::current = to; }
};
