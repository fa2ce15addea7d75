#pragma once
// The service that fetches ads and shows them above the game: a banner at the foot of the screen,
// and two kinds that fill it. Used by the mediation plugin alone. Every answer is an event in a
// later frame. A desktop shows cards for the other games of the family (see AdStandIn.h).

#include "engine/scene/Callback.h"

#include <string>
#include <string_view>

enum class AdFormat { Banner, Interstitial, Rewarded };

struct AdEvent {
  enum Kind {
    Initialized,       // of the service, whatever the format
    VariablesUpdated,  // likewise
    Loaded,
    LoadFailed,
    Displayed,
    FailedToDisplay,  // nothing follows it
    Clicked,
    RevenuePaid,
    ReceivedReward,  // just before or just after Hidden
    Hidden,
    Expanded,
    Collapsed,
  };
  Kind kind;
  AdFormat format = AdFormat::Banner;
  double revenue = 0;  // dollars
};

class AdService {
 public:
  static Event<const AdEvent&>& events();

  static void Start(std::string_view key);
  static void SetUserConsent(bool given);
  static void ShowDebugger();

  // ---- interstitials and rewarded videos: each load is good for one showing ----
  static void Load(AdFormat format, std::string_view adUnit);
  static bool IsReady(AdFormat format);
  static std::string CreativeId(AdFormat format);  // of the one that is loaded
  static void Show(AdFormat format);

  // ---- the banner, which loads and refreshes itself while it shows ----
  static constexpr float kBannerShare = 0.092f;  // of the screen's height
  static void CreateBanner(std::string_view adUnit);
  static void ShowBanner();
  static void HideBanner();
  static void DestroyBanner();
};
