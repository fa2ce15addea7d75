#pragma once
// A tracker whose service shows up in the debug panel's list of plugins.

#include "net/tracking/Tracker.h"
#include "platform/PluginObserver.h"

class PluginTracker : public Tracker, public PluginObserver {
 public:
  PluginObserverManager::ObserverType getType() const override {
    return PluginObserverManager::ObserverType::Tracker;
  }
  std::string errorMessage() const override;
  bool isWorking() const override { return isEventTrackingWorking; }
};
