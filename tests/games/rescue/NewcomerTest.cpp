// The real program, from a fresh start with the shipped knobs, by taps alone.

#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

namespace {

TEST(PlayedRescueTest, ANewcomerRescuesAPetGivesALevelUpAndIsKilled) {
  const TestFolder data;
  const LocalServer server;
  WithoutDailyWindows(server);
  const std::string options = "--game Pawlexa --server " + server.Url();
  {
    PlayedGame game(data.path(), options);
    for (const char* command :
         {"until Play", "tap Play", "until Hand", "solve", "until \"LEVEL COMPLETE!\"", "wait 2",
          "tap Continue", "until Start", "wait 0.5", "tap Start", "wait 0.5", "tap PowerUps/Retry",
          "until \"RETRY?\"", "wait 0.5", "tap Foot/Retry", "until Start"})
      ASSERT_TRUE(game.Does(command)) << command;
    EXPECT_EQ(game.Do("errors"), "ok\n");
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(game.Does("until \"Level 2\""));
  EXPECT_EQ(game.Number("Lives/Heart"), 4);
  ASSERT_TRUE(GetPast([&](const std::string& tap) { return game.Does(tap); }, "tap Shelter"));
  EXPECT_TRUE(game.Does("until \"PET SHELTER 1/5000\""));
}

}  // namespace
