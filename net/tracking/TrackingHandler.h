#pragma once
// Reports purchases: what was bought, from where, for how much, and what that says about the
// player. The store calls it once the goods are given and the purchase is counted.

#include "app/Steps.h"
#include "app/support/DefaultHandler.h"

struct TrackedPurchase;

class TrackingHandler : public DefaultHandler<TrackingHandler> {
 public:
  // Also gives the coins again if they never reached the balance.
  void ProcessPurchase(const TrackedPurchase& purchase);
  void TrackSubscriptionPurchase(const TrackedPurchase& purchase);
  // None, when it is not known what should have been bought.
  void TrackPurchaseFailed(const TrackedPurchase* purchase, std::string_view errorCode,
                           std::string_view errorRaw, std::string_view errorString);

  // Further facts for "Transaction", from features that sell.
  static inline Lasting<Steps<Json&, const TrackedPurchase&>> TransactionFacts;
};
