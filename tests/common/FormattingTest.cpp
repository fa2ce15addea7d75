// How amounts, places, codes and times left are written.

#include "common/Base36.h"
#include "common/ClockText.h"
#include "common/GenericStringExtentions.h"
#include "common/MetricSystem.h"
#include "common/NumberAbbreviation.h"
#include "common/Ordinal.h"

#include <gtest/gtest.h>
#include <limits>

TEST(MetricSystem, ShortensToSignificantFigures) {
  // Halves go to the even digit: 1.985 becomes 1.98, yet 1.995 becomes 2. The unit is picked
  // before rounding, so 999999 reads 1000K and not 1M. Numbers below 1000, negative ones included,
  // are written whole, and past the last unit the figure just grows, as in 1000S.
  const std::pair<const char*, const char*> cases[] = {
      {"0", "0"},           {"0.4", "0"},         {"-1500", "-1500"}, {"999", "999"},
      {"1000", "1K"},       {"1050", "1.05K"},    {"1234", "1.23K"},  {"1985", "1.98K"},
      {"1995", "2K"},       {"12345", "12.3K"},   {"123456", "123K"}, {"999999", "1000K"},
      {"1234567", "1.23M"}, {"5000000000", "5B"}, {"1500.5", "1.5K"}, {"1000000000000", "1T"},
      {"1e26", "100S"},     {"1e27", "1000S"},
  };
  for (const auto& [number, text] : cases)
    EXPECT_EQ(MetricSystem::Abbreviate(Decimal(number)), text) << number;

  // With false as the third argument digits are cut off, where rounding 1.999 would give 2K.
  EXPECT_EQ(MetricSystem::Abbreviate(1999, 3, false), "1.99K");
  EXPECT_EQ(MetricSystem::Abbreviate(1234, 2), "1.2K");
  // The fifth argument is the amount from which shortening starts; 12345 lies below 100000 and
  // stays whole.
  EXPECT_EQ(MetricSystem::Abbreviate(12345, 3, true, false, 100000), "12345");
  EXPECT_EQ(MetricSystem::Abbreviate(1234, 3, true, false, 1000, false, true), "1.23 K");
  // The fourth argument colours the unit, by default in square-bracket tags. The sixth switches to
  // color tags, and the space asked for by the seventh then falls inside them.
  EXPECT_EQ(MetricSystem::Abbreviate(1234, 3, true, true), "1.23[aca4f4]K[-]");
  EXPECT_EQ(MetricSystem::Abbreviate(1234, 3, true, true, 1000, true, true),
            "1.23<color=#aca4f4> K</color>");
}

TEST(MetricSystem, Colours) {
  // Zero gets the default colour, while other amounts too small for a unit get black.
  EXPECT_EQ(MetricSystem::GetMetricColor(0), Color());
  EXPECT_EQ(MetricSystem::GetMetricColor(500), Color::Hex(0));
  EXPECT_EQ(MetricSystem::GetMetricColor(1500), Color::Hex(0xaca4f4));
  EXPECT_EQ(MetricSystem::HexToColor("ff8000"), Color::Hex(0xff8000));
  // Alpha is lost on the way to text, and the digits come out in capitals.
  EXPECT_EQ(MetricSystem::ColorToHex(Color::Hex(0xff8000, 0.5f)), "FF8000");
}

TEST(NumberAbbreviation, KeepsOneDecimalPlace) {
  // One decimal is kept even when it is zero. Here 1.25 goes up to 1.3, so halves are not rounded
  // to even as in MetricSystem. Negative amounts stay unshortened.
  const std::pair<const char*, const char*> cases[] = {
      {"999", "999"},         {"1500", "1.5K"},    {"1000", "1.0K"},  {"999950", "1000.0K"},
      {"2500000000", "2.5B"}, {"1250000", "1.3M"}, {"-5000", "-5000"}};
  for (const auto& [number, text] : cases)
    EXPECT_EQ(NumberAbbreviation::GetNumber(Decimal(number)), text);
}

TEST(Ordinal, EnglishEndings) {
  // 11, 13 and 111 take "th" although they end in 1 or 3, while 101 goes by its last digit. Below
  // zero the ending is "th" throughout.
  const std::pair<int, const char*> cases[] = {{0, "0th"},
                                               {1, "1st"},
                                               {2, "2nd"},
                                               {3, "3rd"},
                                               {11, "11th"},
                                               {13, "13th"},
                                               {21, "21st"},
                                               {111, "111th"},
                                               {101, "101st"},
                                               {1002, "1,002nd"},
                                               {-1, "-1th"},
                                               {-100, "-100th"},
                                               {1234567, "1,234,567th"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(Ordinal::GetOrdinalFormat(number), text);
}

TEST(Base36, GoesThereAndBack) {
  // -71 is -(1 * 36 + 35), hence -1Z. The lowest value has a magnitude one above the highest, so
  // it can't be negated within 64 bits and needs its own case.
  const std::pair<int64_t, const char*> cases[] = {
      {0, "0"},
      {35, "Z"},
      {36, "10"},
      {-71, "-1Z"},
      {std::numeric_limits<int64_t>::max(), "1Y2P0IJ32E8E7"},
      {std::numeric_limits<int64_t>::min(), "-1Y2P0IJ32E8E8"}};
  for (const auto& [number, code] : cases) {
    EXPECT_EQ(Base36::Encode(number), code);
    EXPECT_EQ(Base36::Decode(code), number);
  }
  // Spaces around a code and the case of its letters don't matter.
  EXPECT_EQ(Base36::Decode(" a1 "), Base36::Decode("A1"));
}

TEST(Base36, SaysWhyACodeIsNone) {
  // The messages quote the code after trimming and capitalising, which is why two spaces are
  // reported as an empty pair of quotes, unlike a truly empty string. The last two codes lie just
  // one beyond either end of the 64-bit range.
  const std::pair<const char*, const char*> cases[] = {
      {"", "An empty string was passed."},
      {"  ", "Invalid value: \"\"."},
      {"-", "Invalid value: \"-\"."},
      {"a+b", "Invalid value: \"A+B\"."},
      {"1Y2P0IJ32E8E8",
       "Value \"1Y2P0IJ32E8E8\" would overflow since it's greater than long.MaxValue."},
      {"-1Y2P0IJ32E8E9",
       "Value \"-1Y2P0IJ32E8E9\" would overflow since it's less than long.MinValue."}};
  for (const auto& [code, reason] : cases) {
    std::string error;
    EXPECT_FALSE(Base36::Decode(code, &error));
    EXPECT_EQ(error, reason);
  }
}

TEST(GenericStringExtentions, TimeLeft) {
  // Hours appear from 3600 seconds on and run past 24, so 88200 seconds read 24:30:00. Negative
  // times show as zero.
  const std::pair<double, const char*> cases[] = {{245, "04:05"},      {3599, "59:59"},
                                                  {3600, "01:00:00"},  {-90, "00:00"},
                                                  {88200, "24:30:00"}, {360000, "100:00:00"}};
  for (const auto& [seconds, text] : cases)
    EXPECT_EQ(GenericStringExtentions::ToString(TimeSpan::FromSeconds(seconds)), text);
  // With false, whole days are split off in front of a dot: 26 hours are 1 day and 2 hours.
  EXPECT_EQ(GenericStringExtentions::ToString(TimeSpan::FromHours(26), false), "1.02:00:00");
}

TEST(ClockText, HoursGoBeyondADayAndNothingIsBelowNothing) {
  // 26 hours, 3 minutes and 4 seconds; Days() takes 24 of the hours as one day, and Short() keeps
  // the two largest units.
  const TimeSpan left = TimeSpan::FromSeconds(26 * 3600 + 184);
  EXPECT_EQ(ClockText::Hours(left), "26:03:04");
  EXPECT_EQ(ClockText::Days(left), "01:02:03:04");
  EXPECT_EQ(ClockText::Short(left), "1d 2h");
  EXPECT_EQ(ClockText::Hours(TimeSpan::FromSeconds(-5)), "00:00:00");
  EXPECT_EQ(ClockText::Days(TimeSpan::FromSeconds(-5)), "00:00:00:00");
}
