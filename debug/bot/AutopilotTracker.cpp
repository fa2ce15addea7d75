#include "debug/bot/AutopilotTracker.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "debug/bot/AutopilotManager.h"
#include "debug/bot/AutopilotRequester.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/DeviceProperties.h"

namespace quorvale::Autopilot {

void AutopilotTracker::identify(std::string_view id) {
  deviceId = id;
  clientVersion = DeviceIdPlugin::GetClientVersion();
}

void AutopilotTracker::trackEvent(std::string_view eventName, Json& data) {
  AutopilotRequester* const requester = AutopilotManager::Requester();
  if (!requester) return;
  Json record = data;  // what is added here is not for the other trackers
  Json globals;
  InjectRegularGlobals(globals);
  InjectEventData(eventName, record);
  if (!record.Has("timestamp")) record.Set("timestamp", Clock::utcNow().unixSeconds());
  record.Set("globals", globals).Set("event_name", eventName);
  requester->SendEvent(record, eventName == "auto_errors" || eventName == "auto_stop_actions");
}

void AutopilotTracker::InjectEventData(std::string_view eventName, Json& data) const {
  const ApplicationConfig& config = *App::Configuration()->appConfig;
  const JsonMember facts[] = {{"player_id", App::Player()->id},
                              {"device_id", deviceId},
                              {"game", config.gameName},
                              {"env", config.Environment()},
                              {"branch", config.GitBranch},
                              {"bucket", App::Player()->playerBucket},
                              {"platform", DeviceProperties::Platform()},
                              {"client_version", clientVersion}};
  for (const auto& [name, value] : facts) {
    if (data.Has(name)) return Log::Warning(eventName, " has a fact \"", name, "\" of its own");
    data.Set(name, value);
  }
}

void AutopilotTracker::InjectRegularGlobals(Json& globals) {
  const Player& player = *App::Player();
  const PlayerProperties& p = *player.properties;
  Json ofFeatures;
  AmplitudePluginHelper::PlayerFacts().Run(ofFeatures);

  globals.Set("Purchaser", ToText(player.total_purchased > 0))
      .Set("Network Purchaser", ToText(player.NetworkPurchaser()))
      .Set("Level", player.level())
      .Set("Coins", ToText(player.credits()))
      .Set("total_transactions", player.num_purchase)
      .Set("total_purchase", player.total_purchased)
      .Set("Golden Ticket Sub Active", ofFeatures["Golden Ticket Sub Active"].Bool())
      .Set("Golden Ticket Sub Purchases", p.numSubscriptionsPurchased)
      .Set("Silver Ticket Sub Active", p.has_Active_Subscription_Silver)
      .Set("Silver Ticket Sub Purchases", p.numSubscriptionsPurchased_Silver)
      .Set("Goal Extra Words", p.GoalExtraWords)
      .Set("Goal Use Hints", p.GoalUseHints)
      .Set("Goal Golden Currency", p.GoalGoldenCurrency)
      .Set("Goal Daily Challenge", p.GoalDailyChallenge)
      .Set("Goal Twitter Post", p.GoalTwitterPosts)
      .Set("Goal Friend Inviter", p.GoalFriendInvites)
      .Set("User IQ", p.PlayerIQ);
  for (const char* name : {"Lifetime Books Purchased", "Lifetime Books Earned", "Library Score",
                           "Library Collections Completed", "Lifetime Book Packs Purchased"})
    globals.Set(name, ofFeatures[name].Int());
  for (const char* name : {"Total Categories Complete", "Total Categories Purchased"})
    if (ofFeatures.Has(name)) globals.Set(name, ofFeatures[name]);
}

}  // namespace quorvale::Autopilot
