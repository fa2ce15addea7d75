#pragma once
// Feeds the attribution service. It counts an event by its token, which the game's configuration
// names; events without one are not sent.

#include "net/tracking/plugins/PluginTracker.h"

#include <map>

struct AdjustConfig;

class AdjustTracking : public PluginTracker {
 public:
  explicit AdjustTracking(std::string_view appToken);

  void LinkTokens(const AdjustConfig& config);
  void AddEventToken(std::string_view eventName, std::string_view token);

  void trackEvent(std::string_view eventName, Json&) override { trackEvent(eventName, "", ""); }
  void trackEvent(std::string_view eventName, std::string_view propertyName,
                  std::string_view propertyValue) override;
  void trackCharge(std::string_view amount, const Json& data) override;

  std::string pluginName() const override { return "Adjust"; }

 private:
  std::map<std::string, std::string, std::less<>> eventTokens_;
};
