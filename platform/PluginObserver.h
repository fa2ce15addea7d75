#pragma once
// How an outside service is doing, for the debug panel: each wrapper of a tracker, ad network or
// store derives from PluginObserver and shows up in PluginObserverManager as long as it lives.

#include <map>
#include <string>
#include <vector>

class PluginObserver;

class PluginObserverManager {
 public:
  enum class ObserverType { Tracker, AdNetwork, TrackerAndAdNetwork, PurchaseBridge };

  static const std::vector<PluginObserver*>& Observers();  // in the order in which they were made
  // What each says of itself, by name. One that is both counts as tracker and as ad network.
  static std::map<std::string, std::string> Status(ObserverType type);
};

class PluginObserver {
 public:
  PluginObserver();
  PluginObserver(const PluginObserver&) = delete;
  virtual ~PluginObserver();

  virtual PluginObserverManager::ObserverType getType() const = 0;
  virtual std::string pluginName() const = 0;
  virtual std::string errorMessage() const = 0;
  virtual bool isWorking() const = 0;
  virtual bool isInitialized() const = 0;
};
