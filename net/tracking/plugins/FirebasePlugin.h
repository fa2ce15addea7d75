#pragma once
// Feeds mobile analytics, which counts names only. What comes before the service is ready is lost.

#include "engine/scene/Object.h"
#include "net/tracking/plugins/PluginTracker.h"

class FirebasePlugin : public Object, public PluginTracker {
 public:
  FirebasePlugin();

  using Tracker::trackEvent;
  void trackEvent(std::string_view eventName, Json&) override;

  std::string pluginName() const override { return "Firebase"; }
};
