#pragma once
// For tests of what is sold: a player who is online with the shipped knobs, on a Thursday at noon.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreController.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"

class ShopperTest : public GameTest {
 protected:
  using GameTest::GameTest;

  // In the lobby, without live events; the popups about ads have been seen.
  void Begin(int level = 30) {
    StartServer();
    Do(R"(server POST /local/calendar {"running": false})");
    Do(R"(server POST /local/knobs {"word_gameplay": {"c_w": {"ul": 9999}}})");
    Do("clock 2027-03-04T12:00:00Z");
    player().SetLevel(level);
    player().SaveState();
    for (const char* const seen : {"seen_adscontrol", "seen_freehint"}) Prefs::SetInt(seen, 1);
    Start();
    Settle();
    PassWindows();
  }
  void StartAgain() {
    Restart();
    Settle(2);
    PassWindows();
  }
  // Closes what other features bring, until there is no window or the wanted one.
  static void PassWindows(std::string_view wanted = {}) {
    for (int windows = 0; windows < 20; ++windows) {
      Wait(0.6);
      const SceneObject* const window = WGWindowManager::Instance()->CurrentWindow();
      if (!window || window->name() == wanted) return;
      WGWindowManager::Instance()->CloseCurrentWindow();
    }
  }
  void Settle(double seconds = 0.6) {
    Do("idle");
    Wait(seconds);
    Do("idle");
  }
  void OpenStore() {
    WGStoreController::OpenStore(false);
    ASSERT_TRUE(Until([] { return GameStoreUI::Instance() != nullptr; }));
    Wait(0.5);
  }
  // Until the store has answered; what follows on the screen has only begun.
  void Buy(std::string_view button, std::string_view outcome = "buy") {
    Do(Concat("pay ", outcome));
    Tap(button);
    for (int round = 0; round < 4; ++round) Settle(0.05);
    if (outcome != "buy") Logged("Failed purchase");
  }
};
