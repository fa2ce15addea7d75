/*
 * Checks a decimal number with at most 28 places and a largest value of 2^96 - 1. Results are
 * mostly compared as text, because == sees no difference between 1.1 and 1.10 while the text keeps
 * the places. Random sums and products test the rules of arithmetic where nothing has to be
 * rounded. What can't be calculated is logged and gives a bound or zero, whereas FromText just
 * returns false.
 */
#include "engine/data/Decimal.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"

#include <gtest/gtest.h>
#include <limits>

// 2^96 - 1. It is odd, which matters where a half is rounded to the even neighbour.
static const std::string kMost = "79228162514264337593543950335";

TEST(DecimalTest, Calculates) {
  // Sums keep the longer row of places and products add them up, so 1.10 * 2.0 is 2.200. What
  // doesn't fit is rounded with halves to even: ...334 + 0.5 stays, ...333 + 0.5 goes up to
  // ...334. In the last place 1 * 0.5 gives 0, but 3 * 0.5 gives 2. A remainder takes the sign of
  // the first number.
  const struct {
    std::string a;
    char operation;
    std::string b, result;
  } cases[] = {
      {"0.1", '+', "0.2", "0.3"},
      {"1.10", '+', "1", "2.10"},
      {"1.10", '-', "2.1", "-1.00"},
      {"18446744073709551615", '+', "1", "18446744073709551616"},
      {"-5", '+', "5.00", "0.00"},
      {"7000000000000000000000000000", '+', "0.5", "7000000000000000000000000000.5"},
      {"9999999999999999999999999999", '+', "0.5", "10000000000000000000000000000"},
      {"79228162514264337593543950334", '+', "0.5", "79228162514264337593543950334"},
      {"79228162514264337593543950333", '+', "0.5", "79228162514264337593543950334"},
      {kMost, '-', "0.4999", kMost},
      {"1.10", '*', "2.0", "2.200"},
      {"-0.5", '*', "0", "0.0"},
      {"0.0000000000000000000000000001", '*', "0.5", "0.0000000000000000000000000000"},
      {"0.0000000000000000000000000003", '*', "0.5", "0.0000000000000000000000000002"},
      {"12345678901234567890.12345678", '*', "9.8765432109876543210987654321",
       "121932631137021795226.18503264"},
      {"10", '/', "4", "2.5"},
      {"1.00", '/', "2", "0.50"},
      {"1", '/', "3", "0.3333333333333333333333333333"},
      {"-2", '/', "3", "-0.6666666666666666666666666667"},
      {"100", '/', "0.001", "100000"},
      {kMost, '/', "10", "7922816251426433759354395033.5"},
      {"7", '%', "2.50", "2.00"},
      {"-7.5", '%', "2", "-1.5"},
      {"0.1", '%', kMost, "0.1"},
      {kMost, '%', "0.0000000000000000000000000007", "0.0000000000000000000000000000"},
  };
  for (const auto& c : cases) {
    const Decimal a(c.a), b(c.b);
    const Decimal result = c.operation == '+'   ? a + b
                           : c.operation == '-' ? a - b
                           : c.operation == '*' ? a * b
                           : c.operation == '/' ? a / b
                                                : a % b;
    EXPECT_EQ(ToText(result), c.result) << c.a << c.operation << c.b;
  }
}

TEST(DecimalTest, SumsAreExactWhateverTheOrder) {
  StableRandom random(5);
  for (int i = 0; i < 5000; ++i) {
    // Whole numbers over 100 or 8 have at most three places, and their products six. With at most
    // 17 digits before the point, that stays within 28 digits, so equality may be exact.
    const auto amount = [&] {
      return Decimal(random.FromTo(-1'000'000'000, 1'000'000'000)) /
             Decimal(random.Chance(0.5) ? 100 : 8);
    };
    const Decimal a = amount(), b = amount(), c = amount();
    ASSERT_EQ(a + b + c, c + b + a);
    ASSERT_EQ(a * (b + c), a * b + a * c);
    ASSERT_EQ(a + b - b, a);
    // Division by zero is reported and gives 0, with which the rule below wouldn't hold.
    if (b != 0) {
      // The quotient cut to a whole number, times b, plus the remainder gives a again, also with
      // negative numbers, because both parts go toward zero.
      ASSERT_EQ((a / b).Truncate() * b + a % b, a) << ToText(a) << " " << ToText(b);
    }
  }
}

TEST(DecimalTest, Compares) {
  EXPECT_EQ(Decimal("1.10"), Decimal("1.1"));
  EXPECT_EQ(Decimal("-0.00"), 0);
  EXPECT_LT(Decimal("-2"), Decimal("-1.9"));
  // As plain integers, -1 would turn into a huge unsigned number and this would be false.
  EXPECT_LT(Decimal(-1), 0u);
  EXPECT_GT(Decimal(kMost), Decimal("0.0000000000000000000000000001"));
  // Both have the same digits and differ only in where the point is, so comparing digits alone
  // would call them equal.
  EXPECT_LT(-Decimal(kMost), Decimal("-7.9228162514264337593543950335"));
  EXPECT_EQ(std::max(Decimal("1.5"), Decimal(1)), Decimal("1.5"));
}

TEST(DecimalTest, Rounds) {
  // 1.005 lies exactly in the middle here, as it wouldn't in binary, so to even gives 1.00. The 1
  // behind it in 1.0051 is enough to go up. Asking for more places than there are adds none, and a
  // -0.4 that becomes zero loses its sign.
  const struct {
    const char* value;
    int places;
    const char *toEven, *away, *down, *up, *towardZero;
  } cases[] = {
      {"2.5", 0, "2", "3", "2", "3", "2"},
      {"-2.5", 0, "-2", "-3", "-3", "-2", "-2"},
      {"1.005", 2, "1.00", "1.01", "1.00", "1.01", "1.00"},
      {"1.0051", 2, "1.01", "1.01", "1.00", "1.01", "1.00"},
      {"-0.4", 0, "0", "0", "-1", "0", "0"},
      {"3.00", 0, "3", "3", "3", "3", "3"},
      {"1.5", 3, "1.5", "1.5", "1.5", "1.5", "1.5"},
  };
  for (const auto& c : cases) {
    const Decimal value(c.value);
    EXPECT_EQ(ToText(value.Round(c.places)), c.toEven) << c.value;
    EXPECT_EQ(ToText(value.Round(c.places, Rounding::HalfAwayFromZero)), c.away) << c.value;
    EXPECT_EQ(ToText(value.Round(c.places, Rounding::Down)), c.down) << c.value;
    EXPECT_EQ(ToText(value.Round(c.places, Rounding::Up)), c.up) << c.value;
    EXPECT_EQ(ToText(value.Round(c.places, Rounding::TowardZero)), c.towardZero) << c.value;
  }
}

TEST(DecimalTest, ReadsText) {
  const struct {
    // Digits beyond the 28th place still decide the rounding. A 5 alone after ...678 is a half and
    // goes to the even 8, but with a 1 far behind it the result is ...679. An exponent on zero has
    // no effect, however large it is.
    std::string text, result;
  } cases[] = {
      {" 1.10 ", "1.10"},
      {"-.5", "-0.5"},
      {"+5.", "5"},
      {"1.5e3", "1500"},
      {"1.5E-3", "0.0015"},
      {"0e99999", "0"},
      {"1e-999999999", "0.0000000000000000000000000000"},
      {kMost + ".4", kMost},
      {"0.12345678901234567890123456785", "0.1234567890123456789012345678"},
      {"0.123456789012345678901234567850000000000000000001", "0.1234567890123456789012345679"},
      {"0." + std::string(27, '0') + "1", "0." + std::string(27, '0') + "1"},
  };
  for (const auto& [text, result] : cases) {
    Decimal value;
    EXPECT_TRUE(FromText(text, value)) << text;
    EXPECT_EQ(ToText(value), result) << text;
  }
  for (const std::string text :
       {"", ".", "-", "1,5", "1.2.3", "--1", "1e", "e5", "1e2147483648", "1e29", "NaN"}) {
    // Starts at 7 to show that a refused text doesn't touch the value.
    Decimal value(7);
    EXPECT_FALSE(FromText(text, value)) << text;
    EXPECT_EQ(value, 7);
  }
  Decimal value;
  // With .4 it was rounded down to the largest value. The half goes up from the odd 5, which is
  // beyond it, so the text is refused.
  EXPECT_FALSE(FromText(kMost + ".5", value));
}

TEST(DecimalTest, MeetsOtherNumbers) {
  constexpr int64_t kLow = std::numeric_limits<int64_t>::min();
  // The lowest value has no positive counterpart in 64 bits, so negating it there on the way would
  // overflow.
  EXPECT_EQ(Decimal(kLow).ToLong(), kLow);
  EXPECT_EQ(Decimal("-2.9").ToInt(), -2);
  // Takes the short form of the double and not its exact binary value, which has many more digits.
  EXPECT_EQ(ToText(Decimal(0.1)), "0.1");
  EXPECT_EQ(ToText(Decimal(1e20)), "100000000000000000000");
  EXPECT_EQ(Decimal("1234.5678").ToDouble(), 1234.5678);
  EXPECT_EQ(Decimal("-0.1234567890123456789").ToDouble(), -0.1234567890123456789);
}

TEST(DecimalTest, WhatCannotBeIsReported) {
  const Decimal most = Decimal::Largest();
  const struct {
    const char* what;
    // Plain function pointers, so the lambdas capture nothing and get the largest value handed in.
    Decimal (*calculate)(Decimal);
    Decimal result;
  } cases[] = {
      {"too large", [](Decimal m) { return m + 1; }, most},
      {"too large", [](Decimal m) { return -m - 1; }, -most},
      {"too large", [](Decimal m) { return m * -2; }, -most},
      {"too large", [](Decimal m) { return m / Decimal("0.1"); }, most},
      {"too large", [](Decimal) { return Decimal(1e30); }, most},
      {"by zero", [](Decimal m) { return m / 0; }, 0},
      {"by zero", [](Decimal m) { return m % 0; }, 0},
      {"Not a decimal", [](Decimal) { return Decimal("x"); }, 0},
      {"no number", [](Decimal) { return Decimal(std::numeric_limits<double>::quiet_NaN()); }, 0},
      {"Too large", [](Decimal m) { return Decimal(m.ToInt()); }, 2147483647},
      {"Too large", [](Decimal m) { return Decimal((-m).ToLong()); },
       std::numeric_limits<int64_t>::min()},
  };
  for (const auto& c : cases) {
    // A new capture for each case, so a message from an earlier one can't pass for this one's.
    LogCapture log;
    EXPECT_EQ(c.calculate(most), c.result) << c.what;
    EXPECT_TRUE(log.Has(c.what)) << c.what;
  }
}
