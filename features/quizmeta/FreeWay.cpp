/*
 * Chooses between two bonus doors and opens the chosen one if it is on offer, either at once or
 * after a visit to the store. The video door needs a connection, an offered rewarded video and one
 * that is available now; otherwise the plain daily bonus is taken.
 */
#include "features/quizmeta/FreeWay.h"

#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/ads/RewardedVideo.h"
#include "economy/store/WGStoreProxy.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/windows/Doors.h"
#include "ui/windows/OneAtATime.h"

static std::string_view BonusToOffer() {
  auto* const ads = ApplovinMaxPlugin::Instance();
  const bool video = NetworkConnectivityPinger::Connected() && RewardedVideo::Offered() && ads &&
                     ads->IsVideoAvailable();
  return video ? "DueDailyBonus" : "DailyBonus";
}

static void OpenBonus(std::string_view door) {
  if (Doors::Offers(door, Visit::Button)) Doors::Open(door);
}

void FreeWay::Offer() {
  OpenBonus(BonusToOffer());
}

void FreeWay::OfferUnless(const Price& price) {
  if (!price.CanPay()) Offer();
}

// The price is taken by value because the routine goes on after its caller has returned.
static Routine OfferOnceUncovered(Price price) {
  const std::string_view bonus = BonusToOffer();  // now, as later the next video may have come
  co_await While([] { return OneAtATime::IsCovered(); });
  // Asked after the wait, so that whatever the player gained in the meantime counts.
  if (!price.CanPay()) OpenBonus(bonus);
}

bool FreeWay::Affords(const Price& price, TrackerPurchasePoints point, Component* asker) {
  // The capture copies the price, as the store closes when the caller's reference may be gone.
  const Action offer(asker, [=] { asker->StartRoutine(OfferOnceUncovered(price)); });
  return WGStoreProxy::Affords(price, point, {.onClose = offer});
}
