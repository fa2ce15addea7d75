// The real program from a fresh start, with the shipped knobs and phrases.

#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

namespace {

TEST(PhraseRoadTest, ANewcomerPlaysBothTutorialsAndAKillLosesNothing) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Saywheel --server " + server.Url();
  const auto pickACard = [](PlayedGame& game) {
    ASSERT_TRUE(game.Does("until Chest") && game.Does("wait 1") && game.Does("tap Chest"));
    ASSERT_TRUE(game.Does("until PickOne"));
    ASSERT_TRUE(game.Does("tap Card 2") || game.Does("tap Card 4"));
    ASSERT_TRUE(game.Does("until NextPuzzle") && game.Does("wait 3"));
  };
  {
    PlayedGame game(data.path(), options);
    ASSERT_TRUE(game.Does("until Play") && game.Does("wait 1") && game.Does("tap Play"));
    ASSERT_TRUE(game.Does("until Advice") && game.Does("wait 1"));
    EXPECT_FALSE(game.Does("tap Solve"));
    ASSERT_TRUE(game.Does("solve"));
    pickACard(game);
    EXPECT_EQ(game.Number("CoinBalance"), 3000 - 500 + 175 + 45 * 5);
    ASSERT_TRUE(game.Does("tap NextPuzzle") && game.Does("gone NextPuzzle") && game.Does("wait 1"));
    ASSERT_TRUE(game.Does("solve 2"));
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(game.Does("until \"CONTINUE\"") && game.Does("wait 1"));
  EXPECT_EQ(game.Number("Coins"), 2400);
  ASSERT_TRUE(game.Does("tap Play") && game.Does("until Keyboard") && game.Does("wait 1"));
  EXPECT_EQ(game.Number("Count"), 80);
  ASSERT_TRUE(game.Does("solve"));
  pickACard(game);
  EXPECT_EQ(game.Text("Chapter"), "2/10 Levels");

  // Without tokens for a letter, a single move still leads on.
  ASSERT_TRUE(game.Does(R"(knob word_gameplay.swq_gp {"itb": 1})") && game.Does("idle"));
  ASSERT_TRUE(game.Does("tap NextPuzzle") && game.Does("gone NextPuzzle") && game.Does("wait 1"));
  ASSERT_EQ(game.Number("Count"), 1);
  ASSERT_TRUE(game.Does("solve 1"));
  EXPECT_TRUE(game.Does("until Chest"));
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}

}  // namespace
