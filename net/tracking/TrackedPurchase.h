#pragma once
// What purchase tracking wants to know of a purchase. The store fills it from its own record.

#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "net/tracking/TrackerPurchasePoints.h"

#include <string>

struct TrackedPurchase {
  std::string Sku;       // of the store
  std::string id;        // our own: "id_credits3"
  float sale_price = 0;  // US dollars
  float targetSalePrice = 0;
  TrackerPurchasePoints trackerPurchasePoint{};
  std::string ltoModifier;  // which limited offer
  bool isFeaturedOffer = false;

  Decimal Credits, Gems, GoldenCurrency, Spins, PetsFood, PetCards;

  // What the player's loyalty added.
  bool vipApplied = false;
  int vipLevel = 0;
  Decimal vipAddedCredits, vipAddedGems;
  int vipContribution = 0;

  // The player just before the goods were given.
  struct {
    float total_purchase = 0;    // US dollars
    Decimal total_credits = -1;  // -1: nobody looked
  } PrePurchaseUserInfo;

  Json trackingInfo;  // further facts, from whoever offered the purchase
  // As the billing service gave it: "sku", "product_id", "originalJson", "signature".
  Json nativePurchase;
};
