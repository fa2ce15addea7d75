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

static Routine OfferUnless(bool (*affordable)()) {
  const std::string_view bonus = BonusToOffer();  // now, as later the next video may have come
  co_await While([] { return OneAtATime::IsCovered(); });
  if (!affordable()) OpenBonus(bonus);
}

void FreeWay::OfferAfterStore(Component* asker, TrackerPurchasePoints point, bool (*affordable)()) {
  const Action offer(asker, [=] { asker->StartRoutine(OfferUnless(affordable)); });
  WGStoreProxy::Open(point, {.outOf = CurrencyType::credits, .onClose = offer});
}
