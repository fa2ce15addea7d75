// Coins for the maker's other games.

#include "app/support/DateTimeCheat.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "features/moregames/WGMoreGamesManager.h"
#include "features/moregames/WGMoreGamesPopup.h"
#include "tests/words/menus/MenusTest.h"

using Manager = WGMoreGamesManager;

class MoreGamesTest : public MenusTest {
 protected:
  // The folder must exist before the game is entered, since the apps are looked up then. Waiting
  // for the list keeps the tests from opening the popup too early.
  MoreGamesTest() {
    StartServer();
    Files::MakeFolder(folder_ / "data/Pocketril");  // one of the others has been played here
    Enter(45);
    EXPECT_TRUE(Until(InstalledAppsPlugin::Fetched));
  }
};

TEST_F(MoreGamesTest, PaysOnceADay) {
  const Decimal before = CurrencyController::GetBalance();
  Open("WGMoreGamesPopup");
  EXPECT_EQ(TextOf("Bonus"), "20");
  EXPECT_FALSE(Shows("Close")) << "collect first";
  After("Collect");
  EXPECT_EQ(CurrencyController::GetBalance(), before + 20);
  EXPECT_TRUE(Shows("Close"));
  EXPECT_EQ(Window()->FindBelow("Countdown")->GetBelow<Label>()->text().substr(0, 5), "23:59");
  // A second tap on the same day must leave the balance alone.
  After("Collect");
  EXPECT_EQ(CurrencyController::GetBalance(), before + 20);

  Clock::Advance(TimeSpan::FromHours(24.1));
  EXPECT_TRUE(Manager::CanCollect());
  // Hours run on past a day: 93909 seconds are 26 hours (93600), 5 minutes and 9 seconds.
  EXPECT_EQ(WGMoreGamesPopup::FormatTimeRemaining(TimeSpan::FromSeconds(93909)), "26:05:09");
}

TEST_F(MoreGamesTest, LeavesThoseAloneWhoHaveNone) {
  std::filesystem::remove(folder_ / "data/Pocketril");
  // Both the list of apps and the manager's view of it have to be renewed, or the removed game
  // would still count.
  InstalledAppsPlugin::UpdateInstalledApps();
  Manager::Refresh();
  // Seven showings without a game to collect for, then a pause of 14 days. The loop adds no days
  // to the clock, so the showings themselves are counted.
  Manager::DigestMoreGamesKnobs(Json().Set("c_days", 7).Set("np_del", 14));
  for (int day = 1; day <= 7; ++day) {
    ASSERT_TRUE(Manager::ReadyToShowInBonusFlow()) << day;
    Manager::ShowPopupDuringBonusCollectFlow();
    Settle();
    EXPECT_FALSE(Shows("Collect"));
    ASSERT_EQ(After("Close"), "");
  }
  EXPECT_FALSE(Manager::ReadyToShowInBonusFlow());
  // 13.9 days are still within the pause; 0.2 more make 14.1 and end it.
  Clock::Advance(TimeSpan::FromDays(13.9));
  EXPECT_FALSE(Manager::ReadyToShowInBonusFlow());
  Clock::Advance(TimeSpan::FromDays(0.2));
  EXPECT_TRUE(Manager::ReadyToShowInBonusFlow());
}

TEST_F(MoreGamesTest, FollowsTheServer) {
  // A number written as text is read, so the amount is 8, and a level of -1 switches the whole
  // thing off.
  Manager::DigestMoreGamesKnobs(Json::Parse(R"({"lvl": -1, "rew": "8", "np_del": "x"})").value());
  EXPECT_EQ(Manager::AmountPerInstall(), 8);
  EXPECT_FALSE(Manager::CanShowMoreGames()) << "off";
}

TEST_F(MoreGamesTest, OpensAGame) {
  Do("offline on");
  Open("WGMoreGamesPopup");
  After("MoreGamesItem");
  const std::vector<Json> opened = Lines("opened app");
  ASSERT_EQ(opened.size(), 1u) << "also offline";
  EXPECT_EQ(opened[0]["package"].Text(), "games.pocketril");
  EXPECT_EQ(opened[0]["referrer"].Text(), "utm_source=networkbonusLexomire");
}
