// When the daily bonus comes, its picks, and what follows them.

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSave.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "app/support/KVQDateTime.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/data/Clock.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "net/ServerHandler.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"
#include "ui/windows/WGWindowManager.h"

#include <set>

using testing::AnyOf;
using testing::HasSubstr;
using Bonus = WGDailyBonusManager;

namespace {

// Drives the bonus popup and its clock. The static calls of the manager can be checked without a
// running lobby, while tests of windows and coins go through Begin, which starts the server and
// the game.
class DailyBonusTest : public GameTest {
 protected:
  // Level and coins are saved before the start, so the game opens with them. The waits let the
  // server and the list of installed apps arrive, since the first popup may depend on both.
  void Begin(int level) {
    App::Player()->SetLevel(level);
    App::Player()->SetCredits(600);
    App::Player()->SaveState();
    StartServer();
    Start();
    Until([] { return ServerHandler::Instance()->inStep() && InstalledAppsPlugin::Fetched(); });
    Do("idle");
    Wait(2);
  }
  std::string Reminders() {
    std::string all;
    for (const Json& line : Lines("notifications")) all += line.Write();
    return all;
  }
  // Closes one window at a time, as closing one may bring up the next. After eight it gives up and
  // reports whether the wanted one is there.
  bool LeaveWindowsUntil(std::string_view name) {
    for (int windows = 0; windows < 8 && !Sees(name); ++windows) {
      WGWindowManager::Instance()->CloseCurrentWindow();
      Wait(1);
    }
    return Sees(name);
  }
  // What it brought.
  int Pick() {
    // The balance is read before the tap and again when the gift's popup has gone, so the result
    // is the coins of this pick alone.
    const int before = Coins();
    Tap("Box3");
    Do("until GiftBox");
    Do("gone WGGiftRewardPopup");
    Wait(1);
    return Coins() - before;
  }
  // As by its button.
  void Open() {
    // Leftover windows are closed first, so that the bonus is not queued behind them.
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(1);
    Bonus::Instance()->Open();
    Wait(1);
  }
};

TEST_F(DailyBonusTest, IsReadyAfterItsHoursWhateverTheClockDidBefore) {
  EXPECT_TRUE(Bonus::isReadyToCollect()) << "never taken";
  Bonus::ForceUpdateLastCollectTime(Clock::utcNow());
  Start();
  Do("clock +7h");
  EXPECT_FALSE(Bonus::isReadyToCollect());
  // The wait is 8 hours: at 7 it is not over, at 8 it is.
  Do("clock +1h");
  EXPECT_TRUE(Bonus::isReadyToCollect());

  // A last time one year ahead must not cost a year. It still holds the bonus back, but for no
  // more than the usual 8 hours.
  Bonus::ForceUpdateLastCollectTime(Clock::utcNow().AddMonths(12));
  EXPECT_FALSE(Bonus::isReadyToCollect());
  Do("clock +8h");
  EXPECT_TRUE(Bonus::isReadyToCollect());

  // A time that cannot be read counts as if the bonus had not been taken.
  CKeystash::SetString("wg_last_daily_bonus", "no time");
  EXPECT_TRUE(Bonus::isReadyToCollect());
}

// What is had once on all devices goes by this name.
TEST_F(DailyBonusTest, ThoseOfAMorningAndAnEveningAreTwo) {
  Start();
  std::set<std::string> names;
  // Steps of 8 hours put several picks on one day. If two shared a name, the second would count as
  // already received, so twelve picks need twelve names.
  for (int time = 0; time < 12; ++time, Do("clock +8h")) {
    EXPECT_TRUE(Bonus::isReadyToCollect());
    names.insert(Bonus::IdOfPick(GiftRewardSource::DailyBonusRegular));
    Bonus::Instance()->HandleCollected();
  }
  EXPECT_EQ(names.size(), 12u);
}

TEST_F(DailyBonusTest, OneThatAClockAheadHasBroughtWasTheNext) {
  Start();
  const std::string start = ToText(Clock::utcNow());
  Bonus::Instance()->HandleCollected();
  for (int turns = 0; turns < 2; ++turns) {
    Do("clock +30d");
    Bonus::Instance()->HandleCollected();
    Do(Concat("clock ", start));
    // Each pick stands for one step of 8 hours from the first. A second one taken 30 days ahead
    // makes 16 hours after the clock is set back, a third makes 24.
    EXPECT_NEAR(Bonus::TimeUntilNextBonus().totalHours(), 16 + 8 * turns, 0.1);
  }
  Do("clock +25h");
  EXPECT_TRUE(Bonus::isReadyToCollect());
  for (const char* const time : {"+30d", "+1d"}) {
    Do(Concat("clock ", time));
    Bonus::Instance()->HandleCollected();
  }
  Do(Concat("clock ", start));
  // Three picks had used up 24 hours. Two more during one trip ahead make five, and 5 * 8 = 40.
  EXPECT_NEAR(Bonus::TimeUntilNextBonus().totalHours(), 16 + 8 * 3, 0.1) << "two at a time";
}

TEST_F(DailyBonusTest, TheFirstOfAllCostsNoTimeThoughAClockWasAhead) {
  Start();
  const std::string start = ToText(Clock::utcNow());
  Do("clock +30d");
  Bonus::Instance()->HandleCollected();
  Do(Concat("clock ", start));
  // There is no earlier pick to count from, so the wait is simply 8 hours from the corrected time.
  EXPECT_NEAR(Bonus::TimeUntilNextBonus().totalHours(), 8, 0.1);
}

TEST_F(DailyBonusTest, ComesAfterItsHoursWhereverThePlayerHasGone) {
  Bonus::ForceUpdateLastCollectTime(Clock::utcNow());
  for (const char* const zone : {"+13h", "-10h"}) {
    Do(Concat("zone ", zone));
    EXPECT_NEAR(Bonus::TimeUntilNextBonus().totalHours(), 8, 0.1) << zone;
  }
  // Once its time was kept as it was where he had it.
  CKeystash::SetString("wg_last_daily_bonus", KVQDateTime::SerializeInvariant(Clock::localNow()));
  // This version marks the old form, in local time. It is written while the zone is still -10h;
  // the zone then changes to 0, and if the time were read as local again the wait would be 10
  // hours off.
  Prefs::SetInt("db_ver", 2);
  EXPECT_NEAR(Bonus::TimeUntilNextBonus().totalHours(), 8, 0.1);
  Do("zone +0h");
  EXPECT_NEAR(Bonus::TimeUntilNextBonus().totalHours(), 8, 0.1);
}

TEST_F(DailyBonusTest, WhatHeTookOnAnotherDeviceIsTaken) {
  Bonus::ForceUpdateLastCollectTime(Clock::utcNow());
  const Json there = WholePlayer::Save();
  for (const char* const key : {"wg_last_daily_bonus", "db_ver"}) Prefs::DeleteKey(key);
  // Makes this save the one further on in levels. The join must still take the time of the bonus
  // from the other.
  App::Player()->SetLevel(99);
  EXPECT_TRUE(Bonus::isReadyToCollect());
  WholePlayer::PutBack(JoinedSave::Of(WholePlayer::Save(), there));
  EXPECT_FALSE(Bonus::isReadyToCollect());
}

TEST_F(DailyBonusTest, BringsTheSameOnEachDevice) {
  Begin(60);
  std::set<int> amounts;
  for (int device = 0; device < 8; ++device) {
    // Forgetting the last time stands for another device on the same day. The coins are reset
    // because the amount depends on the balance.
    Prefs::DeleteKey("wg_last_daily_bonus");
    App::Player()->SetCredits(600);
    Open();
    amounts.insert(Pick());
  }
  EXPECT_EQ(amounts.size(), 1u);
  // Eight picks of nothing would also be equal, so the amount itself is checked.
  EXPECT_GT(*amounts.begin(), 0);
}

TEST_F(DailyBonusTest, OneThatAClockAheadHasBroughtCountsOnceOnBothDevices) {
  Start();
  const std::string start = ToText(Clock::utcNow());
  Bonus::Instance()->HandleCollected();
  Do("clock +30d");
  Bonus::Instance()->HandleCollected();
  Do(Concat("clock ", start));
  // This copy has the 16 hours but not the fact that a clock was ahead. Joined after 17 hours, it
  // must not add another 8, which would lock the bonus again.
  const Json there = WholePlayer::Save();  // which doesn't know that it was ahead
  EXPECT_NEAR(Bonus::TimeUntilNextBonus().totalHours(), 16, 0.1);
  Do("clock +17h");
  WholePlayer::PutBack(JoinedSave::Of(WholePlayer::Save(), there));
  EXPECT_TRUE(Bonus::isReadyToCollect());
}

TEST_F(DailyBonusTest, IsLockedUntilItsFirstLevelAndThenGivesTheFirstCoins) {
  Begin(5);
  EXPECT_FALSE(Sees("WGDailyBonusPopup"));
  Tap("DailyBonus/Lock");
  Wait(0.5);
  EXPECT_EQ(Text("DynamicToolTip"), "Unlocks at level 6");
  App::Player()->SetLevel(6);
  // The popup opens on entering the lobby, so the new level takes effect with a new visit.
  Enter(SceneType::Lobby);
  Wait(1);
  EXPECT_THAT(Text("WGDailyBonusPopup"), HasSubstr("DAILY REWARD UNLOCKED!"));
  EXPECT_EQ(Pick(), 50);
  EXPECT_THAT(Text("WGDailyBonusPopup"), HasSubstr("RETURN TOMORROW"));
  EXPECT_THAT(Reminders(), HasSubstr("DAILY BONUS IS READY"));
  EXPECT_FALSE(Sees("Watch"));
  Tap("Continue");
  Enter(SceneType::Lobby);
  Wait(1);
  EXPECT_FALSE(Sees("Card")) << "once a session, and no offers to a newcomer";
}

TEST_F(DailyBonusTest, WhoseNextOneComesOnTheSameDayIsToldSo) {
  Begin(5);
  // 16:00 and 7 hours is 23:00, still today. The usual 8 hours would end at midnight and be
  // announced as tomorrow.
  App::getGameEcon()->dailyBonusHours = 7;  // it is four in the afternoon
  App::Player()->SetLevel(6);
  Enter(SceneType::Lobby);
  Wait(1);
  Pick();
  EXPECT_THAT(Text("WGDailyBonusPopup"), HasSubstr("RETURN LATER TODAY"));
}

TEST_F(DailyBonusTest, AVideoBringsOnePickThatOutlivesAKillAndLeavesTheCountdown) {
  Begin(30);
  EXPECT_THAT(Pick(), AnyOf(40, 50, 60));
  const DateTime taken = Bonus::LastCollectTime();
  Open();
  // The boxes should not react during the countdown, so the tap is allowed to fail.
  Does("tap Box1");
  Wait(1);
  EXPECT_FALSE(Sees("GiftBox"));
  // A video broken off brings no pick, and the countdown stays.
  Do("ad skipped");
  Tap("Watch");
  Do("idle");  // the button first asks the server whether it is there
  Wait(5);
  EXPECT_TRUE(Sees("Timer"));
  Do("ad watched");
  Tap("Watch");
  ASSERT_TRUE(Until([] { return Sees("\"PICK A REWARD!\""); }));
  const Json there = WholePlayer::Save();
  // Removes the extra pick here, so that the one after the restart can come from the joined save
  // alone.
  Prefs::DeleteKey("db_extra_pick");
  App::Player()->SetLevel(31);  // on another device
  const auto join = [&] { WholePlayer::PutBack(JoinedSave::Of(WholePlayer::Save(), there)); };
  join();
  Restart();
  Wait(2);
  EXPECT_THAT(Pick(), AnyOf(40, 50, 60));
  // The old save still contains the extra pick. Joining it again after the pick was used must not
  // bring it back.
  join();
  EXPECT_FALSE(Bonus::HasPick());
  // The extra pick leaves the time of the daily one unchanged, so watching a video does not delay
  // the next bonus.
  EXPECT_EQ(Bonus::LastCollectTime(), taken);
  EXPECT_TRUE(Sees("Timer"));
  Tap("Continue");
  Wait(1);
  EXPECT_FALSE(Sees("WGFreeHintPopup") || Sees("WGSubscriptionPopup"))
      << "only after the day's pick";
}

TEST_F(DailyBonusTest, ASecondTryAtAVideoLeadsBackToTheBoxes) {
  Begin(30);
  Pick();
  Open();
  ApplovinMaxPlugin::Instance()->Hack_NoVideoAdsAvailable();
  Bonus::Instance()->ShowVideo();
  Wait(1);
  EXPECT_THAT(Text("WGMessagePopup"), HasSubstr("NO VIDEO AVAILABLE"));
  // The first try finds no video and brings the message back. The second, with a video that is
  // watched to its end, must lead to the boxes.
  Tap("\"TRY AGAIN\"");
  Wait(1);
  ASSERT_TRUE(Sees("WGMessagePopup"));
  Do("ad watched");
  ApplovinMaxPlugin::Instance()->Hack_NoVideoAdsAvailable();
  Tap("\"TRY AGAIN\"");
  Wait(10);
  EXPECT_TRUE(LeaveWindowsUntil("\"PICK A REWARD!\""));
}

TEST_F(DailyBonusTest, TheCountdownRunsOutInTheOpenPopup) {
  Begin(45);
  App::getGameEcon()->dailyBonusHours = 26;
  Pick();
  Open();
  // More than a day is shown in hours, not as a day and two hours.
  EXPECT_THAT(Text("Timer"), HasSubstr("25:59:"));
  Do("clock +26h");
  Wait(2);
  EXPECT_FALSE(Sees("Timer"));
  EXPECT_GT(Pick(), 0);
}

TEST_F(DailyBonusTest, OneOfferFollowsThePick) {
  Begin(45);
  Pick();
  WGWindowManager& windows = *WGWindowManager::Instance();
  // Exactly one offer follows, whichever of the three it is, and closing it must not reveal
  // another.
  EXPECT_EQ(windows.GetActiveAndQueuedWindowCount(), 1);
  EXPECT_TRUE(Sees("WGFreeHintPopup") || Sees("WGSubscriptionPopup") || Sees("WGMoreGamesPopup"));
  windows.CloseCurrentWindow();
  Wait(1);
  EXPECT_FALSE(windows.HasQueuedWindows());
}

TEST_F(DailyBonusTest, WhoComesALittleEarlyIsNotShownTheCountdown) {
  Begin(30);
  Do("clock 2027-03-01T22:00:00Z");
  Pick();
  for (const auto& [minutes, shown] : {std::pair{3 * 60, true}, {6 * 60 + 30, false}}) {
    Do(Concat("clock +", minutes, "m"));
    Restart();
    Until([] { return ServerHandler::Instance()->inStep(); });
    Wait(2);
    EXPECT_EQ(Sees("Timer"), shown) << minutes;
  }
}

TEST_F(DailyBonusTest, AnImpatientBackKeyEndsNothingWhileTheLobbyStillTakesNoTaps) {
  Begin(30);
  Tap("Box3");
  // The comma presses Back at each poll and hands on whether the game is quitting.
  ASSERT_TRUE(Until([this] { return Do("key Back"), App::IsQuitting(); }));
  EXPECT_TRUE(Does("tap Lobby/Safe/Menu"));
}

TEST_F(DailyBonusTest, AmountsByTheKnobsFollowTheBalance) {
  Begin(30);
  App::getGameEcon()->dailyBonusTiers.clear();
  EXPECT_EQ(Bonus::Instance()->GetReward(), 50);
  // With 600 coins the tier from 500 applies, as 900 is not reached, and gives 8. Without tiers it
  // is 50. After the daily pick, the next reward is the one for a video, 3.
  App::getGameEcon()->dailyBonusTiers = {{0, {0, {9}}}, {1, {500, {8}}}, {2, {900, {7}}}};
  App::getGameEcon()->dailyBonusVideoRewards = {3};
  EXPECT_EQ(Bonus::Instance()->GetReward(), 8);
  Pick();
  EXPECT_EQ(Bonus::Instance()->GetReward(), 3);
}

using PlayedDailyBonusTest = PlayedTest;

TEST_F(PlayedDailyBonusTest, ComesOnceADayWhereverTheGameIsKilled) {
  Start();
  Do({R"(player {"level": 8, "credits": 600})", "until Play", "idle", "leave"});
  Start();
  Do({"until Box1", "wait 1", "tap Box1", "until GiftBox"});
  // Broken off before the gift is opened, the pick has paid nothing, and the next start offers the
  // boxes again.
  EXPECT_EQ(game->Number("Coins"), 600);
  Start();
  Do({"until Box2", "wait 1", "tap Box2", "until CoinsReward", "leave"});
  Start();
  Do({"until Play", "wait 1"});
  // Broken off while the coins are on show, the pick counts: 40, 50 or 60 were added once, and the
  // countdown runs.
  EXPECT_THAT(game->Number("Coins"), AnyOf(640, 650, 660));
  EXPECT_THAT(game->Text("DailyBonus"), HasSubstr("7h 59m"));
  Do({"leave +1d", "wait 2"});
  EXPECT_THAT(game->Text("WGDailyBonusPopup"), HasSubstr("PICK A REWARD!"));
}

}  // namespace
