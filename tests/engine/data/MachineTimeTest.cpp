/*
 * Simulates restarts of a program on a machine whose date was changed, and measures how far the
 * game's time moves. DaysAhead passes on the text kept by the last run, which allows for a
 * comparison of steady clocks unless it seems to come from another boot. The clock is shared by
 * the process and carries over from one call to the next, so the order of calls within a test
 * matters.
 */
#include "engine/data/MachineTime.h"
#include "engine/data/Text.h"

#include <gtest/gtest.h>

class MachineTimeTest : public testing::Test {
 protected:
  // Puts the clock back for the tests that follow.
  ~MachineTimeTest() override { MachineTime::StartAt(start_); }

  // By how many days a program that starts is ahead of the last one, when the machine's date has
  // been changed meanwhile.
  double DaysAhead(double changedBy, const std::string& kept) {
    const DateTime before = MachineTime::now();
    // `kept` was made before this call, so it still describes the earlier run.
    MachineTime::StartAt(before.AddDays(changedBy));
    MachineTime::GoOnFrom(kept);
    return (MachineTime::now() - before).totalDays();
  }
  const DateTime start_ = MachineTime::now();
};

TEST_F(MachineTimeTest, GoesByTheSteadyClockWhateverTheDateShows) {
  for (const double days : {1. / 24, 1., 30., -1. / 24, -30.})
    EXPECT_NEAR(DaysAhead(days, MachineTime::ToKeep()), 0, 0.001) << days;
}

TEST_F(MachineTimeTest, OnlyTheDateTellsHowLongTheMachineWasOff) {
  // The added "x" makes the text look like one from another boot.
  const auto ofAnotherBoot = [] { return "x" + MachineTime::ToKeep(); };
  EXPECT_NEAR(DaysAhead(-30, ofAnotherBoot()), 0, 0.001) << "time never goes back";
  EXPECT_NEAR(DaysAhead(1, MachineTime::ToKeep()), 1, 0.001) << "set right only now";
  EXPECT_NEAR(DaysAhead(30, ofAnotherBoot()), 30, 0.001);
  EXPECT_NEAR(DaysAhead(3, "nothing that it wrote"), 3, 0.001);
}

TEST_F(MachineTimeTest, TimeThatNeverPassedIsTakenBackOnceTheDateIsRight) {
  for (const bool whileItRuns : {true, false}) {
    EXPECT_NEAR(DaysAhead(2, "x" + MachineTime::ToKeep()), 2, 0.001);
    EXPECT_NEAR(DaysAhead(30, "x" + MachineTime::ToKeep()), 30, 0.001);
    EXPECT_NEAR(DaysAhead(0.5, "x" + MachineTime::ToKeep()), 0.5, 0.001);
    // The jumps add up to 32.5 days. The first step back leaves 3.5; a second would end 25.5 days
    // before the start, so it takes nothing.
    EXPECT_NEAR(DaysAhead(-29, (whileItRuns ? "" : "x") + MachineTime::ToKeep()), -29, 0.001);
    EXPECT_NEAR(DaysAhead(-29, (whileItRuns ? "" : "x") + MachineTime::ToKeep()), 0, 0.001);
    MachineTime::StartAt(start_);
  }
}

TEST_F(MachineTimeTest, ADateThatIsBehindForAWhileTakesNothing) {
  EXPECT_NEAR(DaysAhead(10, "x" + MachineTime::ToKeep()), 10, 0.001);
  for (const double behind : {1. / 24, 1., 5.}) {
    DaysAhead(-behind, MachineTime::ToKeep());
    EXPECT_NEAR(DaysAhead(behind, MachineTime::ToKeep()), behind, 0.001);
  }
  EXPECT_NEAR(DaysAhead(-4, MachineTime::ToKeep()), -4, 0.001) << "it may be right now";
}
