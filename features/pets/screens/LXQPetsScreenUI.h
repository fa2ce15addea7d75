#pragma once
// The way into and out of the pets' scene, which lies over the lobby or a level.

#include "features/pets/LXQPet.h"
#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/KVQWindow.h"

struct LXQPetsScreenUI {
  static void ShowMainScreen(LXQPet* highlightPet = nullptr);  // none: the first
  static void BackButtonPressed();
  static void Exit();
};

class LXQPetsWindow : public KVQWindow {};
class LXQPetsWindowManager : public OverlayWindowManager<LXQPetsWindowManager, LXQPetsWindow> {};

// Nothing opens this window yet. A window with the way there, for a game whose menu has no entry
// for the pets.
class WGPetsScreenProxy : public Component {
 public:
  void ShowPetsMainScreen() { LXQPetsScreenUI::ShowMainScreen(); }
  void Close() { KVQWindow::CloseWindow(object()); }
};
