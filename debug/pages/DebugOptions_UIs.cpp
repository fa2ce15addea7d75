// The reports that are about no single page's subject, each for the HUD.

#include "debug/panel/DebugPage.h"
#include "ui/windows/WGWindowManager.h"

namespace {

class DebugOptions_UIs : public BrannochDebugOptionsParent<DebugOptions_UIs> {
  void List(DebugRows& rows) override {
    using Name = DebugRows::Name;
    // Without a title the label serves as the title too. KnobsInfoHUD is "Knobs Info HUD" in both
    // places, while PlayerAddedCoinsTraceHUD is labelled "Player Added Coins Trace" and titled
    // "Player Coins Trace". The source is the name of a DebugText, such as "GetKnobsInfo" in
    // Reports.cpp, so a text renamed there must be renamed here as well.
    const auto hud = [&](Name member, Name label, int sort, Name source, Name title = {}) {
      rows.Hud(member, label, sort, title.empty() ? label : title, source).HidesPanel();
    };
    rows.Back("UIs");

    rows.In("UI");
    hud("KnobsInfoHUD", "Knobs Info HUD", 201, "GetKnobsInfo");
    hud("PlayerTrackingStatsHUD", "Player Tracking Stats HUD", 201, "GetTrackingInfo");
    hud("PlayerAddedCoinsTraceHUD", "Player Added Coins Trace", 202, "GetAddedCoinsTrace",
        "Player Coins Trace");
    // This row calls rows.Hud directly instead of going through the helper, so it does not get
    // HidesPanel as its neighbours do.
    rows.Hud("PlayerAddedNonCoinsTraceHUD", "Player Non Coin Trace", 203, "Player Non Coin Trace",
             "GetAddedNonCoinsTrace");
    hud("QueuedWindowsTraceHUD", "Queued Windows HUD", 100, "getQueuedWindowsString",
        "Queued Windows");
    // The action takes the window manager as its argument instead of looking it up, and so has no
    // null check of its own.
    rows.Button("ClearQueuedWindowOps", "Clear Queued Ops", 100,
                [](WGWindowManager& windows) { windows.ClearOps(); });

    rows.In("Ads");
    hud("AdsInfoHUD", "Ads Info HUD", 201, "GetAdsInfo");
    hud("AdsEvents", "Ad API Events", 200, "GetAdsEventsString", "Ads API Events");

    rows.In("Debug HUDs");
    hud("PlayerAllInfoTraceHUD", "Player All Data HUD", 11, "getPlayerAllInfoString");
    hud("DebugEventsTraceHUD", "Debug Stashed Tracking Events", 53, "getDataInDBEvents",
        "Debug Events");
    hud("DebugAmpFeatureGlobals", "Debug Amp Feature Globals", 53, "GetAmpFeatureGlobals",
        "Amp Feature Globals");
    hud("LeaguesTraceHUD", "Leagues Trace HUD", 52, "getLeaguesTraceString");
    hud("FeaturedOfferHUD", "Featured Offer Logic", 53, "GetFeaturedOfferLog",
        "Featured Offer Logs");
    hud("MiscKVQDebug", "Miscellaneous", 54, "GetLogs", "Miscellaneous Logs");
    hud("MoreGamesHUD", "More Games Info", 55, "GetMoreGamesInfo");
    hud("LetterBankHUD", "Letter Bank Debug Info", 56, "GetLetterBankLog");
  }
};

// The main page opens this page by the string "DebugOptions_UIs", which has to go on naming it.
const DebugPage::Entry<DebugOptions_UIs> uIsPage(kAllGames);

}  // namespace
