#pragma once
// Nothing uses this yet. Feeds the social network's record of app events, under the names that it
// knows. Nothing is sent until the network was started.

#include "net/tracking/plugins/PluginTracker.h"

class FacebookTracker : public PluginTracker {
 public:
  static std::string getEventName(std::string_view eventName);
  // The knob "facebook" switches kinds of events off.
  static bool TrackingEnabled(std::string_view eventName);

  using Tracker::trackEvent;
  void trackEvent(std::string_view eventName, Json& data) override;
  void trackCharge(std::string_view amount, const Json& data) override;

  std::string pluginName() const override { return "Facebook"; }
  bool isInitialized() const override;
};
