#pragma once
// Where a window opens. Several window managers may live at once (mini-game, clubs, store, lobby);
// each registers itself with its place in the order, and a window goes to the first that takes it.
//
//   static const WindowRoute store(kAllGames, WindowRoutes::Windows(), 30, []() -> WindowHost* {
//     StoreWindowManager* manager = StoreWindowManager::Instance();
//     return manager && manager->canShowWindows ? manager : nullptr;
//   });
//
// Order: mini-games 10, clubs 20, store 30, library 40, category packs 50, pets 60, raids 70, and
// the main manager kMain.

#include "app/Plugs.h"

#include <string_view>

class Component;

// Every window manager is one.
class WindowHost {
 public:
  // `window` names its type and its template. None when it cannot be shown.
  virtual Component* ShowWindow(std::string_view window, bool showNext) = 0;

 protected:
  ~WindowHost() = default;
};

class WindowRoutes {
 public:
  static constexpr int kMain = 100;
  using FindHost = WindowHost* (*)();  // none: it is not there, or takes no windows now

  static inline Lasting<WindowRoutes> Windows;
  static inline Lasting<WindowRoutes> Flyouts;

  // The first that takes windows, at that place in the order or behind it.
  WindowHost* Find(int from = 0) const;
  // None, with an error in the log, when nobody takes it.
  Component* Show(std::string_view window, bool showNext, int from = 0) const;

 private:
  friend struct WindowRoute;
  Plugs<FindHost> routes_;
};

struct WindowRoute {
  WindowRoute(Games games, WindowRoutes& routes, int order, WindowRoutes::FindHost find,
              std::source_location from = std::source_location::current()) {
    routes.routes_.Add({games, order, {}, from}, find);
  }
};
