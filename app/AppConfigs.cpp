/*
 * Answers questions about the configuration from its plain fields: store values by name, the admin
 * address and the servers' game name from the server's address, mini-games by id or link index. A
 * new AppConfigs holds default objects for its parts, except the store and theme parts, which stay
 * null until a step fills them. MiniGame::UnlockLevel also asks the economy of the running game,
 * so its answer depends on App.
 */
#include "app/AppConfigs.h"

#include "app/App.h"
#include "app/econ/EconConfig.h"
#include "app/econ/GameEcon.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <utility>

// The names by which others ask for the store's values.
static constexpr std::pair<std::string_view, std::string AndroidConfig::*> kProductValues[] = {
    {"appName", &AndroidConfig::appName},
    {"packageName", &AndroidConfig::packageName},
    {"gameCode", &AndroidConfig::gameCode},
    {"freeOrHd", &AndroidConfig::freeOrHd},
    {"marketUrl", &AndroidConfig::marketUrl},
    {"helpshiftApiKey", &AndroidConfig::helpshiftApiKey},
    {"helpshiftDomainName", &AndroidConfig::helpshiftDomainName},
    {"helpshiftAppId", &AndroidConfig::helpshiftAppId},
    {"adjustAppToken", &AndroidConfig::adjustAppToken},
    {"singularAppToken", &AndroidConfig::singularAppToken},
    {"googlePlayKey", &AndroidConfig::googlePlayKey},
    {"applovinSdkKey", &AndroidConfig::applovinSdkKey},
    {"bannerAdUnitId", &AndroidConfig::bannerAdUnitId},
    {"rewardedVideAdUnitId", &AndroidConfig::rewardedVideAdUnitId},
    {"interstitialAdUnitId", &AndroidConfig::interstitialAdUnitId},
    {"safeDKAppId", &AndroidConfig::safeDKAppId},
    {"safeDKAppKey", &AndroidConfig::safeDKAppKey},
    {"adMobAppID", &AndroidConfig::adMobAppID},
    {"fcmSenderId", &AndroidConfig::fcmSenderId},
    {"loadingDialogTitle", &AndroidConfig::loadingDialogTitle},
    {"loadingDialogMessage", &AndroidConfig::loadingDialogMessage},
    {"loadingDialogCurrency", &AndroidConfig::loadingDialogCurrency},
    {"supportUrl", &AndroidConfig::supportUrl},
    {"supportText", &AndroidConfig::supportText},
    {"androidPlatform", &AndroidConfig::androidPlatform},
    {"leaderboardId", &AndroidConfig::leaderboardId},
    {"displayName", &AndroidConfig::displayName},
};

std::optional<std::string> ApplicationConfig::Key(std::string_view name) const {
  // The table has this name too, but there it means the store's field; Key reads the application's
  // own. A known field that is empty gives an empty string, an unknown name gives none.
  return name == "applovinSdkKey" ? APPLOVIN_SDK_KEY : GetPropertyForPlatform(name);
}

std::optional<std::string> ApplicationConfig::GetPropertyForPlatform(std::string_view name) const {
  for (const auto& [known, value] : kProductValues)
    if (known == name) return Free_Android.*value;
  return std::nullopt;
}

std::string ApplicationConfig::GetAdminURL() const {
  std::string url = ProductionServerURL;
  constexpr std::string_view kApi = "api", kAdmin = "admin";
  // Replaces every "api", also one inside a longer word, and goes on behind what it put in:
  // "word-api.servers" becomes "word-admin.servers".
  for (size_t at = 0; (at = url.find(kApi, at)) != url.npos; at += kAdmin.size())
    url.replace(at, kApi.size(), kAdmin);
  return url;
}

// The first part of the server's host name, as in https://word-game-api.servers.example.
std::string ApplicationConfig::RailsGameName() const {
  const std::string host = Replace(ProductionServerURL, "https://", "");
  // For "word-game-api.servers" the cut falls at "-api.", position 9, before the first dot at 13;
  // "word-game" remains and becomes "word_game". A host without "-api." is cut at its first dot,
  // and one without a dot stays whole.
  return Replace(host.substr(0, std::min(host.find("-api."), host.find('.'))), "-", "_");
}

std::string ApplicationConfig::GetSupportEmail(float amountPurchased) const {
  return amountPurchased < 91 ? Free_Android.supportEmail : vip_email;
}

int MiniGame::UnlockLevel() const {
  // A knob of 0 counts and opens the game from the start, so the default for a missing knob has to
  // be negative. Any negative value falls back to unlockLevel.
  const int level = App::getGameEcon()->GetMinigamesUnlockKnobs()[id].Int(-1);
  return level >= 0 ? level : unlockLevel;
}

// The member pointer chooses the field, so scenes and ids share one filter. Of three games whose
// second is disabled, the result holds two values: positions here do not match those in minigames.
static std::vector<std::string> OfEnabled(const std::vector<MiniGame>& games,
                                          std::string MiniGame::*value) {
  std::vector<std::string> values;
  for (const MiniGame& game : games)
    if (game.enabled) values.push_back(game.*value);
  return values;
}

std::vector<std::string> MinigamesConfig::MiniGamesScenes() const {
  return OfEnabled(minigames, &MiniGame::scene);
}

std::vector<std::string> MinigamesConfig::MiniGamesIds() const {
  return OfEnabled(minigames, &MiniGame::id);
}

// Disabled games are found as well, unlike in the lists above, so a caller that cares must look at
// enabled. The pointer leads into the vector and holds only until that changes.
const MiniGame* MinigamesConfig::GetMiniGameById(std::string_view id) const {
  for (const MiniGame& game : minigames)
    if (game.id == id) return &game;
  return nullptr;
}

const MiniGame* MinigamesConfig::GetMiniGameByIndex(int index) const {
  // Compares the game's own link index, not its place in the vector. Where several share one, such
  // as the default 0, the first is taken.
  for (const MiniGame& game : minigames)
    if (game.deeplinkIndex == index) return &game;
  return nullptr;
}

AppConfigs::AppConfigs()
    : appConfig(std::make_shared<ApplicationConfig>()),
      adjustConfig(std::make_shared<AdjustConfig>()),
      gameConfig(std::make_shared<GameConfig>()),
      econConfig(std::make_shared<EconConfig>()),
      sweepstakesConfig(std::make_shared<SweepstakesConfig>()),
      minigamesConfig(std::make_shared<MinigamesConfig>()),
      dlcConfig(std::make_shared<DLCConfig>()) {}
