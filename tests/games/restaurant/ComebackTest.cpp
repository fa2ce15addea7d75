/*
 * Leaves the game for a scripted time, comes back and checks whether a return gift is offered,
 * what it pays and that it pays once. All tests but the last begin with a player of 60 spins and
 * pass simulated time with the leave command. Most then bend one more condition, such as the
 * clock, the server or a running spin. A gift for 16 hours holds coins alone, one for 30 hours
 * adds 20 spins and one for 200 hours adds 100, which gives the expected spin counts.
 */
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/comeback/ReturnGameGiftManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "tests/games/restaurant/LarderluxTest.h"
#include "ui/windows/WGWindowManager.h"

namespace Larderlux {
namespace {

class ComebackTest : public LarderluxTest {
 protected:
  // With a full battery, and too few spins played for a daily bonus.
  void Begin() {
    StartServer();
    Me().CompleteFTUX(LDQFTUXType::complete_ftux_9);
    Start();
    Do(R"(restaurant {"taught": true, "spun": 0, "spins": 60})");
    Wait(1);
  }
  // The leave command alone keeps the game in the background; the wait brings the player back and
  // gives a window time to open.
  void StayAway(int minutes) {
    Do(Concat("leave +", minutes, "m"));
    Do("wait 1");
  }
  std::vector<std::string> Announced() {
    std::vector<std::string> messages;
    for (const Json& pending : Lines("notifications"))
      if (Contains(pending.Write(), "return_gift_")) messages.push_back(pending["message"].Text());
    return messages;
  }
};

TEST_F(ComebackTest, TheGiftGrowsWithTheAbsenceAndIsPaidOnce) {
  Begin();
  // 15 hours and 54 minutes, just short of the 16 hours that the first gift needs.
  StayAway(16 * 60 - 6);
  EXPECT_FALSE(Sees("ReturnGameGiftPopup"));
  for (const auto& [hours, spins] : {std::pair{16, 0}, {30, 20}, {200, 100}}) {
    SCOPED_TRACE(hours);
    // Reckoned before leaving, since afterwards the balance may already include the gift.
    const int64_t coins = Coins() + Econ().GetReturnReward(1, hours)->coins.ToLong();
    const int balance = Me().spins + spins;
    StayAway(hours * 60);
    EXPECT_EQ(Sees("SpinGift"), spins > 0);
    Tap("Collect");
    ASSERT_TRUE(Until([&] { return Coins() == coins; }));
    Does("tap Collect");
    // The round with 20 spins also reloads the game, after which the paid gift must not be offered
    // again.
    if (spins == 20) Restart();
    Wait(6);
    EXPECT_FALSE(Sees("ReturnGameGiftPopup"));
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(Me().spins, balance);
  }
}

TEST_F(ComebackTest, AGiftOfAClockThatWasAheadCountsForTheNextOnes) {
  Begin();
  const std::string start = ToText(Clock::utcNow());
  StayAway(30 * 24 * 60);
  Tap("Collect");
  Wait(3);
  Do(Concat("clock ", start));
  Decimal left = Econ().GetReturnReward(1, 200)->coins;
  const Decimal ofADay = Econ().GetReturnReward(1, 20)->coins;
  ASSERT_GT(left, ofADay);
  // The overpaid gift is worked off by later absences. If it were worth 2.5 gifts of a day, two
  // returns would show nothing and leave half a gift, and the third, after the loop, would show
  // the window again.
  for (; left >= ofADay; left -= ofADay) {
    Restart();
    StayAway(20 * 60);
    EXPECT_FALSE(Sees("ReturnGameGiftPopup")) << ToText(left);
  }
  StayAway(20 * 60);
  EXPECT_TRUE(Sees("ReturnGameGiftPopup"));
}

TEST_F(ComebackTest, WhatComesByItselfWaitsForTheEndOfASpin) {
  Begin();
  // With 200 spins played the daily bonus is due too, so two windows have to wait for the spin.
  Do(R"(restaurant {"spun": 200, "next": "Bag3"})");
  Tap("Spin");
  StayAway(30 * 60);
  ASSERT_TRUE(LDQSlotUIManager::Instance()->Spinning());
  EXPECT_FALSE(WGWindowManager::Instance()->HasQueuedWindows());
  ASSERT_TRUE(Until([] { return !LDQSlotUIManager::Instance()->Spinning(); }));
  Wait(1);
  EXPECT_TRUE(Sees("WGDailyBonusPopup") || Sees("ReturnGameGiftPopup"));
  EXPECT_GE(WGWindowManager::Instance()->GetActiveAndQueuedWindowCount(), 2) << "one by one";
}

TEST_F(ComebackTest, AutoSpinMakesNothingWaitForLongerThanOneSpin) {
  Begin();
  Do(R"(restaurant {"spun": 200, "spins": 40})");
  Do("press Spin");
  Wait(1.2);
  Do("release");
  StayAway(30 * 60);
  const int spun = Me().totalSpinned;
  ASSERT_TRUE(Until([] { return WGWindowManager::Instance()->HasQueuedWindows(); }));
  Wait(5);
  EXPECT_LE(Me().totalSpinned, spun + 1) << "and nothing spins behind it";
}

TEST_F(ComebackTest, AGameThatIsEndedInTheBackgroundKeepsTheAbsence) {
  Begin();
  Do("leave +30h");
  // Quitting in the background must not restart the count, or the 30 hours and the spins they earn
  // would be lost.
  ReturnGameGiftManager::Instance()->OnQuit();
  Do("wait 1");
  EXPECT_TRUE(Sees("SpinGift"));
}

TEST_F(ComebackTest, OfflineThePlayerGoesOnAndTheGiftWaits) {
  Begin();
  StayAway(30 * 60);
  Do("offline on");
  Tap("Collect");
  Tap("Later");
  Wait(1);
  EXPECT_FALSE(Sees("ReturnGameGiftPopup"));
  EXPECT_EQ(Me().spins, 60);
  Do("offline off");
  // A minute earns nothing by itself; the return only prompts the offer again, and 60 + 20 = 80
  // shows that it is still the gift for 30 hours.
  StayAway(1);
  Tap("Collect");
  EXPECT_TRUE(Until([] { return Me().spins == 80; }));
}

TEST_F(ComebackTest, TheGiftWaitsForWhatHeHasDoneOnOtherDevices) {
  Begin();
  server().Next(R"({"path": "/api/users", "wait": 1000, "times": 2})");
  StayAway(30 * 60);
  EXPECT_FALSE(Sees("ReturnGameGiftPopup"));
  server().LetGo();
  EXPECT_TRUE(Until([&] { return Sees("ReturnGameGiftPopup"); }));
}

TEST_F(ComebackTest, AfterARebootItIsReckonedByTheServerAlone) {
  Begin();
  Do("leave");
  Do("reboot");
  Kill();
  Clock::Advance(TimeSpan::FromHours(200));
  // Set before Start, so that the game cannot learn from the server how long it was away. Once it
  // is online, 60 + 100 = 160 shows that the full 200 hours count.
  Do("offline on");
  Start();
  StayAway(1);
  Wait(12);
  EXPECT_FALSE(Sees("ReturnGameGiftPopup")) << "of a day, which is all that is believed";
  Do("offline off");
  StayAway(1);
  Tap("Collect");
  EXPECT_TRUE(Until([] { return Me().spins == 160; }));
}

TEST_F(ComebackTest, InTheRestaurantTooTheGiftComesOnTopOfWhatHasRecharged) {
  Begin();
  Do(R"(restaurant {"spins": 10})");
  Enter(SceneType::Special);
  StayAway(30 * 60);
  Tap("Collect");
  ASSERT_TRUE(Until([] { return Me().spins > 10; }));
  // Recharging stops at 50, and the 20 spins of the gift go on top.
  EXPECT_EQ(Me().spins, 50 + 20);
}

// A raid has windows of its own, so the gift can stand both before and behind it.
TEST_F(ComebackTest, AGiftThatIsOfferedTwicePaysOnce) {
  Begin();
  Do(R"(knob word_gameplay.db_ftux {"lvl": 1000})");
  Do(R"(restaurant {"spun": 90, "next": "Raid"})");
  Tap("Spin");
  StayAway(30 * 60);
  ASSERT_TRUE(Until([] { return RestaurantHooks::Get().raidScreenPresent(); }));
  Wait(5);
  StayAway(1);
  Do("solve 1");
  Wait(3);
  EXPECT_FALSE(Sees("ReturnGameGiftPopup"));
  EXPECT_EQ(Me().spins, 60 - 1 + 20);
}

TEST_F(ComebackTest, FourNotificationsWaitWhileThePlayerIsAway) {
  Begin();
  const auto coins = [](int hours) {
    return LDQGameEconHelper::GetAbbreviatedFormat(Econ().GetReturnReward(1, hours)->coins);
  };
  Do("leave");
  EXPECT_THAT(Announced(), testing::ElementsAre(
                               "We just sent you " + coins(16) + " coins!",
                               "We just sent you 20 spins + " + coins(24) + " coins!",
                               "Last chance to collect your 30 spins + " + coins(48) + " coins!",
                               "How does " + coins(168) + " free coins sound?"));
  Do("wait 0.1");
  EXPECT_THAT(Announced(), testing::IsEmpty());

  ReturnGameGiftManager::Instance()->TestReturnGameGiftNotifications3();
  const std::string soon = Do("notifications");
  Do("leave");
  EXPECT_EQ(Do("notifications"), soon);
}

TEST_F(ComebackTest, WhoLeftInTheOpeningGetsNone) {
  // Begin is left out because it completes tutorial steps, and this player must still be in the
  // opening.
  Start();
  Do("until Welcome");
  Do("leave +3d");
  Restart();
  Do("until Welcome");
  EXPECT_FALSE(Sees("ReturnGameGiftPopup"));
}

}  // namespace
}  // namespace Larderlux
