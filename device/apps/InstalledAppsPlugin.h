#pragma once
// Our other games, as the server lists them, and which of them are on this device: for the more
// games window, the game of the day and invitations. The list is asked for once a run, as soon as
// the device is online; until then the last one counts.

#include "engine/data/Json.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct GameApp {
  std::string uniqueName;  // as players read it
  std::string packageName;
  std::string assetName;     // of its icon
  bool isInstalled = false;  // when it was last asked

  // Nothing calls these yet.
  const std::string& GetGameName() const { return uniqueName; }
  const std::string& GetPackageName() const { return packageName; }
  const std::string& GetAssetName() const { return assetName; }
};

class InstalledAppsPlugin {
 public:
  // Posted with the server's answer as "response".
  static constexpr std::string_view ON_INSTALLEDAPPS_RESPONDED = "OnInstalledAppsResponded";
  static constexpr std::string_view SAVE_GAME_NETWORK_KEY = "InstallApp_SavedGameNetwork";
  static std::string IMAGE_SERVER_URL();  // the folder of the icons

  static void Init();          // nothing while offline; else it asks, unless it has or does
  static void UpdatePromos();  // Nothing calls this yet. Asks anew.
  static bool Fetched();
  static const std::vector<GameApp>& PackagesToCheck();
  static const Json& NetworkPromos();        // the list of this run, as the server gave it
  static const std::string& LastResponse();  // for debug pages

  static void UpdateInstalledApps();  // in the list
  static std::map<std::string, bool> GetInstalledApps(const std::vector<std::string>& names);
  static bool IsInstalled(const std::string& package);                       // false before Init
  static void OpenApp(std::string_view package, std::string_view referrer);  // or its store page
};
