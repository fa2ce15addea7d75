// The real program, by taps: from the first ad to a ticket, with a kill while it is paid for.

#include "tests/support/PlayedTest.h"

class PlayedEconomyTest : public PlayedTest {
 protected:
  // Those of other features may stand before it in the queue.
  void PassWindowsBefore(std::string_view wanted) {
    for (int step = 0; step < 20 && game->Text(wanted).empty(); ++step) {
      if (!game->Text("Windows").empty()) Do({"key Back"});
      Do({"wait 1"});
    }
    ASSERT_NE(game->Text(wanted), "");
  }
};

TEST_F(PlayedEconomyTest, APlayerWhoIsTiredOfAdsGetsATicket) {
  WithoutDailyWindows(server());
  Start();
  Do({"until Play", R"(player {"level": 30})", "leave +3d"});
  PassWindowsBefore("WGAdsControlPopup");
  Do({"wait 3", "tap Watch", "idle", "wait 6", "gone AdCard", "wait 1"});
  EXPECT_EQ(game->Text("Count"), "1/5");
  Do({"tap More/Ticket", "until Subscribe", "wait 0.5", "pay hold", "tap Subscribe",
      "until TicketMessage", "errors"});

  Start();
  Do({"until TicketEntry/Badge", "leave"});
  PassWindowsBefore("WGSubscriptionPopup");
  const int before = Coins();
  Do({"wait 0.5", "tap Reward/Collect", "gone WGSubscriptionPopup"});
  EXPECT_EQ(Coins(), before + 1000);
}
