#pragma once
// What the menus ask of the device and of features that live elsewhere. Each plugs itself in from
// its own .cpp; what has no answer is not offered to the player:
//
//   static const Answer apple(kAllGames, MenuHooks::Get().apple, &AppleSignIn::Account);

#include "app/Steps.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>
#include <vector>

enum class TrackerPurchasePoints;

// Another game of the same maker, as the server lists it.
struct GameApp {
  std::string uniqueName;  // as players read it
  std::string packageName;
  std::string assetName;  // of its icon
  bool isInstalled = false;
};

struct MenuHooks {
  static MenuHooks& Get();

  // A web page, in the device's browser.
  void (*openPage)(std::string_view address) = nullptr;

  // The list of games comes some time after the start, with the notice "OnInstalledAppsResponded".
  struct NetworkGames {
    bool (*fetched)();
    const std::vector<GameApp>& (*list)();
    void (*updateInstalled)();  // looks again which of them are on the device
    void (*open)(const std::string& package, const std::string& referrer);  // or its store page
  };
  const NetworkGames* networkGames = nullptr;

  struct AppleAccount {
    virtual ~AppleAccount() = default;
    virtual bool loggedIn() const = 0;
    virtual void logIn() const = 0;  // tells the event below when the player is done
    virtual void logOut() const = 0;
  };
  Question<const AppleAccount*> apple{"MenuHooks.apple"};
  Event<bool> appleSignedIn;  // whether it went well

  // Shows the golden ticket in front of other windows that wait. The point is for tracking.
  void (*offerGoldenTicket)(TrackerPurchasePoints from) = nullptr;
};
