/*
 * Puts the plugin's state into words, asking first whether it started, then whether it was used.
 */
#include "net/tracking/plugins/PluginTracker.h"

std::string PluginTracker::errorMessage() const {
  if (!isInitialized()) return "Not initialized!";
  return isWorking() ? "Plugin initialized. Event Tracking is working correctly. "
                     : "Plugin initialized. Event Tracking is not being used. ";
}
