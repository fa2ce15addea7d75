/*
 * Keeps a list of the living observers: the base constructor enters each one, the destructor takes
 * it out, and Status asks those of one kind for their messages.
 */
#include "platform/PluginObserver.h"

#include "engine/data/Lasting.h"

static Lasting<std::vector<PluginObserver*>> List;  // observers may outlive everything else

PluginObserver::PluginObserver() {
  // Only the address is noted: the derived part is not built yet, so its virtual functions cannot
  // be asked here.
  List().push_back(this);
}

PluginObserver::~PluginObserver() {
  std::erase(List(), this);
}

const std::vector<PluginObserver*>& PluginObserverManager::Observers() {
  return List();
}

std::map<std::string, std::string> PluginObserverManager::Status(ObserverType type) {
  using enum ObserverType;
  std::map<std::string, std::string> status;
  for (const PluginObserver* observer : List()) {
    const ObserverType is = observer->getType();
    const bool isBoth = is == TrackerAndAdNetwork && (type == Tracker || type == AdNetwork);
    if (is == type || isBoth) status[observer->pluginName()] = observer->errorMessage();
  }
  return status;
}
