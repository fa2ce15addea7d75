#pragma once
// What the settings ask of services that live elsewhere, and tell them. Each plugs itself in from
// its own .cpp, as with PlayerHooks; what has no answer is not offered to the player.

#include "app/Steps.h"
#include "engine/scene/Callback.h"

#include <string_view>

struct SettingsHooks {
  static inline Lasting<SettingsHooks> Get;

  // The social network posts "OnFacebookPluginUpdate" when a player has logged in or out.
  Question<bool> canLogIn{"SettingsHooks.canLogIn"};
  Question<bool> loggedIn{"SettingsHooks.loggedIn"};
  Steps<> logIn;

  // A purchase is done, with everything it brings; told with the id of the product.
  Event<std::string_view> purchaseCompleted;
};
