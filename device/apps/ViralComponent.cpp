#include "device/apps/ViralComponent.h"

#include "device/apps/AppIndexingPlugin.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "net/NetworkConnectivityPinger.h"

#include <utility>

static const AppComponentOf<ViralComponent> viralRegistered(kAllGames, "ViralComponent", 8);

ViralComponent::ViralComponent(std::string_view gameName, std::string_view receiver)
    : AppComponent(gameName, receiver) {
  componentName = "ViralComponent";
}

void ViralComponent::initializeOnMainThread() {
  if (std::exchange(InstalledAppsPluginInitialized, true)) return;
  InstalledAppsPlugin::Init();
  AppIndexingPlugin::LogStartSession();
  // So early, the device may not know yet that it is online.
  auto* const pinger = NetworkConnectivityPinger::Instance();
  if (!pinger || pinger->Connected()) return;
  pinger->OnPingDone.Add(this, [](bool) { InstalledAppsPlugin::Init(); });
  pinger->PingGoogle();
}

// Another try, if the list has not come.
void ViralComponent::onServerUpdate() {
  InstalledAppsPlugin::Init();
}
