// The real program, by taps: from the first ad to a ticket, with a kill while it is paid for.

#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <gtest/gtest.h>

static int Coins(PlayedGame& game) {
  const std::string answer = game.Do("player");
  return Json::Parse(answer.substr(0, answer.find('\n'))).value_or(Json())["credits"].Int(-1);
}

// Those of other features may stand before it in the queue.
static bool PassOtherWindows(PlayedGame& game, std::string_view wanted) {
  for (int step = 0; step < 20; ++step) {
    game.Do("wait 1");
    if (!game.Text(wanted).empty()) return game.Does("wait 0.5");
    if (!game.Text("Windows").empty()) game.Do("key Back");
  }
  return false;
}

TEST(PlayedEconomyTest, APlayerWhoIsTiredOfAdsGetsATicket) {
  const TestFolder data;
  const LocalServer server;
  WithoutDailyWindows(server);
  const std::string options = "--server " + server.Url();
  const auto play = [](PlayedGame& game, std::initializer_list<const char*> commands) {
    for (const char* const command : commands) ASSERT_TRUE(game.Does(command)) << command;
  };
  {
    PlayedGame game(data.path(), options);
    play(game, {"until Play", R"(player {"level": 30})", "leave"});
    ASSERT_TRUE(PassOtherWindows(game, "WGAdsControlPopup"));
    play(game, {"wait 3", "tap Watch", "idle", "wait 6", "gone AdCard", "wait 1"});
    EXPECT_EQ(game.Text("Count"), "1/5");
    play(game, {"tap More/Ticket", "until Subscribe", "wait 0.5", "pay hold", "tap Subscribe",
                "until TicketMessage"});
  }
  PlayedGame game(data.path(), options);
  play(game, {"until TicketEntry/Badge", "leave"});
  ASSERT_TRUE(PassOtherWindows(game, "WGSubscriptionPopup"));
  const int before = Coins(game);
  play(game, {"tap Reward/Collect", "gone WGSubscriptionPopup"});
  EXPECT_EQ(Coins(game), before + 1000);
}
