/*
 * Plays the first chests and the first raid by text commands, and compares what the screen shows,
 * what the game reports of its forest and what the server has stored. Calling Start a second time
 * serves as the kill.
 */
#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

class PlayedChestsTest : public PlayedTest {
 protected:
  void Start() { PlayedTest::Start("--game Groveline"); }
  Json Own(const char* what) { return Lines("forest").at(0)[what]; }
  // A plain 0 could also be taken for a null text key, so the index is given its type.
  Json OnTheServer() { return Lines("server GET /local/forests").at(0)["forests"][size_t{0}]; }
};

TEST_F(PlayedChestsTest, TheFirstChestIsExplainedWonAndAfterAKillOpened) {
  Start();
  Run({R"(player {"level": 6})", "until Play", R"(forest {"forest": 4})", "idle", "tap Play",
       "tap LetsGo", "tap Tip/GotIt", "wait 1"});
  Run({"swipe " + Lines("chests").at(0)["word"].Text(), "wait 0.2"});

  Start();
  Run({"until Play", "idle", "tap Play", "wait 3", "solve", "until TapToOpen", "wait 1"});
  EXPECT_EQ(game->Text("TapToOpen"), "Tap to Open (3)");
  for (int chest = 0; chest < 3; ++chest) Run({"tap Place/Chest", "wait 2"});
  EXPECT_THAT(game->Text("Bubble"), testing::HasSubstr("You found an Axe!"));

  // The axe leads to a rival, and what it wins is paid with the level.
  Run({"tap \"LET'S GO\"", "until Lesson/Target", "wait 2", "tap Lesson/Target", "until Leave",
       "wait 1", "tap Leave", "until Place/Continue", "wait 1.5"});
  EXPECT_EQ(game->Number("ChestAcorns"), Own("level_acorns").Int());
  for (int taps = 0; taps < 30 && !Sees("GVQLevelCompletePopup"); ++taps) {
    // The chest is tapped just when Continue can't be. The loop's limit of thirty rounds keeps a
    // stuck opening from running forever.
    Does("tap Continue") || Does("tap Place/Chest");
    Do({"wait 2"});
  }
  Do({"idle"});
  const Json mine = OnTheServer();
  EXPECT_EQ(mine["attacks_sent_count"].Int(), 1);
  EXPECT_GT(mine["acorns"].Int(), 70);
  EXPECT_EQ(mine["acorns"], Own("acorns"));
}

TEST_F(PlayedChestsTest, ANewcomerIsLedFromTheLastTreeOfTheThirdForestToHisFirstRaid) {
  bool dug = false;
  Start();
  Do({R"(player {"level": 6})", "until Play",
      R"(forest {"forest": 3, "trees": 19, "acorns": 2500})"});
  Run({"idle", "tap Dock/Forest", "tap Grow", "tap NextForest", "wait 8", "tap Chest", "tap Grow",
       "wait 3", "tap Safe/Play", "tap LetsGo", "tap Tip/GotIt"});
  const auto step = [&] {
    // The outcome may be gone by the next step, so dug stays true once it has been seen.
    dug |= Contains(game->Text("Outcome"), "You stole");
    if (Does("on")) return;
    const std::vector<Json> chests = Lines("chests");
    // Words with chests go before solving the level, as the raid has to come out of a chest.
    Does(chests.empty() ? "solve" : "swipe " + chests[0]["word"].Text());
  };
  for (int steps = 0; steps < 400 && !(dug && Sees("GVQLevelCompletePopup")); ++steps) {
    step();
    Do({"wait 1.5"});
  }
  ASSERT_TRUE(dug);
  // The server's acorns are compared next, so the game has to come to rest first.
  Do({"idle"});
  EXPECT_EQ(Own("forest").Int(), 4);
  EXPECT_GE(Own("shields").Int(), 1);
  EXPECT_EQ(OnTheServer()["acorns"], Own("acorns"));
}
