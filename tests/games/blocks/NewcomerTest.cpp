// The real program, from a fresh start with the shipped knobs, by taps and drags alone.

#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

namespace {

TEST(PlayedBlocksTest, ANewcomerLearnsTheRulesWinsALevelAndIsKilledInTheNext) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Timberlyn --seed 1 --server " + server.Url();
  std::string goals;
  {
    PlayedGame game(data.path(), options);
    const auto does = [&](const std::string& command) { return game.Does(command); };
    ASSERT_TRUE(game.Does("until \"CHALLENGE\""));
    ASSERT_TRUE(GetPast(does, "tap Play"));
    ASSERT_TRUE(game.Does("until \"NEXT (1/3)\""));
    for (int page = 0; page < 3; ++page) ASSERT_TRUE(GetPast(does, "tap Forward"));
    ASSERT_TRUE(game.Does("until \"Clear 3 horizontal lines\""));
    ASSERT_TRUE(GetPast(does, "solve"));
    ASSERT_TRUE(game.Does("until \"10%\""));
    ASSERT_TRUE(GetPast(does, "tap Start"));
    ASSERT_TRUE(game.Does("until \"Clear 3 vertical lines\""));
    ASSERT_TRUE(GetPast(does, "solve 3"));
    game.Does("wait 2");
    goals = game.Text("Goals");
    EXPECT_EQ(game.Do("errors"), "ok\n");
  }
  PlayedGame game(data.path(), options);
  const auto does = [&](const std::string& command) { return game.Does(command); };
  ASSERT_TRUE(game.Does("until \"Level 2\""));
  ASSERT_TRUE(GetPast(does, "tap Play"));
  ASSERT_TRUE(game.Does("until Start"));
  ASSERT_TRUE(GetPast(does, "tap Start"));
  game.Does("wait 1");
  EXPECT_EQ(game.Text("Goals"), goals);
  EXPECT_TRUE(Contains(game.Do("player"), R"("lives":5)")) << "a kill costs no life";
  ASSERT_TRUE(game.Does("solve"));
  EXPECT_TRUE(game.Does("until \"20%\""));
}

}  // namespace

TEST(TimberlynPlayedTest, TheBackKeyDoesNotEndTheGameUnderALevelThatIsComing) {
  const TestFolder data;
  PlayedGame game(data.path(), "--game Timberlyn");
  ASSERT_TRUE(game.Does("until Play") && game.Does("wait 2") && game.Does("tap Play"));
  EXPECT_TRUE(game.Does("key Back") && game.Does("wait 2"));
}
