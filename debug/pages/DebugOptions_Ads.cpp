// Pauses of ads, the count of videos, and the player's segment.

#include "app/App.h"
#include "app/econ/AdSegmentation.h"
#include "app/player/Player.h"
#include "common/GenericStringExtentions.h"
#include "debug/panel/DebugPage.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "net/ServerHandler.h"

#include <algorithm>

namespace {

// Every cooldown button ends here, so that the banner follows the new state at once. Without an
// ads screen there is nothing to refresh.
void RefreshBanner() {
  if (auto* const screen = AdsUIController::Instance()) screen->ShowOrHideBanner();
}

std::string NoAdsCooldown() {
  // An end already past counts as zero. Otherwise a cooldown that ended an hour ago would take an
  // hour off the other one in the sum.
  const auto left = [](DateTime end) {
    return std::max(end - ServerHandler::ServerTime(), TimeSpan());
  };
  // The two cooldowns are added up: two hours left of one and 30 minutes of the other read as two
  // and a half hours.
  return GenericStringExtentions::ToString(left(AdsManager::LastPurchaseCooldownEnd()) +
                                           left(AdsManager::AdsCooldownEnd()));
}

// Serves both directions: 0 and 0 end both cooldowns at the present server time, 1 and 10 put both
// ends ten days ahead with a purchase total of 1.
auto SetSpentAndCooldowns(float spent, int days) {
  return [spent, days](AdsManager& ads) {
    // Worked out at the tap, not when the page is listed, and by the server's clock, the same one
    // NoAdsCooldown measures against.
    const DateTime end = ServerHandler::ServerTime().AddDays(days);
    App::Player()->total_purchased = spent;
    App::Player()->properties->NoAdsEndTime = end;
    ads.SetAdsWatchedCooldownEnd(end);
    RefreshBanner();
  };
}

void FinishPurchaseCooldown() {
  // Leaves five minutes to run instead of ending the cooldown at once, whatever was left before.
  App::Player()->properties->NoAdsEndTime = ServerHandler::ServerTime() + TimeSpan::FromMinutes(5);
  RefreshBanner();
}

void FinishVideoCooldown(AdsManager& ads) {
  ads.HackResetAdsWatchedCoolDown();
  RefreshBanner();
}

// The count is a change and not a total, so it may be negative, as the -4 button shows.
auto AddVideos(int count) {
  return [count](AdsManager& ads) { ads.HackAdsWatchedToday(count); };
}

// Writes the segment into the player's properties and asks for a flush right away, so that the
// change does not wait for a later one. The text is captured as a pointer, so pass a literal.
auto SetSegment(const char* segment) {
  return [segment] {
    App::Player()->properties->ads_segment = segment;
    ServerHandler::Instance()->RequestDataFlush();
  };
}

class DebugOptions_Ads : public BrannochDebugOptionsParent<DebugOptions_Ads> {
  void List(DebugRows& rows) override {
    rows.Back("Ads");

    rows.In("Cooldown Info");
    rows.Shows("NoAdsCooldown", "No Ads Cooldown:", -1, NoAdsCooldown);

    rows.In("Ads");
    rows.Button("ResetAds", "Player Total Purchase = 0, Cooldown End Now (Show Ads)", 1200,
                SetSpentAndCooldowns(0, 0));
    rows.Button("HideAds", "Player Total Purchase = 1, Cooldown +10 (Hide Ads)", 1201,
                SetSpentAndCooldowns(1, 10));
    // Offered only for a running cooldown. On a finished one the new end would start five minutes
    // of it afresh.
    rows.Button("ResetNoAdsCooldown", "Finish No-Adds Cooldown (5 mins)", 1202,
                FinishPurchaseCooldown)
        .Needs(AdsManager::isInPurchaseCooldown, "That cooldown is not running.");
    rows.Button("ResetNoAdsVideo", "Finish No-Adds Video Cooldown (5 mins)", 1203,
                FinishVideoCooldown)
        .Needs(AdsManager::isInVideoCooldown, "That cooldown is not running.");
    rows.Button("NoAdsAvailable", "Toggle No Video Ads Available", 1206,
                &ApplovinMaxPlugin::Hack_NoVideoAdsAvailable);
    rows.Button("ShowMediationTestSuite", "Show Mediation Test Suite", 1207,
                &ApplovinMaxPlugin::ShowAdMediationSuite);

    rows.In("Video Ads");
    // The same call that adds videos returns the count, so a change of 0 serves as a plain read.
    rows.Shows("GetHackedVideos", "Videos Watched Today", -2, [](AdsManager& ads) {
      return Format("{0}/{1}", ads.HackAdsWatchedToday(0), ads.rewardedVideoCap());
    });
    rows.Button("AddFiveHackedVideos", "Hack 5 Watched Today", -3, AddVideos(5));
    rows.Button("AddMinusFourHackedVideos", "Hack -4 Watched Today", -3, AddVideos(-4));

    rows.In("Ads Segmentation");
    // Asks AdSegmentation for the segment, while the buttons below write the player's property.
    rows.Shows("AdSegment", "AdSegment", 1300, AdSegmentation::Segment);
    rows.Shows("NetworkPurchaser", "NetworkPurchaser", 1301,
               [] { return App::Player()->network_purchaser; });
    rows.Button("AdsHighval", "Highval", 1310, SetSegment("highval"));
    rows.Button("AdsMediumval", "Mediumval", 1311, SetSegment("mediumval"));
    rows.Button("AdsLowval", "Lowval", 1312, SetSegment("lowval"));
    rows.Button("AdsOrganic", "Organic", 1312, SetSegment("organic"));
  }
};

const DebugPage::Entry<DebugOptions_Ads> adsPage(kAllGames);

}  // namespace
