#include "features/quizmeta/FreeWay.h"

#include "economy/ads/RewardedVideo.h"
#include "economy/store/WGStoreProxy.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/windows/Doors.h"
#include "ui/windows/OneAtATime.h"

void FreeWay::Offer() {
  const bool video = NetworkConnectivityPinger::Connected() && RewardedVideo::Offered();
  const std::string_view bonus = video ? "DueDailyBonus" : "DailyBonus";
  if (Doors::Offers(bonus, Visit::Button)) Doors::Open(bonus);
}

static Routine OfferUnless(bool (*affordable)()) {
  co_await While([] { return OneAtATime::IsCovered(); });
  if (!affordable()) FreeWay::Offer();
}

void FreeWay::OfferAfterStore(Component* asker, TrackerPurchasePoints point, bool (*affordable)()) {
  const Action offer(asker, [=] { asker->StartRoutine(OfferUnless(affordable)); });
  WGStoreProxy::Open(point, {.outOfCoins = true, .showNext = true, .onClose = offer});
}
