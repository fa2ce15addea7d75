#include "features/quizmeta/FreeWay.h"

#include "economy/ads/RewardedVideo.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/windows/Doors.h"
#include "ui/windows/OneAtATime.h"

void FreeWay::Offer() {
  const bool video = NetworkConnectivityPinger::Connected() && RewardedVideo::Offered();
  const std::string_view bonus = video ? "DueDailyBonus" : "DailyBonus";
  if (Doors::Offers(bonus, Visit::Button)) Doors::Open(bonus);
}

Routine FreeWay::OfferUnless(bool (*affordable)()) {
  co_await While([] { return OneAtATime::IsCovered(); });
  if (!affordable()) Offer();
}
