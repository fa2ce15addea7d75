/*
 * Exact decimal arithmetic on a whole coefficient of up to 96 bits, a number of decimal places and
 * a sign. Operators work on the coefficients as integers, in Wide where 128 bits are too few, and
 * most results pass through DecimalMath::Fit, which drops and rounds digits until they fit. A
 * result too large even without places is logged and becomes the largest number of its sign. Make
 * builds the results and keeps zero free of a minus sign, which comparison depends on.
 */
#include "engine/data/Decimal.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

namespace {

using UInt128 = unsigned __int128;

constexpr int kMostPlaces = 28;
constexpr UInt128 kLargest = (UInt128{1} << 96) - 1;

constexpr auto kPowersOfTen = [] {
  std::array<UInt128, kMostPlaces + 1> powers{1};
  for (size_t i = 1; i < powers.size(); ++i) powers[i] = powers[i - 1] * 10;
  return powers;
}();

// The exponent must lie from 0 to kMostPlaces; it is not checked. Even the largest power is below
// 2^96 and so may serve as a factor in Wide::Product.
UInt128 PowerOfTen(int exponent) {
  return kPowersOfTen[static_cast<size_t>(exponent)];
}

// Room for the product of two coefficients: 192 bits.
struct Wide {
  // The high half must stay first, because the defaulted comparison goes by the order of the
  // fields.
  UInt128 high = 0, low = 0;

  static Wide Product(UInt128 a, UInt128 b) {
    const auto lowOf = [](UInt128 x) { return UInt128{static_cast<uint64_t>(x)}; };
    const UInt128 bottom = lowOf(a) * lowOf(b);
    // Neither factor may exceed 96 bits. Their upper halves are then below 2^32, so this sum stays
    // below 2^97 and loses no carry.
    const UInt128 middle = lowOf(a) * (b >> 64) + (a >> 64) * lowOf(b);
    const UInt128 low = bottom + (middle << 64);
    // A sum smaller than one of its parts has wrapped round, and that carry belongs to the high
    // half.
    return {(a >> 64) * (b >> 64) + (middle >> 64) + (low < bottom), low};
  }

  Wide operator+(const Wide& o) const {
    const UInt128 sum = low + o.low;
    return {high + o.high + (sum < low), sum};
  }
  // The number taken off must not be the greater one; addition compares first and swaps them if
  // needed.
  Wide operator-(const Wide& o) const { return {high - o.high - (low < o.low), low - o.low}; }
  auto operator<=>(const Wide&) const = default;

  bool Fits() const { return high == 0 && low <= kLargest; }
  int bits() const {
    const auto bitsOf = [](uint64_t x) { return x ? 64 - __builtin_clzll(x) : 0; };
    // Looking at 64 bits of the high half is enough, as a product of two 96-bit numbers ends below
    // 2^192.
    if (high) return 128 + bitsOf(static_cast<uint64_t>(high));
    const auto upper = static_cast<uint64_t>(low >> 64);
    return upper ? 64 + bitsOf(upper) : bitsOf(static_cast<uint64_t>(low));
  }

  // Leaves the quotient here and gives the remainder.
  uint64_t Divide(uint64_t by) {
    // Long division with 64-bit digits. Each remainder is smaller than the divisor, so moved up by
    // 64 bits it still fits beside the next digit, and each partial quotient fits into 64 bits.
    UInt128 rest = high % by;
    high /= by;
    const UInt128 upper = rest << 64 | low >> 64;
    rest = upper % by;
    const UInt128 lower = rest << 64 | static_cast<uint64_t>(low);
    low = (upper / by) << 64 | lower / by;
    return static_cast<uint64_t>(lower % by);
  }
};

// Whether a quotient goes up when this remainder is left of this divisor.
bool HalfToEvenGoesUp(UInt128 rest, UInt128 divisor, bool odd) {
  return rest * 2 > divisor || (rest * 2 == divisor && odd);
}

}  // namespace

struct DecimalMath {
  static UInt128 Coefficient(const Decimal& d) { return UInt128{d.high_} << 64 | d.low_; }

  static Decimal Make(UInt128 coefficient, int scale, bool negative) {
    Decimal d;
    d.low_ = static_cast<uint64_t>(coefficient);
    // Keeps only 32 bits of the upper part, so the coefficient must not exceed kLargest.
    d.high_ = static_cast<uint32_t>(coefficient >> 64);
    d.scale_ = static_cast<uint8_t>(scale);
    d.negative_ = negative && coefficient != 0;
    return d;
  }

  // value / 10^scale with as many places as there is room for; nothing when it is too large.
  // `more`: the true value is slightly above.
  static std::optional<Decimal> Fit(Wide value, int64_t scale, bool negative, bool more = false) {
    uint64_t rest = 0, divisor = 1;  // of the last digits dropped
    while (!value.Fits() || scale > kMostPlaces) {
      // No places are left to drop, so the whole part itself is too large.
      if (scale <= 0) return std::nullopt;
      // Only the last digits dropped decide the rounding. That earlier ones were not all zero is
      // remembered here, or a value just above a half would pass for an exact half.
      more |= rest != 0;
      rest = 0;
      // A tiny number has lost all its digits. Stopping here spares one round for every further 19
      // places of a huge scale.
      if (value == Wide{}) {
        scale = kMostPlaces;
        break;
      }
      // Never more digits than must go: the size in bits tells a safe number of them.
      const int64_t tooWide = (value.bits() - 97) * 30103 / 100000;
      // At least one digit goes each time, so the loop ends. No more than scale can go, since only
      // decimal places may be dropped, and 19 is the limit because 10^19 is the largest power of
      // ten in 64 bits.
      const int64_t digits =
          std::min({std::max({int64_t{1}, tooWide, scale - kMostPlaces}), scale, int64_t{19}});
      divisor = static_cast<uint64_t>(PowerOfTen(static_cast<int>(digits)));
      rest = value.Divide(divisor);
      scale -= digits;
    }
    const bool odd = value.low & 1;
    // With `more`, what looks like an exact half is really above it and goes up even when the last
    // digit is even.
    if (HalfToEvenGoesUp(rest, divisor, odd || more)) {
      value = value + Wide{0, 1};
      // Rounding up kLargest makes it one too large, so one more digit has to go, if there is a
      // place left.
      if (!value.Fits()) return Fit(value, scale, negative);
    }
    return Make(value.low, static_cast<int>(scale), negative);
  }

  static Decimal Saturated(bool negative) {
    Log::Error("A decimal number grew too large");
    return Make(kLargest, 0, negative);
  }

  // Both coefficients as if written with the same number of places.
  static std::pair<Wide, Wide> Align(const Decimal& a, const Decimal& b) {
    const int scale = std::max(a.scale_, b.scale_);
    // A coefficient times a power of ten stays within 192 bits, so nothing is rounded: 1.5 and
    // 0.25 become 150 and 25.
    return {Wide::Product(Coefficient(a), PowerOfTen(scale - a.scale_)),
            Wide::Product(Coefficient(b), PowerOfTen(scale - b.scale_))};
  }
};

Decimal::Decimal(std::string_view text) {
  if (!FromText(text, *this)) Log::Error("Not a decimal number: ", text);
}

Decimal::Decimal(double value) {
  if (std::isnan(value)) {
    Log::Error("A decimal number was made from no number");
  } else if (!FromText(ToText(value), *this)) {
    *this = DecimalMath::Saturated(value < 0);
  }
}

Decimal Decimal::Largest() {
  return DecimalMath::Make(kLargest, 0, false);
}

Decimal Decimal::operator-() const {
  return DecimalMath::Make(DecimalMath::Coefficient(*this), scale_, !negative_);
}

Decimal Decimal::Abs() const {
  return negative_ ? -*this : *this;
}

Decimal Decimal::operator+(const Decimal& o) const {
  // Nearly all sums are this simple, and a slot machine weighs a hundred thousand of them at once.
  if (Decimal sum = *this; scale_ == o.scale_ && negative_ == o.negative_ && !high_ && !o.high_ &&
                           !__builtin_add_overflow(low_, o.low_, &sum.low_))
    return sum;
  const auto [a, b] = DecimalMath::Align(*this, o);
  const int scale = std::max(scale_, o.scale_);
  // With different signs the larger size gives the sign and the smaller is taken from it: 5 + -7
  // is 7 - 5 with a minus.
  const bool negative = negative_ == o.negative_ || a >= b ? negative_ : o.negative_;
  const Wide sum = negative_ == o.negative_ ? a + b : a >= b ? a - b : b - a;
  const auto result = DecimalMath::Fit(sum, scale, negative);
  return result ? *result : DecimalMath::Saturated(negative);
}

Decimal Decimal::operator*(const Decimal& o) const {
  const bool negative = negative_ != o.negative_;
  // The places add up, so 1.50 * 2.0 is 3.000. There may be up to 56 of them, which Fit rounds to
  // 28.
  const auto result =
      DecimalMath::Fit(Wide::Product(DecimalMath::Coefficient(*this), DecimalMath::Coefficient(o)),
                       scale_ + o.scale_, negative);
  return result ? *result : DecimalMath::Saturated(negative);
}

Decimal Decimal::operator/(const Decimal& o) const {
  const UInt128 divisor = DecimalMath::Coefficient(o);
  if (divisor == 0) {
    Log::Error("A decimal number was divided by zero");
    return {};
  }
  const bool negative = negative_ != o.negative_;
  UInt128 quotient = DecimalMath::Coefficient(*this) / divisor;
  UInt128 rest = DecimalMath::Coefficient(*this) % divisor;
  int scale = scale_ - o.scale_;
  bool longer = false;

  // Long division, up to nine digits at a time, until it comes out even or there is no more room.
  while (rest != 0 || scale < 0) {
    // A negative scale is brought up to 0 first, since a Decimal can't have fewer than no places:
    // 6 / 0.5 starts as 6 / 5 with scale -1 and becomes 12 with scale 0. Nine digits at most keep
    // the products below within 128 bits.
    int digits = std::min(9, scale < 0 ? -scale : kMostPlaces - scale);
    const auto longerBy = [&](int count) {
      return quotient * PowerOfTen(count) + rest * PowerOfTen(count) / divisor;
    };
    while (digits > 0 && longerBy(digits) > kLargest) --digits;
    // Either all places are used or one more digit would not fit into the coefficient.
    if (digits == 0) break;
    quotient = longerBy(digits);
    rest = rest * PowerOfTen(digits) % divisor;
    scale += digits;
    longer = true;
  }
  // The quotient ran out of room before reaching its whole part, so it is too large.
  if (scale < 0) return DecimalMath::Saturated(negative);
  if (HalfToEvenGoesUp(rest, divisor, quotient & 1)) ++quotient;
  // Takes back zeros from steps of nine digits: 1 / 8 comes out as 125000000 with nine places and
  // ends as 0.125. A division that needed no further digits keeps its places, so 1.00 / 1 stays
  // 1.00.
  while (longer && scale > 0 && quotient % 10 == 0) {
    quotient /= 10;
    --scale;
  }
  const auto result = DecimalMath::Fit({0, quotient}, scale, negative);
  return result ? *result : DecimalMath::Saturated(negative);
}

Decimal Decimal::operator%(const Decimal& o) const {
  const UInt128 divisor = DecimalMath::Coefficient(o);
  if (divisor == 0) {
    Log::Error("A decimal number was divided by zero");
    return {};
  }
  if (scale_ > o.scale_) {
    const Wide aligned = Wide::Product(divisor, PowerOfTen(scale_ - o.scale_));
    // The divisor is then larger than any coefficient, so this number is its own remainder.
    if (!aligned.Fits()) return *this;
    return DecimalMath::Make(DecimalMath::Coefficient(*this) % aligned.low, scale_, negative_);
  }
  UInt128 rest = DecimalMath::Coefficient(*this) % divisor;
  // Appends the missing places in steps, taking the remainder each time so that the product fits
  // into 128 bits. 1 % 0.3 goes from 1 to 10 % 3 = 1 with one place, 0.1. The sign is that of the
  // left number.
  for (int left = o.scale_ - scale_; left > 0; left -= 9) {
    rest = rest * PowerOfTen(std::min(left, 9)) % divisor;
  }
  return DecimalMath::Make(rest, o.scale_, negative_);
}

std::strong_ordering Decimal::operator<=>(const Decimal& o) const {
  if (negative_ != o.negative_) {
    return negative_ ? std::strong_ordering::less : std::strong_ordering::greater;
  }
  const auto [a, b] = DecimalMath::Align(*this, o);
  // Of two negative numbers the one with the larger size is less, hence the swap.
  return negative_ ? b <=> a : a <=> b;
}

Decimal Decimal::Round(int places, Rounding rounding) const {
  places = std::max(places, 0);
  // Never adds places: 1.5 rounded to three stays 1.5.
  if (places >= scale_) return *this;
  const UInt128 divisor = PowerOfTen(scale_ - places);
  const UInt128 whole = DecimalMath::Coefficient(*this) / divisor;
  const UInt128 rest = DecimalMath::Coefficient(*this) % divisor;
  bool up = false;
  switch (rounding) {
    case Rounding::HalfToEven:
      up = HalfToEvenGoesUp(rest, divisor, whole & 1);
      break;
    case Rounding::HalfAwayFromZero:
      up = rest * 2 >= divisor;
      break;
    case Rounding::Down:
      // Only the size is rounded here, so going down makes a negative number larger in size: -1.5
      // becomes -2. Up is the mirror image.
      up = negative_ && rest != 0;
      break;
    case Rounding::Up:
      up = !negative_ && rest != 0;
      break;
    case Rounding::TowardZero:
      break;
  }
  return DecimalMath::Make(whole + up, places, negative_);
}

int64_t Decimal::ToLong() const {
  constexpr int64_t kLow = std::numeric_limits<int64_t>::min();
  constexpr int64_t kHigh = std::numeric_limits<int64_t>::max();
  const UInt128 size = DecimalMath::Coefficient(*this) / PowerOfTen(scale_);
  // The negative side reaches one further, to -2^63.
  if (size > static_cast<uint64_t>(kHigh) + negative_) {
    Log::Error("Too large for a whole number: ", *this);
    return negative_ ? kLow : kHigh;
  }
  const auto bits = static_cast<uint64_t>(size);
  // Negated without a sign, because -2^63 has no positive counterpart in int64_t.
  return static_cast<int64_t>(negative_ ? 0 - bits : bits);
}

int Decimal::ToInt() const {
  const int64_t wide = ToLong();
  const int64_t value =
      std::clamp<int64_t>(wide, std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
  if (value != wide) Log::Error("Too large for a whole number: ", *this);
  return static_cast<int>(value);
}

double Decimal::ToDouble() const {
  // Both exact as double, so the one division rounds right; else the text reader does.
  constexpr int kExactPlaces = 22;
  // 10^22 is the largest power of ten that a double holds exactly.
  if (high_ == 0 && low_ < uint64_t{1} << 53 && scale_ <= kExactPlaces) {
    const double size = static_cast<double>(low_) / static_cast<double>(PowerOfTen(scale_));
    return negative_ ? -size : size;
  }
  double value = 0;
  FromText(ToText(*this), value);
  return value;
}

std::string ToText(const Decimal& value) {
  constexpr size_t kLowerDigits = 18;
  const UInt128 coefficient = DecimalMath::Coefficient(value);
  // A coefficient has up to 29 digits. Split at 18, both parts fit into 64 bits.
  const UInt128 split = PowerOfTen(kLowerDigits);
  std::string digits = ToText(static_cast<uint64_t>(coefficient % split));
  if (coefficient >= split) {
    // The lower part loses its leading zeros as a number, and they have to come back before the
    // upper part is put in front.
    digits.insert(0, kLowerDigits - digits.size(), '0');
    digits.insert(0, ToText(static_cast<uint64_t>(coefficient / split)));
  }
  if (const size_t places = value.scale_; places > 0) {
    // Makes sure of a digit before the point: 5 with two places becomes "005" and then "0.05".
    if (digits.size() <= places) digits.insert(0, places + 1 - digits.size(), '0');
    digits.insert(digits.size() - places, 1, '.');
  }
  if (value.negative_) digits.insert(0, 1, '-');
  return digits;
}

bool FromText(std::string_view text, Decimal& value) {
  const std::string trimmed = Trim(text);
  text = trimmed;
  const bool negative = text.starts_with('-');
  if (negative || text.starts_with('+')) text.remove_prefix(1);

  int exponent = 0;
  if (const size_t mark = text.find_first_of("eE"); mark != text.npos) {
    if (!FromText(text.substr(mark + 1), exponent)) return false;
    text = text.substr(0, mark);
  }

  // More digits than can ever count only tell that the value is slightly larger.
  constexpr UInt128 kEnough = kPowersOfTen[28] * kPowersOfTen[9];
  UInt128 digits = 0;
  int64_t scale = -int64_t{exponent};
  bool any = false, fraction = false, more = false;
  for (const char c : text) {
    if (c == '.' && !fraction) {
      fraction = true;
    } else if (c < '0' || c > '9') {
      return false;
    } else {
      any = true;
      const bool counts = digits < kEnough;
      if (counts) digits = digits * 10 + static_cast<unsigned>(c - '0');
      more |= !counts && c != '0';
      // A digit behind the point adds a place. One that no longer counts takes a place away, which
      // before the point stands for a power of ten left out.
      scale += int{fraction} - int{!counts};
    }
  }
  if (!any) return false;
  for (; scale < 0 && digits != 0; ++scale) {
    // It could only grow from here, so it is too large; stopping also keeps the product from
    // overflowing. A zero skips the loop, however large its exponent.
    if (digits > kLargest) return false;
    digits *= 10;
  }
  const auto read = DecimalMath::Fit({0, digits}, std::max<int64_t>(scale, 0), negative, more);
  if (read) value = *read;
  return read.has_value();
}
