#pragma once
// What the attribution service has told of this install, for adverts, invites and whoever asks; all
// empty until it has. Also builds what AdjustTracking sends.

#include "app/Steps.h"
#include "engine/scene/World.h"

#include <string>
#include <string_view>

struct AttributionConfig;
struct AttributionEvent;
struct InstallReport;

class AdjustPlugin {
 public:
  static constexpr std::string_view CURRENCY = "USD";

  static inline std::string& clickLabelInstall = PerWorld();  // the invite code of the link
  static inline std::string &Attribution_network = PerWorld(), &Attribution_adgroup = PerWorld(),
                            &Attribution_campaign = PerWorld(),
                            &Attribution_trackerName = PerWorld(),
                            &Attribution_trackerToken = PerWorld();
  static inline std::string& Attribution_latestMessage = PerWorld();  // the service's last log line

  static inline std::string& REVENUE_TOKEN = PerWorld();  // of every purchase

  static AttributionConfig BuildAdjustConfig(std::string_view appToken);
  static AttributionEvent BuildTrackChargeEvent(double amount);
  static void attributionChangedDelegate(const InstallReport& report);

  // A link that the player followed before the game was installed; the links' feature opens it.
  static inline Lasting<Steps<const std::string&>> DeeplinkArrived;
};
