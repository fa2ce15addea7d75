#pragma once
// Starts the local notifications with the app, and joins their master switch to those who show or
// report it: the settings, tracking and the server.

#include "app/start/AppComponent.h"

class LocalNotificationsComponent : public AppComponent {
 public:
  LocalNotificationsComponent(std::string_view gameName, std::string_view receiver);

  bool RunInMainThread() const override { return true; }
  void initializeOnMainThread() override;
};
