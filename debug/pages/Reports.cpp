// Reports for the HUD about what every game has: the player, tracking, windows, ads and offers.

#include "app/App.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/player/Player.h"
#include "app/support/KVQDebug.h"
#include "app/support/PrettyPrint.h"
#include "app/support/StorageManager.h"
#include "common/AmountText.h"
#include "debug/panel/DebugText.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/store/offers/FeaturedOfferManager.h"
#include "engine/data/GeometryText.h"
#include "engine/ui/Screen.h"
#include "net/reports/LogStash.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/PluginObserver.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

namespace {

// ---- the player ----

using Entries = std::vector<std::pair<std::string, std::string>>;

// Adds one entry for each described field of the record, or overwrites the entry that already has
// its key. The record must point to an object of exactly the given type, because the fields are
// read through an untyped pointer.
void PopulatePlayerAllInfoDict(const Type& type, void* record, Entries& entries) {
  type.ForEachField(record, [&](const Field& field, void* declared) {
    std::pair entry(field.name(), field.Text(declared));
    // A plain number or word stays as it is, even where it parses as JSON; only objects and arrays
    // are printed over several lines. Their key gets a line break at its end, so "name" and
    // "name\n" count as two different keys.
    if (const auto json = Json::Parse(entry.second); json && (json->IsObject() || json->IsArray()))
      entry = {field.name() + "\n", PrettyPrint::printJSON(*json)};
    // An overwritten entry keeps its place, so the report stays in the order in which the keys
    // first appeared.
    const auto known = std::ranges::find(entries, entry.first, &Entries::value_type::first);
    (known == entries.end() ? entries.emplace_back() : *known) = entry;
  });
}

// Gathers the player's fields first and those of its properties second. Where both have a field
// with the same key, the value from the properties is the one shown.
std::string PlayerAllInfo() {
  Entries entries;
  Player& player = *App::Player();
  // For a reference, typeid gives the class that the object really has, and dynamic_cast to void*
  // gives the start of that whole object. The two belong together: a description of the derived
  // class needs the derived object's address, which can differ from that of its Player part.
  // Without such a description, Player's own is used with the Player pointer.
  if (const Type* const gamesOwn = Type::Find(typeid(player)))
    PopulatePlayerAllInfoDict(*gamesOwn, dynamic_cast<void*>(&player), entries);
  else
    PopulatePlayerAllInfoDict(*Type::Find(typeid(Player)), &player, entries);
  PopulatePlayerAllInfoDict(*Type::Find(typeid(PlayerProperties)), player.properties.get(),
                            entries);
  std::string text;
  for (const auto& [key, value] : entries) text += Concat(key, ": ", value, "\n");
  return text;
}

// The ad clicks and both purchase figures are kept on the player itself, the other three in its
// properties. The arguments must stay in the order of the labels, since the placeholders have no
// names.
std::string TrackingInfo() {
  const Player& player = *App::Player();
  return Format(
      "Player Ads Clicked : {}\nPlayer Videos Watched : {}\nLifetime Hints Used : {}\n"
      "Lifetime Free Hints Used : {}\nLifetime Purchases : {}\nNum Purchases : {}\n",
      player.num_ad_clicks, player.properties->incentivisedVideosWatched,
      player.properties->LifetimeHints, player.properties->LifetimeFreeHints,
      player.total_purchased, player.num_purchase);
}

// ---- tracking ----

std::string StashedEvents() {
  std::string text = "Tracked Events\n";
  // A stash without events still gets its heading.
  for (const auto& [stash, events] : LogStash::GetEverything()) {
    text += Concat("\n ", ToUpper(stash), ": \n");
    for (const TrackedEvent& event : events) text += Concat("\n--> ", event, "\n");
  }
  return text;
}

std::string FeatureGlobals() {
  // The helper fills this object in place, so it has to exist as an object before the call.
  Json globals = Json::EmptyObject();
  AmplitudePluginHelper::InjectFeatureGlobals("TESTFeatureGlobals", globals);
  return PrettyPrint::printJSON(globals);
}

// ---- ads ----

constexpr const char* kVideoAdInfo = "<color=#44ffff>%%%%%%% VIDEOS INFO %%%%%%%</color> \n";
constexpr const char* kAdInfo = "<color=#44ffff>####### ADS INFO #######</color> \n";
constexpr const char* kNoPlugin = "No ApplovinMax instance present in scene";

// Gives the visible area in pixels and its ratio of width to height. A visible area of 360 by 800
// at a scale of 3 reads "1080x2400" with an AR of 0.450. The ratio comes from the unrounded sizes.
std::string ScreenInfo() {
  const ScreenFit& fit = Screen::fit();
  const Vec2 pixels = fit.visible.size() * fit.scale;
  return Concat(std::lround(pixels.x), "x", std::lround(pixels.y), " <color=#999999>AR: ",
                AmountText(Decimal(double{pixels.x} / pixels.y), "#,##0.000"), "</color>");
}

// An empty status stands for a network without trouble; any other status is shown as it is.
std::string AdsVideos() {
  std::string text = "Ad Networks Status\n";
  for (const auto& [name, status] :
       PluginObserverManager::Status(PluginObserverManager::ObserverType::AdNetwork))
    text += Concat("\n", name, ": ", status.empty() ? "Working correctly" : status, "\n");
  return text;
}

std::string AdsInfo() {
  const AdsUIController* const screen = AdsUIController::Instance();
  ApplovinMaxPlugin* const plugin = ApplovinMaxPlugin::Instance();
  // Both pointers are used without further checks in the long format below, so each absence is
  // answered here. If both are absent, only the screen's message appears.
  if (!screen) return "No AdsUIController instance present in scene";
  if (!plugin) return kNoPlugin;
  return Format(
      "<b>State:</b> {}\n<b>AdsPurchaseCooldown:</b> {}\n<b>AdsVideoCooldown:</b> {}\n"
      "<b>AdsNetworkPurchaser:</b> {}\n"
      "\n\n<b>Banner</b>\nBanner Blocked by UI? {}\nAds UI height: {}\nAds UI canvas height: {}\n"
      "Banner Dimensions: {}\n"
      "\n\n<b>Video Ads:</b>\nIs Video Available? {}\n",
      AdsUIController::AdsAllowed() ? "Ads will show " : "No Ads",
      AdsManager::isInPurchaseCooldown(), AdsManager::isInVideoCooldown(),
      App::Player()->networkPurchaserExcludedFromAds(), screen->BannerAdsBlockedByUI(),
      screen->GetBannerAdHeight(), screen->GetBannerAdCanvasHeight(), plugin->BannerDimensions(),
      plugin->IsVideoAvailable());
}

std::string AdsEvents() {
  // The existence is asked first, and Instance is called only once it is confirmed.
  if (!AdsManager::InstanceExists()) return "No AdsManager instance present in scene";
  if (!ApplovinMaxPlugin::Instance()) return kNoPlugin;
  return DebugText::Lines(AdsManager::Instance()->AdsEventsFromAPI());
}

// ---- the game ----

template <void (HackBehavior::*append)(std::string&) const>
std::string OfTheGame() {
  // The method is a template argument, so each use in the table is a plain function without
  // parameters, like the other entries. The text stays empty if the game's behaviour appends
  // nothing.
  std::string text;
  (*App::getBehavior()->hackBehavior.*append)(text);
  return text;
}

std::string QueuedWindows() {
  const WGWindowManager* const windows = WGWindowManager::Instance();
  // Without a window manager the report is empty, whereas the offers below answer with a word.
  return windows ? windows->DebugQueuedWindows() : "";
}

std::string FeaturedOfferLog() {
  const FeaturedOfferManager* const offers = FeaturedOfferManager::Instance();
  return offers ? offers->GetDebugLog() : "uninitialized.";
}

// The pages and the script's "texts" verb find the reports by these names, whose mixed capitals
// therefore matter. Each entry holds a function and not a text, so a report shows the state at the
// time it is asked for.
const DebugText texts[] = {
    {"getPlayerAllInfoString", PlayerAllInfo},
    {"GetTrackingInfo", TrackingInfo},
    {"GetAddedCoinsTrace", [] { return DebugText::Lines(App::Player()->QAHACK_FreeCoinsTrace); }},
    {"GetAddedNonCoinsTrace",
     [] { return DebugText::Lines(App::Player()->QAHACK_NonCoinsAwardTrace); }},
    {"getDataInDBEvents", StashedEvents},
    {"GetAmpFeatureGlobals", FeatureGlobals},
    {"ScreenInfo", ScreenInfo},
    {"AdsVideos", AdsVideos},
    {"VideoAdInfo", [] { return ToText(kVideoAdInfo); }},
    {"AdInfo", [] { return ToText(kAdInfo); }},
    {"getAdsInfoWindowString",
     [] {
       // Only the first two parts are computed; the last two are the fixed heading lines.
       return Concat(ScreenInfo(), "\n", AdsVideos(), "\n", kVideoAdInfo, "\n", kAdInfo, "\n");
     }},
    {"GetAdsInfo", AdsInfo},
    {"GetAdsEventsString", AdsEvents},
    {"GetGameLevelInfo", OfTheGame<&HackBehavior::AppendGameLevelInfo>},
    {"GetQZRCategoriesInfo", OfTheGame<&HackBehavior::AppendCategoriesInfo>},
    {"GetWordsInfo", [] { return Gameplay().GetExtraReqWordsInfo(); }},
    {"GetKnobsInfo", [] { return App::Storage()->getRawKnobsResponse(); }},
    {"GetLPNsLog", [] { return DebugText::Lines(LocalNotificationsPlugin::QAHACK_LPNsLog()); }},
    {"getQueuedWindowsString", QueuedWindows},
    {"GetFeaturedOfferLog", FeaturedOfferLog},
    {"GetLogs", [] { return KVQDebug::GetLogs(); }}};

}  // namespace
