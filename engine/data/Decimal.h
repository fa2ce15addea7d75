#pragma once
// An exact decimal number of 28 digits, for all money: 0.1 + 0.2 is 0.3. It remembers how many
// places it was written with (1.10 stays "1.10", yet equals 1.1). What cannot be held exactly is
// rounded to the last digit, halves to even.
//
// A result too large stops at the largest value, a division by zero gives zero; both log an error.
// std::min and std::max work as usual.

#include <compare>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

enum class Rounding { HalfToEven, HalfAwayFromZero, Down, Up, TowardZero };

class Decimal {
 public:
  constexpr Decimal() = default;
  template <std::integral T>
  constexpr Decimal(T value)
      : low_(value < 0 ? uint64_t{0} - static_cast<uint64_t>(value) : static_cast<uint64_t>(value)),
        negative_(value < 0) {}
  explicit Decimal(double value);           // 0.1 gives 0.1
  explicit Decimal(std::string_view text);  // for constants; logs an error when it is no number
  explicit Decimal(const char* text) : Decimal(std::string_view(text)) {}
  static Decimal Largest();

  Decimal operator-() const;
  Decimal operator+(const Decimal& o) const;
  Decimal operator-(const Decimal& o) const { return *this + -o; }
  Decimal operator*(const Decimal& o) const;
  Decimal operator/(const Decimal& o) const;
  Decimal operator%(const Decimal& o) const;  // has the sign of the left side
  Decimal& operator+=(const Decimal& o) { return *this = *this + o; }
  Decimal& operator-=(const Decimal& o) { return *this = *this - o; }
  Decimal& operator*=(const Decimal& o) { return *this = *this * o; }
  Decimal& operator/=(const Decimal& o) { return *this = *this / o; }

  std::strong_ordering operator<=>(const Decimal& o) const;
  bool operator==(const Decimal& o) const { return (*this <=> o) == 0; }

  Decimal Round(int places = 0, Rounding rounding = Rounding::HalfToEven) const;
  Decimal Floor() const { return Round(0, Rounding::Down); }
  Decimal Ceiling() const { return Round(0, Rounding::Up); }
  Decimal Truncate() const { return Round(0, Rounding::TowardZero); }
  Decimal Abs() const;
  bool IsWhole() const { return *this == Truncate(); }
  int places() const { return scale_; }

  // Without the fraction; stops at the ends of the type, with an error in the log.
  int64_t ToLong() const;
  int ToInt() const;
  double ToDouble() const;

  // Plain digits and a point. Reading also takes an exponent ("1.5e3"), but no thousands marks.
  friend std::string ToText(const Decimal& value);
  friend bool FromText(std::string_view text, Decimal& value);

 private:
  friend struct DecimalMath;

  // (high_ * 2^64 + low_) / 10^scale_
  uint64_t low_ = 0;
  uint32_t high_ = 0;
  uint8_t scale_ = 0;  // 0 to 28
  bool negative_ = false;
};
