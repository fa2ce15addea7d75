/*
 * Reports what happened to an ad to the tracker and keeps two counts on the player, rewarded
 * videos and ad clicks, which set off milestone events at certain values. A banner or interstitial
 * is reported in one call. A rewarded video takes two, one when it is shown and one when the
 * reward is due, and only the second raises its count.
 */
#include "economy/ads/AdTracking.h"

#include "app/App.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "device/plugins/NativeCallbacks.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "platform/ads/AdService.h"

#include <span>

using Milestone = std::pair<int, std::string_view>;

static constexpr Milestone kClicks[] = {{5, Events::AD_CLICK_05},   {10, Events::AD_CLICK_10},
                                        {15, Events::AD_CLICK_15},  {20, Events::AD_CLICK_20},
                                        {30, Events::AD_CLICK_30},  {50, Events::AD_CLICK_50},
                                        {100, Events::AD_CLICK_100}};
static constexpr Milestone kVideos[] = {
    {5, Events::REW_VID_05},    {10, Events::REW_VID_10},   {15, Events::REW_VID_15},
    {20, Events::REW_VID_20},   {25, Events::REW_VID_25},   {50, Events::REW_VID_50},
    {100, Events::REW_VID_100}, {250, Events::REW_VID_250}, {500, Events::REW_VID_500}};

// Fires on equality, so the caller has to raise the count by one and pass on each value once. The
// 5th click sends AD_CLICK_05 and the 6th sends nothing; a count that jumped from 4 to 6 would
// skip that event.
static void TrackMilestone(std::span<const Milestone> milestones, int count) {
  for (const auto& [at, event] : milestones)
    if (at == count) App::Tracker()->track(event);
}

static Json TypeOf(AdFormat format) {
  // Indexed by the value of the format, so a change to the order of AdFormat has to be made here
  // too.
  constexpr std::string_view kTypes[] = {"Banner", "Interstitial", "Video"};
  return Json().Set("TYPE", kTypes[static_cast<int>(format)]);
}

void AdTracking::BannerLoaded() {
  for (const auto event :
       {Events::AD_SEEN_NON_REWARDED, Events::AD_SEEN_ALL, Events::AD_SEEN_BANNER})
    App::Tracker()->track(event);
  App::Tracker()->track("Ad Display", TypeOf(AdFormat::Banner));
}

void AdTracking::InterstitialShown(std::string_view creative) {
  for (const auto event : {Events::AD_SEEN_ALL, Events::AD_SEEN_NON_REWARDED, Events::AD_SEEN_INT})
    App::Tracker()->track(event);
  App::Tracker()->track("Ad Display", TypeOf(AdFormat::Interstitial));
  // To learn which ads drive newcomers away.
  if (App::Player()->level() <= 29)
    App::Tracker()->track(Events::WG_INTERSTITIAL_SHOWN, "Creative ID", creative);
}

void AdTracking::VideoShown(HeyZapAdTag tag) {
  using enum HeyZapAdTag;
  // These three tags belong to videos watched to be rid of ads, and tracking tells them from
  // videos watched for other rewards.
  const bool adsControl = tag == rewarded_ads_control_auto ||
                          tag == rewarded_ads_control_settings ||
                          tag == rewarded_ads_control_button;
  App::Tracker()->track(Events::AD_SEEN_ALL);
  App::Tracker()->track("Ad Display", TypeOf(AdFormat::Rewarded)
                                          .Set("Ads Control", adsControl ? "True" : "False")
                                          .Set("Entry_Point", NameOf(tag)));
}

void AdTracking::VideoRewarded() {
  App::Tracker()->track(Events::AD_SEEN_REW_VID);
  NativeCallbacks::setVideoWatcher();
  TrackMilestone(kVideos, ++App::Player()->properties->incentivisedVideosWatched);
}

void AdTracking::Clicked(AdFormat format, HeyZapAdTag videoTag) {
  const Deeds::TimePasses noDeed;
  Player& player = *App::Player();
  // Set only while the player has bought nothing; nothing here takes it back after a purchase.
  if (player.total_purchased <= 0) Prefs::SetInt("altPayer", 1);
  TrackMilestone(kClicks, ++player.num_ad_clicks);
  player.SaveState();
  Json facts = TypeOf(format);
  // The tag says something only for a rewarded video, so for other formats it is left out.
  if (format == AdFormat::Rewarded) facts.Set("Entry_Point", NameOf(videoTag));
  App::Tracker()->track("Ad Clicked", facts);
}

// The same sum goes out under three keys, and with a quantity of 1 price times quantity still
// equals the revenue.
void AdTracking::TrackAdRevenuePaid(double revenue, std::string_view adType) {
  App::Tracker()->track(Events::AD_REVENUE, Json()
                                                .Set("Ad Type", adType)
                                                .Set("Revenue", revenue)
                                                .Set("$revenue", revenue)
                                                .Set("$quantity", 1)
                                                .Set("price", revenue));
}
