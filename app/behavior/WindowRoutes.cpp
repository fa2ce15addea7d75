/*
 * Picks the host that shows a window by walking the registered routes and asking each whether it
 * can take one now.
 */
#include "app/behavior/WindowRoutes.h"

#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"

WindowHost* WindowRoutes::Find(int from) const {
  WindowHost* host = nullptr;
  routes_.ForEach([&](FindHost find, const Plug& route) {
    // With `from` 30 a host at 20 is passed over; after a hit no other is asked.
    if (!host && route.order >= from) host = find();
  });
  return host;
}

Component* WindowRoutes::Show(std::string_view window, bool showNext, int from) const {
  if (WindowHost* host = Find(from)) return host->ShowWindow(window, showNext);
  if (Scenes::leaving()) return nullptr;  // it was to follow one that goes with its scene
  Log::Error("MetaGameBehavior.ShowPanelryMonolith", window, " :No Window Manager Available!");
  return nullptr;
}
