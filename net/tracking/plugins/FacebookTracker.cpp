/*
 * Translates events into the names that the social network knows and passes them on, along with
 * purchases. Both ways of sending first ask SocialEvents whether it has started, and drop the call
 * if not. trackEvent writes the missing coins and level into the caller's own data, where they
 * remain afterwards.
 */
#include "net/tracking/plugins/FacebookTracker.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "app/support/KnobsModel.h"
#include "net/tracking/Events.h"
#include "platform/SocialEvents.h"

bool FacebookTracker::isInitialized() const {
  return SocialEvents::started();
}

std::string FacebookTracker::getEventName(std::string_view eventName) {
  if (eventName == Concat("FB", Events::APP_LAUNCHED)) return "fb_mobile_activate_app";
  if (eventName == Events::CURRENT_LEVEL) return "fb_mobile_level_achieved";
  if (eventName == Events::PURCHASE_INTENT) return "fb_mobile_initiated_checkout";
  if (eventName == Events::BUY_BUTTON) return "fb_mobile_custom_buy_button";
  if (eventName == Events::GAME_INITIATED_FTUX) return "fb_mobile_custom_game_initiated_ftux";
  // A name without a translation goes out unchanged.
  return std::string(eventName);
}

bool FacebookTracker::TrackingEnabled(std::string_view eventName) {
  const Json knob = KnobsModel::Get("facebook");
  if (knob.IsNull()) return true;
  if (!knob["enabled"].Bool(true)) return false;

  const std::string name = ToLower(eventName);
  // If the knob exists but does not mention "onlylogin", that counts as true: only names with
  // "login" in them pass, and the kinds below are not reached.
  if (knob["onlylogin"].Bool(true)) return Contains(name, "login");
  static constexpr std::string_view kKinds[][2] = {{"spin", "spins"},
                                                   {"freecredits", "freecredits"},
                                                   {"crash", "runkitcrash"},
                                                   {"sign", "signup"}};
  for (const auto& [part, key] : kKinds) {
    // The first part that fits decides, so a name with both "spin" and "crash" in it follows
    // "spins".
    if (Contains(name, part)) return knob[key].Bool(true);
  }
  return true;
}

static void addingGlobalProperties(std::string_view eventName, Json& data) {
  // "Level" and "level" are two different keys; only the capitalized one feeds fb_level.
  if (eventName == Events::CURRENT_LEVEL && data.Has("Level")) data.Set("fb_level", data["Level"]);
  if (!data.Has("coins")) data.Set("coins", ToText(App::Player()->credits()));
  if (!data.Has("level")) data.Set("level", ToText(App::Player()->level()));
}

void FacebookTracker::trackEvent(std::string_view eventName, Json& data) {
  if (!isInitialized()) return;
  addingGlobalProperties(eventName, data);
  SocialEvents::LogEvent(getEventName(eventName), 1, data);
  // From here on isWorking() is true, and errorMessage() says so.
  isEventTrackingWorking = true;
}

void FacebookTracker::trackCharge(std::string_view amount, const Json& data) {
  float price = 0;
  // An amount that cannot be read as a number is dropped, not sent as 0.
  if (!isInitialized() || !FromText(amount, price)) return;
  Json parameters = Json::EmptyObject();
  if (const Json& purchase = data["Purchase_Info"]; !purchase.IsNull())
    parameters.Set("packagename", purchase["sku"]);
  SocialEvents::LogPurchase(price, "USD", parameters);
}
