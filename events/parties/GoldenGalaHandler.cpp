/*
 * Registers the golden gala and supplies its amounts to the windows that pay for chapters, videos
 * and daily challenges. The handler reads the amounts from the event's economy data, over defaults
 * set in the header. Three constant objects at the end pass them on through the hooks of those
 * features, and reach the handler through its static Instance. A player gets the gala's terms
 * while the gala runs and a golden ticket is held.
 */
#include "events/parties/GoldenGalaHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/ads/AdsHooks.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/parties/PartyPopups.h"
#include "features/daily/DailyHooks.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/completion/CompletionHooks.h"

#include <algorithm>

using enum AmplitudePluginHelper::FeatureAccessPoints;

class EventListItemContentGoldenGala : public EventListItemContent {};
DESCRIBE(EventListItemContentGoldenGala, EventListItemContent) {}
DESCRIBE(GoldenGalaHandler, WGEventHandler) {}
static const LiveEvent<GoldenGalaHandler> gala(kWordGames,
                                               {.type = GoldenGalaHandler::GOLDEN_GALA_EVENT_ID,
                                                .name = LocalizedText("golden_gala_upper",
                                                                      "GOLDEN GALA"),
                                                .picture = "events/parties/gala",
                                                .color = "#3b4fb0",
                                                .row = EventRow<EventListItemContentGoldenGala>,
                                                .textInLevel = false});

void GoldenGalaHandler::Init(const EventRecord& event) {
  WGEventHandler::Init(event);
  ParseEventData();
}

// Chapter and video amounts must lie between 1 and a million, while those of the daily challenge
// may be 0.
void GoldenGalaHandler::ParseEventData() {
  constexpr int kMost = 1'000'000;
  const EventData economy = EventData::Economy(*myEvent);
  economy.Read("chapter", chapterCoinReward, 1, kMost);
  economy.Read("ads", adCoinReward, 1, kMost);
  const std::vector<EventData> byStars = economy["dc_s"].Items();
  // The index is the number of stars, and the shorter list sets the end. With two entries from the
  // server, only 0 and 1 stars are read, and 2 and 3 stars keep the amounts they had; a fifth
  // entry is ignored.
  for (size_t stars = 0; stars < std::min(byStars.size(), dailyChallengeCoinReward.size());
       ++stars) {
    byStars[stars].Read("coins", dailyChallengeCoinReward[stars], 0, kMost);
    byStars[stars].Read("golden_currency", dailyChallengeAppleReward[stars], 0, kMost);
  }
}

bool GoldenGalaHandler::IsSubscriptionActive() {
  const WGSubscriptionManager* const tickets = WGSubscriptionManager::Instance();
  // A ticket counts for nothing here once the gala is over. The manager is tested too, since it
  // may not exist.
  return !EventCompleted() && tickets && tickets->hasSubscription(SubScriptionType::GOLDEN_TICKET);
}

// ---- buttons and row ----

void GoldenGalaHandler::OnPressed(bool inLevel) {
  // Set before the window opens, so that whatever the window tracks on opening can already find
  // where the player came from.
  AmplitudePluginHelper::lastFeatureAccessPoint =
      inLevel ? gg_gameplay_event_button : gg_lobby_event_button;
  MetaGame().ShowPanelryMonolith<WGGoldenGalaInfoPopup>();
}

// ---- in the windows that pay ----

namespace {

bool Runs() {
  return GoldenGalaHandler::Instance && !GoldenGalaHandler::Instance->EventCompleted();
}

bool Subscribed() {
  return GoldenGalaHandler::Instance && GoldenGalaHandler::Instance->IsSubscriptionActive();
}

// The caller's action travels with the popup, which runs it when it is closed.
void ShowInfoAbove(Action closed) {
  if (auto* const popup = MetaGame().ShowPanelryFlyOut<WGGoldenGalaInfoPopup>())
    popup->onDisableCallback = std::move(closed);
}

// coins() uses Instance without a test, so running() has to be true before it is asked.
const struct : CompletionHooks::ChapterBonus {
  std::string_view moldkit() const override { return "events/parties/galaBonus"; }
  bool running() const override { return Runs(); }
  Decimal coins() const override { return GoldenGalaHandler::Instance->chapterCoinReward; }
  bool joined() const override { return Subscribed(); }
  bool isJoinedBy(const PurchaseModel& purchase) const override {
    return purchase.IsGoldenTicket();
  }
  std::string_view trackedAs() const override { return "Golden Gala Bonus"; }
  void open(Action back) const override {
    // A ticket holder has nothing to buy and sees the gala's window; others get the subscription
    // offer. Both hand back to the caller through the action they are given.
    if (joined()) return ShowInfoAbove(std::move(back));
    WGSubscriptionManager::subEntryPoint = TrackerPurchasePoints::GT_Golden_Gala_chapter_complete;
    if (auto* const offer = MetaGame().ShowPanelryFlyOut<WGSubscriptionPopup>())
      offer->onCloseAction = std::move(back);
  }
} forChapters;

const struct : AdsHooks::Gala {
  Decimal adCoinReward() const override { return GoldenGalaHandler::Instance->adCoinReward; }
  bool IsSubscriptionActive() const override { return Subscribed(); }
  void showInfo(Action closed) const override { ShowInfoAbove(std::move(closed)); }
} forVideos;

const struct : DailyHooks::Gala {
  bool running() const override { return Runs(); }
  bool subscribed() const override { return Subscribed(); }
  Decimal coinReward(int stars) const override {
    // The array has four places, so the stars are held to 0 to 3: with the default amounts, 5
    // stars pay 50 coins as 3 do, and -1 pays 10 as 0 does.
    return GoldenGalaHandler::Instance->dailyChallengeCoinReward[std::clamp(stars, 0, 3)];
  }
  int appleReward(int stars) const override {
    return GoldenGalaHandler::Instance->dailyChallengeAppleReward[std::clamp(stars, 0, 3)];
  }
  void showInfo() const override { ShowInfoAbove({}); }
} forChallenges;

const CompletionHooks::BonusEntry chapters(kWordGames, 20, forChapters);
// AdsHooks::Gala has no running() to ask, so the end of the gala is told by answering null.
const Answer videos(kWordGames, AdsHooks::Get().gala,
                    []() -> const AdsHooks::Gala* { return Runs() ? &forVideos : nullptr; });
// This answer stays as long as the handler exists, even after the gala's time is up. Callers have
// to ask running() for that.
const Answer challenges(kWordGames, DailyHooks::Get().gala, []() -> const DailyHooks::Gala* {
  return GoldenGalaHandler::Instance ? &forChallenges : nullptr;
});

}  // namespace
