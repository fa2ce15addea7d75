#pragma once
// How the forest's events open their windows.

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Scenes.h"
#include "events/frame/kit/EventWindow.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/WGWindowManager.h"

namespace Groveline {

// Above the window that is showing; without one, or while that leaves, it takes its turn among
// them. So does an `introduction` while another event's window is on its way: two may come in one
// frame.
template <class Popup>
Popup* ShowOnTop(bool introduction) {
  const WGWindowManager* const windows = WGWindowManager::Instance();
  const SceneObject* const shown = windows ? windows->CurrentWindow() : nullptr;
  const auto* const window = shown ? shown->Get<KVQWindow>() : nullptr;
  const bool waits =
      !window || window->leaving() || (introduction && Scenes::FindFirst<EventWindow>(true));
  return waits ? MetaGame().ShowPanelryMonolith<Popup>() : MetaGame().ShowPanelryFlyOut<Popup>();
}

}  // namespace Groveline
