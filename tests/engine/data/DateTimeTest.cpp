/*
 * Checks dates and spans from the calendar and the arithmetic to their text. Dates run from the
 * year 1 to the end of 9999, and what would lead beyond stops at the end. FromText reads many
 * spellings and gives UTC, while ToText writes a single one, so the tables compare results by
 * their text. A text that can't be read gives false.
 */
#include "engine/data/DateTime.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"

#include <gtest/gtest.h>

TEST(DateTimeTest, KnowsTheCalendar) {
  // Includes the leap day of 2000, the first second that no longer fits in 32 signed bits, and
  // both ends of the range.
  const struct {
    DateTime time;
    int64_t unixSeconds;
    DayOfWeek weekday;
  } cases[] = {
      {DateTime(1970, 1, 1), 0, DayOfWeek::Thursday},
      {DateTime(2000, 2, 29, 12), 951825600, DayOfWeek::Tuesday},
      {DateTime(2038, 1, 19, 3, 14, 8), 2147483648, DayOfWeek::Tuesday},
      {DateTime(1, 1, 1), -62135596800, DayOfWeek::Monday},
      {DateTime(9999, 12, 31, 23, 59, 59), 253402300799, DayOfWeek::Friday},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(c.time.unixSeconds(), c.unixSeconds) << ToText(c.time);
    EXPECT_EQ(DateTime::FromUnixSeconds(c.unixSeconds), c.time);
    EXPECT_EQ(c.time.dayOfWeek(), c.weekday) << ToText(c.time);
  }
  // A day that the month doesn't have becomes its last. 1900 was no leap year, so its 29th becomes
  // the 28th.
  EXPECT_EQ(DateTime(2023, 2, 30), DateTime(2023, 2, 28));
  EXPECT_EQ(DateTime(1900, 2, 29), DateTime(1900, 2, 28));
  // Rounds down and not toward zero, or the last millisecond before 1970 would count as second 0.
  EXPECT_EQ(DateTime::FromUnixMilliseconds(-1).unixSeconds(), -1);
}

TEST(DateTimeTest, Calculates) {
  const DateTime time(2024, 1, 31, 22, 30);
  EXPECT_EQ(time + TimeSpan::FromHours(1.5), DateTime(2024, 2, 1));
  EXPECT_EQ(time.AddDays(-31), DateTime(2023, 12, 31, 22, 30));
  // Keeps the day where the month has it and otherwise takes the month's last.
  EXPECT_EQ(time.AddMonths(1), DateTime(2024, 2, 29, 22, 30));
  EXPECT_EQ(time.AddMonths(-2), DateTime(2023, 11, 30, 22, 30));
  EXPECT_EQ(DateTime(2024, 2, 29).AddMonths(12), DateTime(2025, 2, 28));
  // Up to 22:30 on February 29 it is 29 days, and the hour and a half after that makes no further
  // one.
  EXPECT_EQ((DateTime(2024, 3, 1) - time).days(), 29);
  EXPECT_EQ(time.date().AddDays(1), DateTime(2024, 2, 1));
}

TEST(DateTimeTest, StopsAtBothEnds) {
  const DateTime now(2024, 5, 6);
  const TimeSpan ever = TimeSpan::FromDays(1e30);
  EXPECT_EQ(now + ever, DateTime::Latest());
  // Twice, so that a span that has already stopped at its own end is subtracted again without
  // turning round.
  EXPECT_EQ(now - ever - ever, DateTime::Earliest());
  EXPECT_EQ(now.AddMonths(-2147483647), DateTime::Earliest());
  EXPECT_EQ(now.AddMonths(2147483647), DateTime::Latest());
  EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX), DateTime::Latest());
  EXPECT_EQ(DateTime::FromUnixMilliseconds(INT64_MIN), DateTime::Earliest());
  EXPECT_EQ(ever + ever, ever);
  EXPECT_EQ(DateTime::Latest().year(), 9999);
}

TEST(DateTimeTest, FormatsByPattern) {
  const DateTime time(2024, 5, 6, 15, 8, 9, 40);
  const struct {
    const char *pattern, *text;
  } cases[] = {
      {"yyyy-MM-dd HH:mm:ss", "2024-05-06 15:08:09"},
      {"MMM d", "May 6"},
      {"dddd, d MMMM yy", "Monday, 6 May 24"},
      {"ddd h:mm tt", "Mon 3:08 PM"},
      {"ss.fff", "09.040"},
      {"d'd' \\h H'", "6d h 15'"},
  };
  for (const auto& c : cases) EXPECT_EQ(time.Format(c.pattern), c.text);
  EXPECT_EQ(DateTime(2024, 5, 6, 0, 5).Format("hh:mm tt"), "12:05 AM");

  DateNames german = DateNames::English();
  // Counted from zero, so 4 is May.
  german.months[4] = "Mai";
  EXPECT_EQ(time.Format("d. MMMM", german), "6. Mai");
}

// An offset is taken off to get UTC: 07:08 at -0330 becomes 10:38. Fractions beyond seven digits
// are cut. With slashes the month comes before the day, unless the year leads. A bare number is
// seconds or, when as long as 1714979289500, milliseconds. An offset that leads before the year 1
// stops there.
TEST(DateTimeTest, ReadsServerForms) {
  const struct {
    const char *text, *utc;
  } cases[] = {
      {"2024-05-06T07:08:09Z", "2024-05-06T07:08:09Z"},
      {"2024-05-06T07:08:09.1234567Z", "2024-05-06T07:08:09.1234567Z"},
      {"2024-05-06T07:08:09.123456789+02:00", "2024-05-06T05:08:09.1234567Z"},
      {"2024-05-06 07:08:09 -0330", "2024-05-06T10:38:09Z"},
      {"2024-05-06 07:08", "2024-05-06T07:08:00Z"},
      {" 2024-05-06 ", "2024-05-06T00:00:00Z"},
      {"2024/5/6", "2024-05-06T00:00:00Z"},
      {"05/06/2024 07:08:09", "2024-05-06T07:08:09Z"},
      {"5/6/2024 12:08:09 AM", "2024-05-06T00:08:09Z"},
      {"5/6/2024 1:08:09 pm", "2024-05-06T13:08:09Z"},
      {"Mon, 06 May 2024 07:08:09 GMT", "2024-05-06T07:08:09Z"},
      {"1714979289", "2024-05-06T07:08:09Z"},
      {"1714979289500", "2024-05-06T07:08:09.5Z"},
      {"0001-01-01T00:00:00+05:00", "0001-01-01T00:00:00Z"},
  };
  for (const auto& c : cases) {
    DateTime time;
    EXPECT_TRUE(FromText(c.text, time)) << c.text;
    EXPECT_EQ(ToText(time), c.utc) << c.text;
  }
  for (const char* text :
       {"", "soon", "2024-13-01", "2023-02-29", "2024-05-06T", "2024-05-06T25:00:00Z",
        "2024-05-06T07:08:09Zx", "2024-05-06T07:08:09+", "13:00 PM", "5/6", "0000-01-01",
        "2024-05-06T07:08:09.Z", "2024-05-06 13:00 PM", ", ", "Mon, 06 Abc 2024 07:08:09 GMT"}) {
    // Starts with a date of its own, to show that a failed reading leaves it alone.
    DateTime time(2000, 1, 1);
    EXPECT_FALSE(FromText(text, time)) << text;
    EXPECT_EQ(time, DateTime(2000, 1, 1));
  }
}

TEST(DateTimeTest, ReadsBackWhatItWrites) {
  // The fixed start value gives the same dates in each run, so a failure can be repeated.
  StableRandom random(9);
  for (int i = 0; i < 5000; ++i) {
    const auto ticks = static_cast<int64_t>(random.Next() % DateTime::Latest().ticks());
    const DateTime time = DateTime::FromTicks(ticks);
    DateTime readTime;
    ASSERT_TRUE(FromText(ToText(time), readTime));
    ASSERT_EQ(readTime, time);
    ASSERT_EQ(DateTime(time.year(), time.month(), time.day()) + time.timeOfDay(), time);

    // Half of the spans are negative and a million times shorter, at most a few days, so that
    // small ones with a sign are read as well.
    const TimeSpan span = TimeSpan::FromTicks(random.Chance(0.5) ? ticks : -ticks / 1000000);
    TimeSpan readSpan;
    ASSERT_TRUE(FromText(ToText(span), readSpan)) << ToText(span);
    ASSERT_EQ(readSpan, span);
  }
}

TEST(DateTimeTest, SpansHaveParts) {
  const TimeSpan span = TimeSpan::FromDays(3) + TimeSpan::FromSeconds(4 * 3600 + 5 * 60 + 6.5);
  EXPECT_EQ(ToText(span), "3.04:05:06.5");
  EXPECT_EQ(ToText(-TimeSpan::FromMinutes(90)), "-01:30:00");
  EXPECT_EQ(span.Format("d'd' h'h'"), "3d 4h");
  // Takes only the hours within the day. The three days are dropped, not added to the hours.
  EXPECT_EQ(span.Format("hh:mm:ss"), "04:05:06");
  // Three days and four hours are 76 hours.
  EXPECT_DOUBLE_EQ(span.totalHours(), 76 + 5 / 60.0 + 6.5 / 3600);
  EXPECT_EQ((span * 2).days(), 6);
  for (const char* text : {"", "1.", "x.01:00:00", "25:00:00", "1.2.03:04:05"}) {
    TimeSpan read;
    EXPECT_FALSE(FromText(text, read)) << text;
  }
}
