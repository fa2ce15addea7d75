#pragma once
// Feeds product analytics: each event with its facts and with all that is known of the player at
// that moment. The knob "amplitude" can switch single events off, or all of them.

#include "net/tracking/plugins/PluginTracker.h"

class AmplitudePlugin : public PluginTracker {
 public:
  AmplitudePlugin() = default;  // for the browser, whose page starts the service
  AmplitudePlugin(std::string_view apiKey, std::string_view deviceId);

  // {"enabled": true, "level_complete": false}
  static bool TrackingEnabled(std::string_view eventName);

  void identify(std::string_view id) override;
  using Tracker::trackEvent;
  void trackEvent(std::string_view eventName, Json& data) override;
  void peopleProperty(std::string_view name, std::string_view value) override {
    superProperty(name, value);
  }
  void superProperty(std::string_view name, std::string_view value) override;
  void trackCharge(std::string_view amount, const Json& data) override;

  std::string pluginName() const override { return "Amplitude"; }
};
