// The real program, by taps: from the first ad to a ticket, with a kill while it is paid for.

#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

static int Coins(PlayedGame& game) {
  const std::string answer = game.Do("player");
  return Json::Parse(answer.substr(0, answer.find('\n'))).value_or(Json())["credits"].Int(-1);
}

TEST(PlayedEconomyTest, APlayerWhoIsTiredOfAdsGetsATicket) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--server " + server.Url();
  const auto play = [](PlayedGame& game, std::initializer_list<const char*> commands) {
    for (const char* const command : commands) ASSERT_TRUE(game.Does(command)) << command;
  };
  {
    PlayedGame game(data.path(), options);
    play(game, {"until Play", R"(player {"level": 30, "credits": 100})", "until WGAdsControlPopup",
                "wait 3", "tap Watch", "until AdCard", "gone AdCard", "wait 1"});
    EXPECT_EQ(game.Text("Count"), "1/5");
    play(game, {"tap More/Ticket", "until Subscribe", "wait 0.5", "pay hold", "tap Subscribe",
                "until TicketMessage"});
  }
  PlayedGame game(data.path(), options);
  play(game, {"until TicketEntry/Badge", "idle"});
  game.Does("tap TicketEntry");  // unless the window has come by itself
  play(game,
       {"until Reward/Collect", "wait 0.5", "tap Reward/Collect", "gone WGSubscriptionPopup"});
  EXPECT_EQ(Coins(game), 1100);
}
