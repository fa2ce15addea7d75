#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(PlayedTilesTest, AKillKeepsTheLevelAndItsAnswers) {
  const TestFolder data;
  const LocalServer server;
  WithoutDailyWindows(server);
  const std::string options = "--game Tilewhirl --server " + server.Url();
  const auto does = [](PlayedGame& game, std::initializer_list<std::string> commands) {
    for (const std::string& command : commands) ASSERT_TRUE(game.Does(command)) << command;
  };
  std::string answers;
  {
    PlayedGame game(data.path(), options);
    does(game, {"until Play", "idle", "wait 1", "tap Play", "until Hand", "wait 1", "solve",
                "until Continue", "wait 1", "tap Continue", "until Message", "wait 1",
                "trace word taps", "wait 2"});
    answers = game.Text("Answers");
    EXPECT_NE(answers.find('W'), answers.npos);
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  does(game, {"until Play", "idle", "wait 1", "tap Play", "until Message", "wait 1"});
  EXPECT_EQ(game.Text("TopBar/Level"), "LEVEL 2");
  EXPECT_EQ(game.Text("Answers"), answers);
  does(game, {"solve", "until ZVTLevelClearPopup"});
  EXPECT_EQ(game.Do("errors").find("error"), std::string::npos);
}
