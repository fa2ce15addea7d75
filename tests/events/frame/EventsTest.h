#pragma once
// For the tests of every event: a player who has unlocked events, a server, and no event but those
// that the test starts.

#include "app/player/Player.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/WGEventHandler.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventWindow.h"
#include "tests/support/GameTest.h"
#include "ui/windows/WGWindowManager.h"

class EventsTest : public GameTest {
 protected:
  using GameTest::GameTest;

  // Up to the lobby.
  void Begin(int level = 24) {
    StartServer();
    const std::string local = Concat("/games/", NameOf(App::Game()), "/local/");
    server().Ask("POST", local + "calendar", R"({"running": false})");
    server().Ask("POST", local + "knobs", R"({"word_gameplay": {"c_w": {"ul": 9999}}})");
    App::Player()->SetLevel(level);
    App::Player()->SaveState();
    Start();
    VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
    Do("events");  // waits for the feed
    PassOtherWindows();
  }
  // After a kill, with the events that the server lists.
  void ComeBack() {
    Restart();
    Do("events");
    PassOtherWindows();
  }
  void EnterLevel() { GoTo(SceneType::Game); }
  void GoTo(SceneType scene) {
    Enter(scene);
    Wait(0.5);
    PassOtherWindows();
  }
  // Closes offers and tutorials, until there is no window or that of an event.
  static void PassOtherWindows() {
    for (int windows = 0; windows < 20; ++windows) {
      Wait(0.6);
      const SceneObject* const window = WGWindowManager::Instance()->CurrentWindow();
      if (!window || window->Get<EventWindow>()) return;
      WGWindowManager::Instance()->CloseCurrentWindow();
    }
  }
  static void Fetch() {
    bool answered = false;
    feed().RequestAtOnce([&](bool) { answered = true; });
    while (!answered) Frame();
  }

  // When the notification of that type is due; the earliest time for none.
  DateTime Reminder(std::string_view type) {
    DateTime due;
    for (const Json& line : Lines("notifications"))
      if (line["type"].Text() == type) FromText(line["at"].Text(), due);
    return due;
  }

  static GameEventsManager& feed() { return *GameEventsManager::Instance(); }
  static WordGameEventsController& events() { return *WordGameEventsController::Instance(); }
};
