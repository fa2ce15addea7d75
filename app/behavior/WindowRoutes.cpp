#include "app/behavior/WindowRoutes.h"

#include "engine/data/Log.h"

WindowRoutes& WindowRoutes::Windows() {
  static auto& routes = *new WindowRoutes;
  return routes;
}

WindowRoutes& WindowRoutes::Flyouts() {
  static auto& routes = *new WindowRoutes;
  return routes;
}

WindowHost* WindowRoutes::Find(int from) const {
  for (auto route = routes_.lower_bound(from); route != routes_.end(); ++route)
    if (WindowHost* host = route->second()) return host;
  return nullptr;
}

Component* WindowRoutes::Show(std::string_view window, bool showNext, int from) const {
  if (WindowHost* host = Find(from)) return host->ShowWindow(window, showNext);
  Log::Error("MetaGameBehavior.ShowPanelryMonolith", window, " :No Window Manager Available!");
  return nullptr;
}
