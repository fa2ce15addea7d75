#pragma once
// Starts, with the app, what leads to and from other apps: the list of our games and the device's
// index.

#include "app/start/AppComponent.h"

class ViralComponent : public AppComponent {
 public:
  ViralComponent(std::string_view gameName, std::string_view receiver);

  bool RunInMainThread() const override { return true; }
  void initializeOnMainThread() override;
  void onServerUpdate() override;

 private:
  bool InstalledAppsPluginInitialized = false;
};
