#pragma once
// For tests of the menus: the real game scene and its real windows.

#include "app/behavior/MetaGameBehavior.h"
#include "tests/words/Kept.h"
#include "tests/words/completion/CompletionTest.h"
#include "ui/themes/ThemesHandler.h"
#include "ui/windows/KVQWindow.h"

class MenusTest : public CompletionTest {
 protected:
  static MetaGameBehavior& Game() { return MetaGame(); }
  // What the player sees; empty without a window.
  static std::string Seen() { return Window() && Window()->activeInTree() ? Window()->name() : ""; }
  // Until one window is gone and the next has come.
  static void Settle() { Wait(0.8); }
  static void Open(std::string_view window) {
    Game().ShowWindow(window);
    Settle();
  }
  // Touches it, and says which window is there then.
  std::string After(std::string_view name) {
    TapOn(name);
    Settle();
    return Seen();
  }
};
