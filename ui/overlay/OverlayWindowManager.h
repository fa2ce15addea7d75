#pragma once
// The window manager of an overlay scene or a mini-game. It takes windows only while the player can
// see it: not once its scene is closing, nor while another overlay hides it.

#include "ui/overlay/OverlayScene.h"
#include "ui/windows/KVQWindowManager.h"

template <class T, class Window>
class OverlayWindowManager : public KVQWindowManager<T, Window> {
 public:
  bool canShowWindows = true;
  bool CanShowWindows() const { return canShowWindows && OverlayScene::IsInSight(this->object()); }

  // For its WindowRoute.
  static WindowHost* Host() {
    T* const manager = T::Instance();
    return manager && manager->CanShowWindows() ? manager : nullptr;
  }
};
