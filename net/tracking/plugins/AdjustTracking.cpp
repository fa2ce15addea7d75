/*
 * Starts the attribution service and sends it those events for which a token is known. The tokens
 * are linked after the constructor, and an event that comes earlier is dropped with a warning.
 * Charges go another way, with the one revenue token kept in AdjustPlugin.
 */
#include "net/tracking/plugins/AdjustTracking.h"

#include "app/AppConfigs.h"
#include "engine/data/Log.h"
#include "net/tracking/Events.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "platform/Attribution.h"
#include "platform/DeviceProperties.h"

// Until somebody configures the tokens that the service gave out, each event goes by its own name.
static const Step names(kAllGames, AppConfigs::Defaults(), 0, [](AppConfigs& configs) {
  for (const std::string& event : Events::Milestones())
    configs.adjustConfig->tokens.push_back({event, event});
});

AdjustTracking::AdjustTracking(std::string_view appToken) {
  Attribution::Start(AdjustPlugin::BuildAdjustConfig(appToken));
  initialized_ = true;
}

void AdjustTracking::LinkTokens(const AdjustConfig& config) {
  for (const auto& [name, token] : config.tokens) AddEventToken(name, token);
}

void AdjustTracking::AddEventToken(std::string_view eventName, std::string_view token) {
  // The first token for a name wins; a second is only logged.
  if (eventTokens_.contains(eventName)) {
    Log::Error(eventName, "'s token was already added before!");
  } else if (token == "token") {
    Log::Warning("Token for ", eventName, " is the default one. Not Adding.");
  } else {
    // Charges do not look into the map, so their token is copied to where BuildTrackChargeEvent
    // reads it.
    if (eventName == Events::REVENUE_IAP) AdjustPlugin::REVENUE_TOKEN = token;
    eventTokens_.emplace(eventName, token);
  }
}

static AttributionEvent BuildEvent(const std::string& token) {
  const std::string model = DeviceProperties::DeviceModel();
  const std::vector<std::string> words = Split(model, " ", EmptyParts::Drop);
  // The brand is the first word of the model: "Foo X 5" gives "Foo", and a model without words
  // gives "mobile".
  return {
      .token = token,
      .parameters =
          Json().Set("brand", words.empty() ? "mobile" : words[0]).Set("model", EscapeUrl(model))};
}

void AdjustTracking::trackEvent(std::string_view eventName, std::string_view,
                                std::string_view propertyValue) {
  // Tokens must be configured under this form of the name: "First Purchase" is looked up as
  // "first_purchase".
  std::string key = ToLower(Replace(eventName, " ", "_"));
  // A new level counts as "level_up", and says which.
  const bool isLevelUp = key == "current_level";
  if (isLevelUp) key = "level_up";
  const auto token = eventTokens_.find(key);
  if (token == eventTokens_.end())
    return Log::Warning(key, " has no token for Adjust, not tracking.");
  AttributionEvent event = BuildEvent(token->second);
  if (isLevelUp) event.parameters.Set("level", propertyValue);
  Attribution::Track(event);
  isEventTrackingWorking = true;
}

void AdjustTracking::trackCharge(std::string_view amount, const Json&) {
  double revenue = 0;
  // An amount that is not a number sends nothing.
  if (!FromText(amount, revenue)) return;
  Attribution::Track(AdjustPlugin::BuildTrackChargeEvent(revenue));
  isEventTrackingWorking = true;
}
