/*
 * Passes events, user properties and revenue to the analytics service. An event can be switched
 * off by the "amplitude" knob; otherwise it is filled up with facts about the player and the game
 * before it is logged.
 */
#include "net/tracking/plugins/AmplitudePlugin.h"

#include "app/support/KnobsModel.h"
#include "engine/data/Log.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/Analytics.h"

AmplitudePlugin::AmplitudePlugin(std::string_view apiKey, std::string_view deviceId) {
  Analytics::Start(apiKey, deviceId);
  initialized_ = true;
}

bool AmplitudePlugin::TrackingEnabled(std::string_view eventName) {
  const Json knob = KnobsModel::Get("amplitude");
  const std::string key = ToLower(Replace(eventName, " ", "_"));
  // Both switches count as on when the knob does not name them. "Level Up" is switched by
  // "level_up", and "enabled" turns off all events at once, but not trackCharge, which does not
  // ask.
  return knob["enabled"].Bool(true) && knob[key].Bool(true);
}

void AmplitudePlugin::identify(std::string_view id) {
  Log::Info("Amplitude identify ", id);
  Analytics::SetUserId(id);
}

void AmplitudePlugin::trackEvent(std::string_view eventName, Json& data) {
  if (!TrackingEnabled(eventName)) return;
  // Facts about the player are kept apart from those of the event, as they are set on the user.
  // That happens before the event is logged, so that it goes out with the player's present state.
  Json playerFacts = Json::EmptyObject();
  AmplitudePluginHelper::InjectRegularGlobals(playerFacts);
  AmplitudePluginHelper::InjectFeatureGlobals(eventName, playerFacts);
  AmplitudePluginHelper::InjectMetaData(data);
  AmplitudePluginHelper::InjectMetaBehaviorProperties(eventName, playerFacts, data);
  Analytics::SetUserProperties(playerFacts);
  Analytics::LogEvent(eventName, data);
  isEventTrackingWorking = true;
}

void AmplitudePlugin::superProperty(std::string_view name, std::string_view value) {
  Analytics::SetUserProperties(Json().Set(name, value));
}

void AmplitudePlugin::trackCharge(std::string_view amount, const Json& data) {
  // Filled in by the purchase tracking from what the store returned.
  const Json& purchase = data["Purchase_Info"];
  const std::string signature = purchase["signature"].Text();
  double price = 0;
  if (signature.empty() || !FromText(amount, price))  // the service could not verify it
    return Log::Info(
        "Not tracking with Amplitude due to missing signature. Everything is good though.");
  // Logged as one piece at the full price.
  Analytics::LogRevenue(purchase["product_id"].Text(), 1, price, purchase["originalJson"].Text(),
                        signature);
}
