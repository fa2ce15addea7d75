#pragma once
// What the menus ask of features that live elsewhere. Each plugs itself in from
// its own .cpp; what has no answer is not offered to the player:
//
//   static const Answer apple(kAllGames, MenuHooks::Get().apple, &AccountIfOffered);

#include "app/Steps.h"
#include "engine/scene/Callback.h"

struct MenuHooks {
  static MenuHooks& Get();

  struct AppleAccount {
    virtual ~AppleAccount() = default;
    virtual bool loggedIn() const = 0;
    virtual void logIn() const = 0;  // tells the event below when the player is done
    virtual void logOut() const = 0;
  };
  Question<const AppleAccount*> apple{"MenuHooks.apple"};
  Event<bool> appleSignedIn;  // whether it went well
};
