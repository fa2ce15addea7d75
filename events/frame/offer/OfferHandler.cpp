/*
 * Measures an offer against an ordinary pack, sorts players by what they spent, and sells the
 * chosen package. TryPurchase completes a copy of purchaseModel through AddGoods and sends it to
 * EventSale; OnProcessPurchase sets the price on a purchase of the same id.
 */
#include "events/frame/offer/OfferHandler.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "economy/catalogue/PackagesManager.h"
#include "events/frame/offer/EventSale.h"

#include <algorithm>
#include <cmath>

UsualPack UsualPack::Of(std::string_view offerId) {
  const auto offer = PackagesManager::GetPackageById(offerId);
  const auto usual =
      offer ? PurchaseModel::Of(offer->getSafeString("credit_package")) : std::nullopt;
  // Also keeps the division below from meeting a price of zero.
  if (!usual || usual->sale_price <= 0) return {};

  const float saved = usual->sale_price - PurchaseModel(*offer).sale_price;
  // A usual price of 20 and an offer at 5 save 15, which gives a discount of 75.
  UsualPack pack{.price = usual->LocalPrice(),
                 .discount = static_cast<int>(std::nearbyint(saved / usual->sale_price * 100)),
                 .coins = usual->Credits().ToInt()};
  // Takes the most gems among the packs that cost no more than the usual one.
  for (const JsonDictionary& package : PackagesManager::GetPackages(PackagesManager::GEMS))
    if (const PurchaseModel gems(package); gems.sale_price <= usual->sale_price)
      pack.gems = std::max(pack.gems, gems.Gems().ToInt());
  return pack;
}

bool OfferHandler::IsLapsed(double days) {
  const Player& player = *App::Player();
  return player.num_purchase < 1 || player.last_purchase.AddDays(days) <= DateTimeCheat::UtcNow();
}

// With bounds of 500 and 2000 cents, 4 dollars give 1, both 5 and 20 dollars give 2, and 21 give
// 3.
int OfferHandler::SpendSegment(float dollars, int lowCents, int highCents) {
  const float cents = dollars * 100;
  if (cents > static_cast<float>(highCents)) return 3;
  if (cents >= static_cast<float>(lowCents)) return 2;
  return cents > 0 ? 1 : 0;
}

// The segment is used as an index unchecked, so it must be 0 to 3, as SpendSegment returns.
const Json& OfferHandler::SegmentKnob(const Json& goods, int segment) {
  constexpr std::string_view kKeys[] = {"non", "l1", "l2", "l3"};
  return goods[kKeys[segment]];
}

bool OfferHandler::IsEventValid() {
  return myEvent->GetPhase() != GameEventV2::Phase::Advertised;
}

std::string OfferHandler::PricePurchaseString() const {
  return purchaseModel ? purchaseModel->LocalPrice() : "";
}

void OfferHandler::TryPurchase(Object* asker, Checkout::Then then) {
  // The asker is answered even when there is nothing to sell, and at once, before this call
  // returns.
  if (!purchaseModel) return then({});
  PurchaseModel purchase = *purchaseModel;
  AddGoods(purchase);
  PurchasePoint::current = purchasePoint;
  EventSale::Buy(*this, asker, std::move(purchase), std::move(then), Checkout::kSilent);
}

void OfferHandler::OnProcessPurchase(PurchaseModel& purchase) {
  if (purchaseModel && purchase.id == purchaseModel->id)
    purchase.sale_price = purchaseModel->sale_price;
}
