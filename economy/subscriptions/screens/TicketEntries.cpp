// The ways to the tickets' window that need no other screen: an entry in the lobby's rail, and by
// itself when the day's reward is due.

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsManager.h"
#include "economy/subscriptions/SubscriptionHandler.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/scene/World.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/stage/StageEntry.h"
#include "ui/stage/StagePart.h"
#include "ui/windows/Doors.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

namespace {

using enum SubScriptionType;

std::optional<SubScriptionType> Collectable() {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (!tickets || !MetaGame().supportsSubscriptions()) return std::nullopt;
  for (const SubScriptionType kind : {GOLDEN_TICKET, SILVER_TICKET})
    if (tickets->canCollectSubscription(kind)) return kind;
  return std::nullopt;
}

SubScriptionType MostWanted() {
  const WGSubscriptionManager& tickets = *WGSubscriptionManager::Instance();
  const bool onlySilver =
      tickets.hasSubscription(SILVER_TICKET) && !tickets.hasSubscription(GOLDEN_TICKET);
  return Collectable().value_or(onlySilver ? SILVER_TICKET : GOLDEN_TICKET);
}

// Newcomers are left alone until they know the ads that a ticket takes away.
class TicketEntry : public EntrySource {
  EntryState State() const override {
    const auto* const tickets = WGSubscriptionManager::Instance();
    const auto* const ads = AdsManager::Instance();
    if (!tickets || !ads) return {.hidden = true};
    const bool isOffered = ads->AnyAdsLevelReached() && tickets->isOffered(GOLDEN_TICKET);
    return {.hidden = !tickets->hasAnySubscription() && !isOffered,
            .badge = Collectable() ? "!" : ""};
  }
};

DESCRIBE(TicketEntry, EntrySource) {}
const StagePart ticketInRail(kWordGames, StagePart::RailRight, 20, "economy/subscriptions/Entry",
                             [] { return MetaGame().supportsSubscriptions(); });

const Door fromLobby(kAllGames, "Ticket", [](const Visit& visit) {
  WGSubscriptionPopup::Offer(TrackerPurchasePoints::GT_button_lobby,
                             {MostWanted(), visit.showNext, visit.back});
});

void OfferReward() {
  if (const auto kind = Collectable()) WGSubscriptionPopup::Show({.ticket = *kind});
}

bool& reminded = PerWorld(false);

// Offline the reward cannot be collected, so it is due again before every level: once is enough.
const StartPopup reward(kAllGames, 80, [](Arrival&) {
  if (!Collectable() || (reminded && !NetworkConnectivityPinger::Connected())) return;
  reminded = true;
  OfferReward();
});
// On the day of a renewal the game hears of it only after he has arrived. The window may be open
// by then, and gives the coins itself.
const Step renewed(kAllGames, SubscriptionHandler::Renewed(), 0, [] {
  StartPopups::TellOnceFree([] { WGWindowManager::Instance()->AfterThese(&OfferReward); });
});

}  // namespace
