#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

// Each day's bonus holds a card; of five pets one has two within six days.
static bool CollectUntilAPetComes(PlayedGame& game) {
  const auto does = [&](const std::string& tap) {
    return !game.Text("LXQPetUnlockedPopup").empty() ? tap == "tap Meet" && game.Does(tap)
                                                     : game.Does(tap);
  };
  for (int day = 0; day < 7; ++day) {
    game.Do("leave +25h");
    for (int seconds = 0; seconds < 25; ++seconds) {
      game.Do("wait 1");
      if (does("tap Meet")) return true;
      GetOn(does);
    }
  }
  return false;
}

TEST(PetsPlayedTest, APetIsFoundInGiftsUnlockedAndFedAcrossAKill) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--server " + server.Url();
  std::string name;
  int food = 0;
  {
    PlayedGame game(data.path(), options + " --seed 1");
    ASSERT_TRUE(game.Does("until Pets/Lock") && game.Does(R"(player {"level": 7})"));
    ASSERT_TRUE(CollectUntilAPetComes(game));
    ASSERT_TRUE(game.Does("until \"UNLOCK NOW\"") && game.Does("tap Upgrade"));
    name = game.Text("Sheet/Name");
    food = game.Number("Safe/Food");
    ASSERT_TRUE(game.Does("wait 1") && game.Does("tap Feed") && game.Does("leave"));
    game.DoAndKill("wait 2", 2);
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(GetPast([&](const std::string& tap) { return game.Does(tap); }, "tap Pets"));
  ASSERT_TRUE(game.Does("until Fed"));
  EXPECT_EQ(game.Number("Safe/Food"), food - 1);
  const std::string word = Trim(Replace(name, "•", ""));
  EXPECT_EQ(game.Number("Cards/" + word.substr(0, 1) + ToLower(word.substr(1)) + "/Level"), 1);
  EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
}
