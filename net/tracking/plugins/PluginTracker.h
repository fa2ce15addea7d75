#pragma once
// A tracker whose service shows up in the debug panel's list of plugins.

#include "net/tracking/Tracker.h"
#include "platform/PluginObserver.h"

class PluginTracker : public Tracker, public PluginObserver {
 public:
  PluginObserverManager::ObserverType getType() const override {
    return PluginObserverManager::ObserverType::Tracker;
  }
  std::string errorMessage() const override {
    if (!isInitialized()) return "Not initialized!";
    return isWorking() ? "Plugin initialized. Event Tracking is working correctly. "
                       : "Plugin initialized. Event Tracking is not being used. ";
  }
  bool isWorking() const override { return isEventTrackingWorking; }
  bool isInitialized() const override { return initialized_; }

 protected:
  bool initialized_ = false;  // the service has started
};
