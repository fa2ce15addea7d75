#pragma once
// Where buttons and menus lead, by name. The name of a window's type is a door by itself, which
// just shows that window. A feature that has more to do on the way, or is not always there,
// registers its door from its own folder; until then nothing that leads there shows:
//
//   static const Door gems(kAllGames, "GemStore", [](const Visit& visit) {
//     WGStoreProxy::Open(PurchasePoint::current, {.onClose = visit.back});
//   });
//
// In a template: <ButtonOpenWindow window="GemStore"/>.

#include "app/Plugs.h"
#include "engine/scene/Callback.h"
#include "engine/scene/Type.h"

#include <string_view>

// How a player comes through a door.
struct Visit {
  enum From { Menu, Settings, Button };
  From from = Button;
  bool showNext = false;  // before other windows that wait
  Action back;  // to where the player came from; whoever opens the screen runs it at its end

  // Opens a window that leads back when it closes. None, with an error in the log, without it.
  template <class T>
  T* Show() const {
    return dynamic_cast<T*>(Show(TypeName<T>()));
  }
  Component* Show(std::string_view window) const;
};

class Doors {
 public:
  static bool Offers(std::string_view door, Visit::From from);
  static void Open(std::string_view door, const Visit& visit = {});
  // From a window, which gives way to the screen and comes back after it.
  static void Leave(const Component* popup, std::string_view door, Visit::From from);
};

struct Door {
  using Open = void (*)(const Visit& visit);
  using Shows = bool (*)(const Visit& visit);

  // Without `shows` players may always go there.
  Door(Games games, std::string_view name, Open open, Shows shows = nullptr,
       std::source_location from = std::source_location::current());
};

// For a window that gives way to another one for a while: takes over what was to happen when it
// closes, and gives the action that brings it back and does that afterwards. Open the other window
// with it, then close this one.
Action WayBack(const Component* popup);
