#pragma once
// The scene of the library, laid over lobby or level, with its screens and windows of its own. The
// lobby's dock, both menus and the end of a level lead here.

#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/KVQWindow.h"

class LibraryWindow : public KVQWindow {};
class LibraryWindowManager : public OverlayWindowManager<LibraryWindowManager, LibraryWindow> {
 public:
  // None once the library is closing: its popups must not turn up in the scene below.
  template <class W>
  static W* Show() {
    return Host() ? Instance()->ShowPanelryMonolith<W>() : nullptr;
  }
  template <class W>
  static W* ShowNext() {
    return Host() ? Instance()->ShowPanelryMonolith<W>(true) : nullptr;
  }
};

class TheLibraryUI : public KestrelSingleton<TheLibraryUI> {
 public:
  Ref<Canvas> mainUICanvas;

  static bool IsUnlocked();                               // with the first finished book
  static void ShowTheLibrary(Action onCloseAction = {});  // nothing until then
  static void ShowTheLibraryCollection(const std::string& collectionName,
                                       bool trackLibraryAccessed);
  void BackButtonPressed();
  static void HandleTheLibraryClose();
  static void ForceTheLibraryClose();  // without the close action

  static void HideMainUICanvas();
  static void ShowMainUICanvas();
};
