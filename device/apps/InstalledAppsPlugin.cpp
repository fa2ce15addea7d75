#include "device/apps/InstalledAppsPlugin.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/scene/World.h"
#include "net/JsonApiRequester.h"
#include "net/NetworkConnectivityPinger.h"
#include "platform/NativePlugin.h"

using This = InstalledAppsPlugin;

namespace {
struct State {
  std::vector<GameApp> appsToCheckForPlatform;
  Json NetworkPromos;
  std::string lastResponse;
  bool initialized = false, fetching = false, fetched = false;
};
}  // namespace
static State state;
static const ResetWith reset([] { state = {}; });

static const NativePlugin* Plugin() {
  return NativePlugin::instance("InstalledAppsPlugin");
}

// ---- the list ----

static void CreateGameAppFromNetwork(const Json& games) {
  state.appsToCheckForPlatform.clear();
  for (const Json& game : games) {
    const std::string package = Trim(game["package_name"].Text());
    state.appsToCheckForPlatform.push_back(
        {game["name"].Text(), package, game["asset"].Text(), This::IsInstalled(package)});
  }
}

static void LoadNetworkGamesInfo() {
  const Json saved = Json::Parse(Prefs::GetString(This::SAVE_GAME_NETWORK_KEY)).value_or(Json());
  if (saved.IsArray() && !saved.empty()) CreateGameAppFromNetwork(saved);
}

static void SaveNetworkGamesInfo(const Json& games) {
  Prefs::SetString(This::SAVE_GAME_NETWORK_KEY, games.Write());
  PrefsSerializationManager::SaveKeystash();
}

static void onNetworkResponse_MoreGames(const Json& answer) {
  state.fetching = false;
  const Json& games = answer["network_games"];
  if (!answer["success"].Bool() || !games.IsArray()) return;
  state.lastResponse = answer.WritePretty();
  state.NetworkPromos = games;
  SaveNetworkGamesInfo(games);
  CreateGameAppFromNetwork(games);
  state.fetched = true;
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, This::ON_INSTALLEDAPPS_RESPONDED,
                                                        Json().Set("response", answer));
}

void This::Init() {
  if (!NetworkConnectivityPinger::Connected()) return;
  if (!state.initialized) LoadNetworkGamesInfo();
  state.initialized = true;
  if (state.fetched || state.fetching) return;
  // The answer is wanted in any scene: it is asked for just when the first one comes.
  state.fetching = App::ApiRequester()->DoGet(
      "/api/network_games", [](const Json& answer) { onNetworkResponse_MoreGames(answer); });
}

void This::UpdatePromos() {
  state.fetched = false;
  state.NetworkPromos = {};
  Init();
}

bool This::Fetched() {
  return state.fetched;
}

const std::vector<GameApp>& This::PackagesToCheck() {
  Init();
  return state.appsToCheckForPlatform;
}

void This::SetPackagesToCheck(std::vector<GameApp> games) {
  state.appsToCheckForPlatform = std::move(games);
}

const Json& This::NetworkPromos() {
  return state.NetworkPromos;
}

const std::string& This::LastResponse() {
  return state.lastResponse;
}

std::string This::IMAGE_SERVER_URL() {
  return MetaGameBehavior::ContentUrl("network_games/");
}

// ---- the device ----

void This::UpdateInstalledApps() {
  if (!state.initialized) Init();
  if (!state.fetched) return;
  std::vector<std::string> names;
  for (const GameApp& game : state.appsToCheckForPlatform)
    if (!game.packageName.empty()) names.push_back(game.packageName);
  const std::map<std::string, bool> installed = GetInstalledApps(names);
  for (GameApp& game : state.appsToCheckForPlatform)
    if (installed.contains(game.packageName)) game.isInstalled = installed.at(game.packageName);
}

std::map<std::string, bool> This::GetInstalledApps(const std::vector<std::string>& names) {
  Json list = Json::EmptyArray();
  for (const std::string& name : names) list.Add(name);
  // A character for each name.
  const std::string marks = Plugin() ? Plugin()->Call("checkInstalledApps", {list}).Text() : "";
  std::map<std::string, bool> installed;
  for (size_t i = 0; i < names.size(); ++i)
    installed[names[i]] = i < marks.size() && marks[i] != '0';
  return installed;
}

bool This::IsInstalled(const std::string& package) {
  return state.initialized && !package.empty() && GetInstalledApps({package}).at(package);
}

void This::OpenApp(std::string_view package, std::string_view referrer) {
  if (!state.initialized) Init();
  if (Plugin()) Plugin()->Call("openApp", {package, referrer});
}
