/*
 * Keeps the list of our other games and asks the native plugin which of them are installed. Init
 * fills the list from the last saved answer, then requests a new one; onNetworkResponse_MoreGames
 * saves that answer, rebuilds the list and notifies observers. The flags in the shared state
 * decide whether Init loads, asks or returns at once, so other methods can call it freely.
 * UpdateInstalledApps refreshes the installed marks later without a new request.
 */
#include "device/apps/InstalledAppsPlugin.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "engine/scene/World.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"
#include "platform/NativePlugin.h"

namespace {
// fetching prevents a second request while one is under way. fetched is set only by a good answer,
// so after a failed one the next Init asks again. initialized means that Init has once run online.
struct InstalledAppsState {
  std::vector<GameApp> appsToCheckForPlatform;
  Json NetworkPromos;
  std::string lastResponse;
  bool initialized = false, fetching = false, fetched = false;
};
}  // namespace
static InstalledAppsState& installedAppsState = PerWorld();

static const NativePlugin* Plugin() {
  return NativePlugin::instance("InstalledAppsPlugin");
}

// ---- the list ----

static void CreateGameAppFromNetwork(const Json& games) {
  installedAppsState.appsToCheckForPlatform.clear();
  for (const Json& game : games) {
    const std::string package = Trim(game["package_name"].Text());
    installedAppsState.appsToCheckForPlatform.push_back(
        {game["name"].Text(), package, game["asset"].Text(),
         InstalledAppsPlugin::IsInstalled(package)});
  }
}

static void LoadNetworkGamesInfo() {
  const Json saved = Prefs::GetJson(InstalledAppsPlugin::SAVE_GAME_NETWORK_KEY);
  if (saved.IsArray() && !saved.empty()) CreateGameAppFromNetwork(saved);
}

static void SaveNetworkGamesInfo(const Json& games) {
  Prefs::SetJson(InstalledAppsPlugin::SAVE_GAME_NETWORK_KEY, games);
}

static void onNetworkResponse_MoreGames(const Json& answer) {
  installedAppsState.fetching = false;
  const Json& games = answer["network_games"];
  // A failed or malformed answer leaves the current list and the saved one as they are. fetching
  // is already cleared, so a later Init can try again.
  if (!answer["success"].Bool() || !games.IsArray()) return;
  installedAppsState.lastResponse = answer.WritePretty();
  installedAppsState.NetworkPromos = games;
  SaveNetworkGamesInfo(games);
  CreateGameAppFromNetwork(games);
  // Set before the notification goes out, so that an observer who asks Fetched gets true.
  installedAppsState.fetched = true;
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, InstalledAppsPlugin::ON_INSTALLEDAPPS_RESPONDED, Json().Set("response", answer));
}

void InstalledAppsPlugin::Init() {
  if (!NetworkConnectivityPinger::Connected()) return;
  // The saved list is read before initialized is set, so IsInstalled answers false for its games.
  // Real marks come with the server's answer.
  if (!installedAppsState.initialized) LoadNetworkGamesInfo();
  installedAppsState.initialized = true;
  if (installedAppsState.fetched || installedAppsState.fetching) return;
  // The answer is wanted in any scene: it is asked for just when the first one comes.
  installedAppsState.fetching = true;
  App::ApiRequester()->DoGet("/api/network_games",
                             [](const Json& answer) { onNetworkResponse_MoreGames(answer); });
}

void InstalledAppsPlugin::UpdatePromos() {
  installedAppsState.fetched = false;
  installedAppsState.NetworkPromos = {};
  Init();
}

bool InstalledAppsPlugin::Fetched() {
  return installedAppsState.fetched;
}

const std::vector<GameApp>& InstalledAppsPlugin::PackagesToCheck() {
  Init();
  return installedAppsState.appsToCheckForPlatform;
}

const Json& InstalledAppsPlugin::NetworkPromos() {
  return installedAppsState.NetworkPromos;
}

const std::string& InstalledAppsPlugin::LastResponse() {
  return installedAppsState.lastResponse;
}

std::string InstalledAppsPlugin::IMAGE_SERVER_URL() {
  return MetaGameBehavior::ContentUrl("network_games/");
}

// ---- the device ----

void InstalledAppsPlugin::UpdateInstalledApps() {
  if (!installedAppsState.initialized) Init();
  if (!installedAppsState.fetched) return;
  std::vector<std::string> names;
  for (const GameApp& game : installedAppsState.appsToCheckForPlatform)
    if (!game.packageName.empty()) names.push_back(game.packageName);
  // One call asks about the whole list. Games without a package name are left out and keep their
  // mark.
  const std::map<std::string, bool> installed = GetInstalledApps(names);
  for (GameApp& game : installedAppsState.appsToCheckForPlatform)
    if (installed.contains(game.packageName)) game.isInstalled = installed.at(game.packageName);
}

std::map<std::string, bool> InstalledAppsPlugin::GetInstalledApps(
    const std::vector<std::string>& names) {
  // A character for each name.
  const std::string marks =
      Plugin() ? Plugin()->Call("checkInstalledApps", {JsonList(names)}).Text() : "";
  std::map<std::string, bool> installed;
  // Names and marks are matched by position: for three names, "10" gives true, false, false, as a
  // missing mark counts as not installed.
  for (size_t i = 0; i < names.size(); ++i)
    installed[names[i]] = i < marks.size() && marks[i] != '0';
  return installed;
}

bool InstalledAppsPlugin::IsInstalled(const std::string& package) {
  return installedAppsState.initialized && !package.empty() &&
         GetInstalledApps({package}).at(package);
}

void InstalledAppsPlugin::OpenApp(std::string_view package, std::string_view referrer) {
  if (!installedAppsState.initialized) Init();
  if (Plugin()) Plugin()->Call("openApp", {package, referrer});
}
