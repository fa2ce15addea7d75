/*
 * Connects the player's data and the game's screens to SupportDesk. Once the trackers are ready,
 * the start step calls Init, which gathers the metadata, installs the desk and logs the player in.
 * Only then does it set initialized, which UpdateMetadata, UpdateDeviceToken and both screens test
 * before they reach the desk. UpdateMetadata later renews the values that change during play.
 */
#include "device/support/HelpshiftPlugin.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "net/tracking/TrackingComponent.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/DeviceProperties.h"
#include "platform/outside/SupportDesk.h"
#include "ui/windows/Doors.h"

static const Step start(kAllGames, TrackingComponent::hooks().trackersReady, 0, [] {
  const auto key = [](std::string_view name) {
    // A key that is not configured becomes an empty text.
    return App::Configuration()->appConfig->Key(name).value_or("");
  };
  HelpshiftPlugin::Instance()->Init(
      App::NATIVE_CALLBACKS, key("helpshiftApiKey"), key("helpshiftDomainName"),
      key("helpshiftAppId"),
      [] { return App::GetComponent<TrackingComponent>()->getPlayerVirtualCurrencies(); });
});

static const Door door(
    kAllGames, "Support", [](const Visit&) { HelpshiftPlugin::Instance()->ShowFAQs(); },
    [](const Visit&) { return !App::Player()->isTroll; });

// ---- what the desk knows ----

void HelpshiftPlugin::Init(std::string_view receiver, std::string_view apiKey,
                           std::string_view domain, std::string_view appId,
                           CurrencyDelegate currencies) {
  // A second call changes nothing, not even the currency function.
  if (initialized) return;
  // Kept as a function, so that UpdateMetadata can read the balances afresh.
  currencyCalculator = std::move(currencies);
  const Player& player = *App::Player();
  metadata.Set("supportId", player.support)
      .Set("deviceId", player.uuid)
      .Set("gameVersion", DeviceIdPlugin::GetClientVersion())
      .Set("osVersion", "android")
      .Set("deviceType", DeviceProperties::DeviceModel())
      .Set("currencies", currencyCalculator())
      .Set("level", ToText(MetaGame().PlayerLevel()))
      .Set("isHacker", player.isHacker);
  if (player.isHacker) metadata.Set("hackerTag", player.hackerType);
  metadata.Set("hs-tags", GetTags());

  // Must come before the calls below, which speak to the desk it sets up.
  SupportDesk::Install(apiKey, domain, appId,
                       Json()
                           .Set(SupportDesk::kReceiver, receiver)
                           .Set("enableInAppNotification", "yes")
                           .Set("hideNameAndEmail", "yes"));
  SupportDesk::UpdateMetadata(metadata);
  SupportDesk::Login(player.uuid, "");
  getNotifsCount();
  initialized = true;
}

void HelpshiftPlugin::UpdateMetadata() {
  if (!initialized) return;
  // The member still holds what Init put in, such as the device and game version, so the whole set
  // is sent again and not just these values.
  metadata
      .Set("supportId", App::Player()->support)  // a new player gets it after the start
      .Set("level", ToText(MetaGame().PlayerLevel()))
      .Set("currencies", currencyCalculator())
      .Set("tags", GetTags());
  SupportDesk::UpdateMetadata(metadata);
}

// A player with a purchase and no other count above zero gets ["purchaser"]; with none he gets an
// empty array, not null.
Json HelpshiftPlugin::GetTags() {
  Json tags = Json::EmptyArray();
  if (App::Player()->total_purchased > 0) tags.Add("purchaser");
  if (Prefs::GetInt("reward_watcher") > 0) tags.Add("watcher");
  if (Prefs::GetInt("runkit_crashed") > 0) tags.Add("runkit_crashed");
  return tags;
}

bool HelpshiftPlugin::UpdateDeviceToken() const {
  // Before Init the token counts as empty, so the result is false and nothing is registered.
  const std::string token = initialized ? DeviceProperties::notificationToken() : "";
  if (!token.empty()) SupportDesk::RegisterDeviceToken(token);
  return !token.empty();
}

void HelpshiftPlugin::getNotifsCount() const {
  SupportDesk::RequestUnreadMessagesCount(true);
}

std::string HelpshiftPlugin::formatDeviceToken(std::string_view bytes) {
  std::vector<std::string> groups;
  // Takes four bytes a group, and the last may be shorter: six bytes give "<0a1b2c3d 4e5f>", none
  // give "<>".
  for (size_t at = 0; at < bytes.size(); at += 4) groups.push_back(ToHex(bytes.substr(at, 4)));
  return Concat("<", Join(groups, " "), ">");
}

// ---- its screens ----

void HelpshiftPlugin::ShowFAQs() const {
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::HelpShift);
  if (initialized) SupportDesk::ShowFAQs(Json::EmptyObject());
}

void HelpshiftPlugin::ShowSupport(std::string_view prefillText) const {
  if (!initialized) return;
  // Set before the desk opens, so that a pause of the game which follows is put down to it.
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::HelpShift);
  Json options = Json().Set("showSearchOnNewConversation", "YES");
  if (!prefillText.empty()) options.Set("conversationPrefillText", prefillText);
  SupportDesk::ShowConversation(options);
}
