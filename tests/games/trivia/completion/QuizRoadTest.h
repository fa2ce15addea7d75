#pragma once
// For tests of what lies around a quiz: a player of some level in the lobby, with a server, but
// without events and daily windows.

#include "app/player/Player.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "ui/windows/WGWindowManager.h"

class QuizRoadTest : public GameTest {
 protected:
  QuizRoadTest() : GameTest(GameId::Quizline) {}

  void Begin(int level, int coins = 1000) {
    StartServer();
    server().Ask("POST", "/games/Quizline/local/calendar", R"({"running": false})");
    server().Ask("POST", "/games/Quizline/local/knobs",
                 R"({"word_gameplay": {"db_ftux": {"lvl": 1000000}}})");
    App::Player()->SetLevel(level);
    App::Player()->SaveState();
    Start();
    Do(Concat("player {\"credits\": ", coins, "}"));
    Wait(1);
    for (int i = 0; i < 20 && WGWindowManager::Instance()->HasQueuedWindows(); ++i) PassOn();
  }
  void ReachOffer() {
    Enter(SceneType::Game);
    for (int i = 0; i < 30 && !Sees("Category1"); ++i) PassOn();
  }
  // Up to the closed chest, which is a silver one: 2, 2, 3, 3, 4, 5.
  void Win() {
    for (int i = 0; i < 60 && !Sees("QZRLevelComplete"); ++i) {
      QZREcon::Get().chestWeights = {{ChestType::Silver, 1}};
      if (!Does("solve")) PassOn();
    }
    ASSERT_TRUE(Until([] { return Sees("Chest"); }));
    Wait(0.3);
  }
  void Pick(int card) {
    if (Sees("TapToOpen")) Tap("Chest");
    Wait(2);
    Tap(Concat("Card ", card));
    Wait(1.5);
  }
  void SeeRewards() {
    ASSERT_TRUE(Until([] { return Sees("NextQuiz"); }));
    Wait(2.5);
  }
  // Who buys nothing is offered coins for a video.
  void LeaveStore() {
    Do("key Back");
    Tap("WGFreeHintPopup/Close");
  }
  void PassOn() {
    Does("on");
    Wait(0.6);
  }
  static QZRQuizProgress& Quiz() { return *QZRMainController::getCurrentGame(); }
};
