#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

static void PassWindows(PlayedGame& game) {
  while (GetOn([&](const std::string& tap) { return game.Does(tap); })) game.Do("wait 1");
}

static bool OpenCalendar(PlayedGame& game) {
  for (int tries = 0; tries < 10; ++tries) {
    game.Do("wait 2");
    game.Do("idle");
    PassWindows(game);
    if (game.Does("tap DailyChallenge") && game.Does("idle") && game.Does("until Days"))
      return game.Does("wait 0.5");
  }
  return false;
}

static bool BeginLevel(PlayedGame& game) {
  return OpenCalendar(game) && game.Does("tap Start") && game.Does("idle") &&
         game.Does("until StarBar");
}

static bool FindMarked(PlayedGame& game) {
  game.Do("wait 1");
  const std::string marked = game.Do("marked");
  if (!marked.starts_with("ok ")) return false;
  PassWindows(game);
  return game.Does("swipe " + Trim(marked.substr(3)));
}

TEST(DailyPlayedTest, AChallengeIsPlayedAcrossAKillAndPaidOnce) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--server " + server.Url();
  {
    PlayedGame game(data.path(), options + " --clock 2027-03-10T09:00:00Z");
    ASSERT_TRUE(game.Does("until DailyChallenge"));
    ASSERT_TRUE(game.Does("tap DailyChallenge/Lock") && game.Does("until \"Unlocks at level 6\""));
    ASSERT_TRUE(game.Does(R"(player {"level": 7})"));
    ASSERT_TRUE(BeginLevel(game));
    ASSERT_TRUE(FindMarked(game) && FindMarked(game));
    game.DoAndKill("wait 5", 5);
  }
  int coins = 0;
  {
    PlayedGame game(data.path(), options);
    ASSERT_TRUE(BeginLevel(game));
    for (int word = 0; word < 20 && FindMarked(game);) ++word;
    ASSERT_TRUE(game.Does("until Reward") && game.Does("wait 1.5") && game.Does("idle"));
    coins = game.Number("TopBar/Coins");
    game.DoAndKill("tap Continue", 2);
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(OpenCalendar(game) && game.Does("until Perfect"));
  EXPECT_EQ(game.Number("Coins"), coins + 40);
  EXPECT_EQ(game.Number("OfMonth/Count/Have"), 3);
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}
