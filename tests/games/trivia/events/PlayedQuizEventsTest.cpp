// The real program with the shipped calendar and data.

#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <set>

static std::set<std::string> Running(PlayedGame& game) {
  std::set<std::string> types;
  for (const std::string& line : Split(game.Do("events"), "\n"))
    if (const Json event = Json::Parse(line).value_or(Json()); event["running"].Bool())
      types.insert(event["type"].Text());
  return types;
}

static int Gems(PlayedGame& game) {
  const std::string answer = game.Do("player");
  return JsonOf(answer.substr(0, answer.find('\n')))["gems"].Int();
}

TEST(PlayedQuizEventsTest, TheCalendarBringsEachAndASpecialTierIsPaidOnceAcrossAKill) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Quizline --server " + server.Url();
  int gems = 0;
  {
    PlayedGame game(data.path(), options);
    ASSERT_TRUE(game.Does("until Play"));
    std::set<std::string> seen, today;
    for (int day = 0; day < 40 && (day < 14 || !today.contains("SpecialCategories")); ++day) {
      game.Do("clock +1d");
      game.Do("wait 25");  // the feed asks no more often
      today = Running(game);
      EXPECT_THAT(today.size(), testing::AllOf(testing::Ge(3), testing::Le(5))) << day;
      seen.insert(today.begin(), today.end());
    }
    EXPECT_THAT(seen, testing::IsSupersetOf({"BigQuiz", "CrazyCategories", "ProgressiveIapSale",
                                             "SpecialCategories", "StarChampionship",
                                             "TriviaMasters", "TriviaPursuit", "YouBetcha"}));
    ASSERT_TRUE(game.Does("player {\"level\": 15}"));
  }
  {
    PlayedGame game(data.path(), options);
    const auto does = [&](const std::string& command) { return game.Does(command); };
    ASSERT_TRUE(game.Does("until Play"));
    // Alone, so that the lobby's card leads to it.
    ASSERT_TRUE(game.Does("event none") && game.Does("event SpecialCategories"));
    for (int i = 0; i < 40 && !game.Does("tap Enter"); ++i) {
      if (!game.Does("tap Events/Event")) GetOn(does);
      game.Do("wait 1");
    }
    ASSERT_TRUE(game.Does("gone Play"));
    gems = Gems(game);
    for (int step = 0; step < 200 && Gems(game) == gems; ++step) {
      if (game.Does("answer right")) continue;
      if (!game.Does("tap Won/NoThanks") && !game.Does("tap Card 2") &&
          !game.Does("tap ChestGroup/Chest") && !game.Does("tap NextQuiz"))
        GetOn(does);
      game.Do("wait 1");
    }
    EXPECT_EQ(Gems(game), gems + 10);
    game.Do("wait 0.1");
    EXPECT_EQ(game.Do("errors").substr(0, 2), "ok");
  }
  PlayedGame game(data.path(), options);
  ASSERT_TRUE(game.Does("until Play"));
  game.Do("events");
  EXPECT_EQ(Gems(game), gems + 10);
}
