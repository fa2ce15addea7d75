#pragma once
// Turns every tracked event, the bot's own among them, into a record for the test server: with who
// played, on what, and how the player stood at that moment.

#include "net/tracking/Tracker.h"

namespace quorvale::Autopilot {

class AutopilotTracker : public Tracker {
 public:
  AutopilotTracker() { hearsEverything = true; }

  void identify(std::string_view id) override;
  void trackEvent(std::string_view eventName, Json& data) override;
  void trackEvent(std::string_view, std::string_view, std::string_view) override {}

 private:
  static void InjectRegularGlobals(Json& globals);
  void InjectEventData(std::string_view eventName, Json& data) const;

  std::string deviceId, clientVersion;
};

}  // namespace quorvale::Autopilot
