#pragma once
// The handler of an event that sells one package, such as a piggy bank or a bundle. OfferPopup is
// its window. A paid purchase may arrive when no handler exists, so what ends the offer belongs
// into a PurchaseClaim.

#include "economy/purchases/Checkout.h"
#include "events/frame/WGEventHandler.h"

// The ordinary pack of coins that an offer is measured against.
struct UsualPack {
  static UsualPack Of(std::string_view offerId);  // all empty where the catalogue names none

  std::string price;
  int discount = 0;  // of the offer, in percent
  int coins = 0;
  int gems = 0;  // that the store gives for as much
};

class OfferHandler : public WGEventHandler {
 public:
  std::optional<PurchaseModel> purchaseModel;  // as in the catalogue; none before it is chosen
  TrackerPurchasePoints purchasePoint = TrackerPurchasePoints::Unknown;  // of the next purchase

  std::string PricePurchaseString() const;
  void TryPurchase(Object* asker, Checkout::Then then);  // the asker shows the messages

  // Never bought, or not for so long.
  static bool IsLapsed(double days);
  // 0 for who never bought, then 1 to 3. Both bounds belong to the middle.
  static int SpendSegment(float dollars, int lowCents, int highCents);
  static const Json& SegmentKnob(const Json& goods, int segment);  // of a knob such as "pb_iap"

  bool IsEventValid() override;  // not before its start
  void OnProcessPurchase(PurchaseModel& purchase) override;

 protected:
  virtual void AddGoods(PurchaseModel& purchase) const = 0;
};
