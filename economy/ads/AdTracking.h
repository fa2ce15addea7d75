#pragma once
// What tracking and the player record hear of ads that were seen, clicked and paid for. Called by
// the mediation plugin.

#include "economy/ads/HeyZapAdTag.h"

#include <string_view>

enum class AdFormat;

struct AdTracking {
  static void BannerLoaded();
  static void InterstitialShown(std::string_view creative);
  static void VideoShown(HeyZapAdTag tag);
  static void VideoRewarded();
  static void Clicked(AdFormat format, HeyZapAdTag videoTag);
  static void TrackAdRevenuePaid(double revenue, std::string_view adType);
};
