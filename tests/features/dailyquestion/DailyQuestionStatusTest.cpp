/*
 * Checks when the daily question opens again, with a clock and time zone set by the tests. Begin()
 * uses up the day, then clock or zone moves and PlayedToday() is asked again. Other cases join the
 * records of two devices and keep a wrong date from locking the question for long.
 */
#include "app/player/JoinedSetting.h"
#include "engine/data/Clock.h"
#include "features/dailyquestion/DailyQuestionStatus.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/support/GameTest.h"

using DailyQuestionStatusTest = GameTest;

TEST_F(DailyQuestionStatusTest, ANewDayHasANewQuestionAndAJourneyCostsNone) {
  const struct {
    const char* where;
    int from, to;  // hours ahead of UTC
    double hours;  // since ten o'clock, when the first one was begun
    bool open;
  } cases[] = {
      {"at home, late", 13, 13, 13.9, false},
      {"at home, past midnight", 13, 13, 14.1, true},
      {"flown west, the same day", 13, -10, 12.9, false},
      {"flown west, past midnight", 13, -10, 13.1, true},
      {"flown east, the same day", -10, 13, 14.9, false},
      {"flown east, past midnight", -10, 13, 15.1, true},
  };
  for (const auto& c : cases) {
    Clock::SetTimeZone(TimeSpan::FromHours(c.from));
    // The device clock takes UTC, so ten o'clock in zone 13 is 21:00 UTC on 9 March. In zone -10
    // that is 11:00, with midnight 13 hours away, hence the pair 12.9 and 13.1.
    Clock::SetDeviceNow(DateTime(2027, 3, 10, 10) - TimeSpan::FromHours(c.from));
    DailyQuestionStatus status;
    EXPECT_FALSE(status.PlayedToday());
    status.Begin();
    Clock::SetTimeZone(TimeSpan::FromHours(c.to));
    Clock::Advance(TimeSpan::FromHours(c.hours));
    // A second object has to load what Begin() saved, so the answer can't come from memory.
    DailyQuestionStatus kept;
    kept.LoadFromJSON();
    EXPECT_EQ(!kept.PlayedToday(), c.open) << c.where;
  }
}

TEST_F(DailyQuestionStatusTest, TurningTheTimeZoneBringsOneMoreAtMost) {
  int begun = 0;
  DailyQuestionStatus status;
  for (int hour = 0; hour < 10 * 24; ++hour) {
    for (int zone = -12; zone <= 14; ++zone) {
      Clock::SetTimeZone(TimeSpan::FromHours(zone));
      if (status.PlayedToday()) continue;
      status.Begin();
      ++begun;
    }
    Clock::Advance(TimeSpan::FromHours(1));
  }
  // In one zone 240 hours touch at most 11 dates; hopping through 27 zones every hour may add one
  // question in total, not one a day.
  EXPECT_EQ(begun, 11 + 1);
}

TEST_F(DailyQuestionStatusTest, OfTwoDevicesTheLaterDayCountsThenWhoGotFurther) {
  const auto run = [](const char* begun, int progress) {
    return Json().Set("last_finished_time", begun).Set("qotd_prog", progress);
  };
  // Ordered from loser to winner, so the higher index must win in either argument order. Progress
  // 2 loses to a later day, yet on the same day progress 1 at 10:00 beats progress 0 at 12:00;
  // equal progress leaves it to the later time.
  const Json runs[] = {run("2027-03-09T20:00:00Z", 2), run("2027-03-10T09:00:00Z", 0),
                       run("2027-03-10T12:00:00Z", 0), run("2027-03-10T10:00:00Z", 1)};
  const auto join = JoinedSetting::All().at(std::string(DailyQuestionStatus::PREF_QZR_QOTD_STATUS));
  for (size_t one = 0; one < std::size(runs); ++one)
    for (size_t other = 0; other < std::size(runs); ++other)
      EXPECT_EQ(join(runs[one], runs[other]), runs[std::max(one, other)]) << one << other;
}

TEST_F(DailyQuestionStatusTest, ADateOfAWrongClockLocksItForADayAtMost) {
  DailyQuestionStatus status;
  status.LastFinishedTime = Clock::utcNow().AddDays(45);
  EXPECT_TRUE(status.PlayedToday());
  Clock::Advance(TimeSpan::FromHours(24));
  EXPECT_FALSE(status.PlayedToday());
}

TEST(DailyQuestionRecord, KeepsItsForm) {
  ExpectKept<DailyQuestionStatus>(
      R"({"last_finished_time":"2027-03-10T10:00:00Z","used_up_to":"2027-03-11T08:00:00Z"})");
}
