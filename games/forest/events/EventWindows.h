#pragma once
// How the forest's events open their windows.

#include "app/behavior/MetaGameBehavior.h"
#include "ui/windows/WGWindowManager.h"

namespace Groveline {

// Above the window that is showing; without one it takes its turn among them.
template <class Popup>
Popup* ShowOnTop() {
  const WGWindowManager* const windows = WGWindowManager::Instance();
  return windows && windows->CurrentWindow() ? MetaGame().ShowPanelryFlyOut<Popup>()
                                             : MetaGame().ShowPanelryMonolith<Popup>(false);
}

}  // namespace Groveline
