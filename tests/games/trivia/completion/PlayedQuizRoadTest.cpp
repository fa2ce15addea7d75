// The real program, with all that is shipped, from a new player's first tap.

#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

static Json PlayerOf(PlayedGame& game) {
  const std::string answer = game.Do("player");
  return JsonOf(answer.substr(0, answer.find('\n')));
}

// One tap of a newcomer who knows every answer. False when there is none to make.
static bool PlayOn(PlayedGame& game) {
  for (const char* way :
       {"tap Play", "tap Won/Table/ChestGroup/Chest", "tap Card 2", "tap NextQuiz"})
    if (game.Does(way)) game.Do("wait 0.5");
  if (!game.Does("tap Won/NoThanks") && !game.Does("answer right"))
    GetOn([&](const std::string& tap) { return game.Does(tap); });
  return game.Does("wait 1");
}

TEST(PlayedQuizRoadTest, ANewcomerWinsTenQuizzesAndAKillCostsNoChest) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Quizline --server " + server.Url();
  {
    PlayedGame game(data.path(), options);
    ASSERT_TRUE(game.Does("until Play"));
    ASSERT_TRUE(game.Does("tap Play"));
    ASSERT_TRUE(game.Does("until Category1"));
    ASSERT_TRUE(game.Does("solve"));
    ASSERT_TRUE(game.Does("until TapToOpen"));
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(game.Does("until \"YOUR CHEST\""));
  EXPECT_EQ(PlayerOf(game)["credits"].Int(), 2620);
  for (int step = 0; step < 400 && PlayerOf(game)["level"].Int() < 11; ++step)
    ASSERT_TRUE(PlayOn(game));
  EXPECT_EQ(PlayerOf(game)["level"].Int(), 11) << game.Do("tree");
  EXPECT_GT(PlayerOf(game)["stars"].Int(), 1000);
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}
