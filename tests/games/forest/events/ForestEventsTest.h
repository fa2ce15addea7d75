#pragma once
// A player of the forest game who has unlocked events, and no event but those that the test starts.

#include "app/behavior/MetaGameBehavior.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "tests/games/forest/ForestTest.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

class ForestEventsTest : public ForestTest {
 protected:
  static Groveline::GVQMysteryChestManager& Chests() {
    return *Groveline::GVQMysteryChestManager::Instance();
  }
  static WordRegion& Board() { return *WordRegion::instance(); }

  void Begin(std::string_view forest = R"({"forest": 6})") {
    StartServer();
    server().Ask("POST", "/games/Groveline/local/calendar", R"({"running": false})");
    Arrive(SceneType::Lobby, 9, forest);
    VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
  }
  void ComeBack() {
    Frame();
    Restart();
    Do("events");
  }
  // Past the window by which the event introduces itself. The level has no chests.
  void EnterLevel(std::string_view introduction = {}) {
    Econ().mysteryChestUnlockLevel = 99;
    Enter(SceneType::Game);
    if (!introduction.empty()) Tap(Concat(introduction, "/Card/Close"));
    Wait(1);
  }
  static void Solve() {
    for (size_t line = 0; line < Board().lines.size(); ++line)
      Board().CheckAnswer(Board().lines[line]->answer);
  }
  bool Comes(const std::string& name, int seconds = 20) {
    for (int tenths = 0; tenths < seconds * 10 && !Sees(name); ++tenths) Wait(0.1);
    return Sees(name);
  }
};
