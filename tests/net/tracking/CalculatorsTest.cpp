/*
 * Checks that sums and averages kept under a name outlive the calculator that collected them.
 * Values go in through short-lived objects and are read back through another of the same name. The
 * daily calculators also need the clock moved on a day.
 */
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/play/Settings.h"
#include "net/tracking/Calculators.h"
#include "tests/net/tracking/TrackingTest.h"

using CalculatorsTest = TrackingTest;

TEST_F(CalculatorsTest, ASumStaysUntilItIsReported) {
  AggregateEventCalculator("chat").Calculate(Decimal("0.1"));
  AggregateEventCalculator("chat").Calculate(Decimal("0.2"));
  AggregateEventCalculator sum("chat");
  EXPECT_EQ(sum.Aggregate(), Decimal("0.3"));
  sum.Flush();
  EXPECT_EQ(Settings::store().GetText("aggregate_event_calculator_chat"),
            R"({"name":"aggregate_event_calculator_chat","aggregate":0})");

  // A sum at the largest Decimal stays there when 1 is added, and a message is logged. With true
  // as second argument the old sum is dropped, which leaves 1.
  sum.Calculate(Decimal::Largest());
  sum.Calculate(1);
  EXPECT_EQ(sum.Aggregate(), Decimal::Largest());
  EXPECT_TRUE(Logged("Did you forget to flush?"));
  sum.Calculate(1, true);
  EXPECT_EQ(sum.Aggregate(), 1);
}

TEST_F(CalculatorsTest, AnAverageCountsAllValues) {
  AverageEventCalculator("hours").Calculate(2);
  AverageEventCalculator("hours").Calculate(4);
  AverageEventCalculator hours("hours");
  EXPECT_EQ(hours.Average(), 3);
  // (2 + 4 + 6) / 3 is 4, but the 6 is not kept: the next calculator still reads 3.
  EXPECT_EQ(hours.CalculateCurrent(6), 4);
  EXPECT_EQ(AverageEventCalculator("hours").Average(), 3);
}

TEST_F(CalculatorsTest, DailyAveragesTakeOneValueADay) {
  DailyAverageCalculator one("one");
  DailyAverageAggregateCalculator all("all");
  one.Calculate(8);  // too early
  all.Calculate(5);
  all.Calculate(7);
  Clock::Advance(TimeSpan::FromHours(24));
  one.Calculate(8);
  // The day already has its 8, so the 100 does not count.
  one.Calculate(100);
  all.Calculate(3);
  EXPECT_EQ(one.Average(), 8);
  EXPECT_EQ(all.Average(), 7.5);  // 12 yesterday, 3 so far today
}
