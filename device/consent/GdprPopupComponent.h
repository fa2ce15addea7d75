#pragma once
// Asks for consent in the middle of play, should the server's record of the player lack it. The
// word games do that among their start popups; an app that wants it after every answer of the
// server registers this component.

#include "app/start/AppComponent.h"

class GdprPopupComponent : public AppComponent {
 public:
  using AppComponent::AppComponent;

  static void ShowGdprPopup();

  bool RunInMainThread() const override { return true; }
  void onInitialServerUpdate() override { ShowGdprPopup(); }
  void onServerUpdate() override { ShowGdprPopup(); }
};

// The place of consent among the app's components. The asking is done by UserConsentManager.
class UserConsentComponent : public AppComponent {
 public:
  UserConsentComponent(std::string_view gameName, std::string_view receiver);
};
