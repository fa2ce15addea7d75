/*
 * Asks for the service when constructed and passes on event names once it has answered that it is
 * available.
 */
#include "net/tracking/plugins/FirebasePlugin.h"

#include "engine/data/Log.h"
#include "platform/Analytics.h"

FirebasePlugin::FirebasePlugin() {
  MobileAnalytics::Check({this, [this](MobileAnalytics::Status status) {
                            initialized_ = status == MobileAnalytics::Status::Available;
                            if (initialized_)
                              Log::Info("FirebasePlugin : Plugin is initialized");
                            else
                              Log::Error("Could not resolve all Firebase dependencies: ", status);
                          }});
}

void FirebasePlugin::trackEvent(std::string_view eventName, Json&) {
  // "Level Complete" is sent as level_complete; the event's facts are left behind.
  if (initialized_) MobileAnalytics::LogEvent(ToLower(Replace(eventName, " ", "_")));
}
