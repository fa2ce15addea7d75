/*
 * Checks the player's record and the economy's settings: lives that return with time, what is
 * saved and read back, and values sent from the server. Time is moved by the clock command or by
 * dating the last top-up back. The tests on storage and settings write bad values among good ones
 * and expect the bad ones to leave the rest alone.
 */
#include "app/support/DateTimeCheat.h"
#include "tests/games/blocks/TimberlynTest.h"

namespace Tessarock {

using BlocksPlayerTest = TimberlynTest;

TEST_F(BlocksPlayerTest, LivesComeBackByTheClock) {
  // A life takes 15 minutes and five is the most. After 40 minutes two have come, and the 10 left
  // over are dropped, so the next is a full 15 away. After 200 minutes 13 would be due, but 4 only
  // grows to 5. A last top-up in the future gives nothing and starts the wait afresh.
  const struct {
    int lives, minutesAgo, livesThen, minutesToNext;
  } cases[] = {{2, 14, 2, 1}, {2, 40, 4, 15}, {4, 200, 5, 15}, {1, -5000, 1, 15}};
  for (const auto& one : cases) {
    Me().livesBalance = one.lives;
    Me().lastLifeTopupTime = DateTimeCheat::UtcNow() - TimeSpan::FromMinutes(one.minutesAgo);
    EXPECT_EQ(Me().RefreshPlayerLives(), one.livesThen > one.lives) << one.minutesAgo;
    EXPECT_EQ(Me().livesBalance, one.livesThen) << one.minutesAgo;
    EXPECT_NEAR(Me().NextLifeTimeLeft().totalMinutes(), one.minutesToNext, 0.1) << one.minutesAgo;
  }
}

TEST_F(BlocksPlayerTest, OnlyTheFirstLifeSpentStartsTheClock) {
  Start();
  // Three hours with full lives must not count towards the first life spent afterwards.
  Do("clock +3h");
  EXPECT_EQ(Me().DebitLife(1), 4);
  Do("clock +10m");
  EXPECT_EQ(Me().DebitLife(1), 3);
  // Two lives are missing, which takes 30 minutes from the first one spent, and 10 of these have
  // passed. Had the second restarted the clock, it would be 30.
  EXPECT_NEAR(Me().LivesMaxTimeLeft().totalMinutes(), 20, 0.1);
  const std::string reminders = Do("notifications");
  EXPECT_NE(reminders.find("livesfull"), std::string::npos);
  // The first and the last find are the same place, so there is just one reminder.
  EXPECT_EQ(reminders.find("livesfull"), reminders.rfind("livesfull"));
  Me().CreditLife(5);
  EXPECT_EQ(Do("notifications").find("livesfull"), std::string::npos) << "they are full already";
}

TEST_F(BlocksPlayerTest, TheRecordIsStoredAsJsonAndADamagedValueCostsOnlyItself) {
  Start();
  Me().levelPowerupUsed[PowerUpType::Trash] = 2;
  Me().rotationPrompted[GameMode::Zen] = true;
  Me().computedGoalQuantity = {3, 4};
  Me().livesBalance = 2;
  Me().SetFtuxStatus(FtuxId::POWERUP_BOMB, true);
  Me().SaveState();
  const DateTime since = Me().lastLifeTopupTime;
  EXPECT_EQ(Prefs::GetString("tkq_pwrup_ulvl"), R"({"Trash":2})");
  EXPECT_EQ(Prefs::GetString("tkq_goalqty_incre"), "[3,4]");
  // Tutorial steps are kept as bits, and the bomb's step alone is bit 4, which makes 16.
  EXPECT_EQ(Prefs::GetInt("tkq_10ksu"), 16);
  // Damaged after the save and before the restart, so that the next start has to read it.
  Prefs::SetString("tkq_goalreq_incre", "{oops");

  Restart();
  EXPECT_TRUE(Logged("tkq_goalreq_incre"));
  // The damaged list falls back to its three default entries, while the values around it are read
  // as saved.
  EXPECT_EQ(Me().goalRequirementIncrement.size(), 3u);
  EXPECT_FALSE(Me().IsFreePowerupAvailable(PowerUpType::Trash));
  EXPECT_TRUE(Me().rotationPrompted[GameMode::Zen]);
  EXPECT_EQ(Me().computedGoalQuantity.size(), 2u);
  EXPECT_EQ(Me().livesBalance, 2);
  EXPECT_EQ(DateTime(Me().lastLifeTopupTime), since);
}

TEST_F(BlocksPlayerTest, KnobsChangeOnlyWhatTheyNameAndCanBeRight) {
  StartServer();
  Start();
  for (const char* const knob :
       {"mx_l 0", "l_rc_t 0", "per_ch 5", "db_ulvl -1", R"(goal_q {"array": []})",
        R"(goal_rq {"req": {"ClearRows": [4, 5], "3": [7]}})",
        R"(pw_up_c {"brk": 80, "nc": "cheap"})"})
    Do(Concat("knob word_gameplay.", knob));
  // The knob with the 80 is sent last, so the wait for it comes before the checks on the others.
  ASSERT_TRUE(Until([] { return Econ().powerupCostBomb == 80; }));
  // "cheap" is no number, so this price stays at 60 although its neighbour in the same knob has
  // changed.
  EXPECT_EQ(Econ().GetPowerupCost(PowerUpType::Trash), 60);
  EXPECT_EQ(Econ().maxPlayerLives, 5);
  EXPECT_EQ(Econ().lifeRechargeTimeMins, 15);
  EXPECT_EQ(Econ().goalQuantityArray.size(), 10u);
  EXPECT_EQ(Econ().goalRequirements.size(), 2u);
  // A goal type may be given by its name or by its number, here 3.
  EXPECT_EQ(Econ().goalRequirements[Goal::GoalType::RemoveBlocks], std::vector{7});
  EXPECT_FALSE(MetaGame().supportsDailyLoginRewardPopup()) << "off, and not open from the start";
}

}  // namespace Tessarock
