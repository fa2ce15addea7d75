/*
 * Does calendar arithmetic on plain counts of ticks and turns them into text and back. Arithmetic
 * saturates at the ends of int64_t, and a DateTime is then clamped to its own range, so too large
 * a value ends at a limit instead of wrapping. Writing goes through FillPattern, which both Format
 * methods feed with their own fields. Reading goes through a Scanner that ReadDate, ReadTime and
 * ReadOffset use up in that order; the FromText functions write their result only after the whole
 * text has been accepted.
 */
#include "engine/data/DateTime.h"

#include "engine/data/Text.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace {

constexpr int64_t kSecond = TimeSpan::kTicksPerSecond;
constexpr int64_t kMillisecond = kSecond / 1000;
constexpr int64_t kDay = 86400 * kSecond;
constexpr int64_t kDaysToUnix = 719162;  // from 1 January of year 1 to 1970
constexpr int64_t kUnixEpoch = kDaysToUnix * kDay;
constexpr int64_t kLatest = 3652059 * kDay - 1;  // the last tick of year 9999
constexpr int64_t kLow = std::numeric_limits<int64_t>::min();
constexpr int64_t kHigh = std::numeric_limits<int64_t>::max();

// A sum can only overflow when both numbers have the same sign, so the sign of the first tells
// which end was passed.
int64_t AddSaturated(int64_t a, int64_t b) {
  int64_t sum;
  if (__builtin_add_overflow(a, b, &sum)) return a < 0 ? kLow : kHigh;
  return sum;
}

int64_t MultiplySaturated(int64_t a, int64_t b) {
  int64_t product;
  if (__builtin_mul_overflow(a, b, &product)) return (a < 0) == (b < 0) ? kHigh : kLow;
  return product;
}

// The limit lies just below 2^63, since llround has no defined result for what does not fit into
// 64 bits.
int64_t TicksOf(double ticks) {
  if (std::isnan(ticks)) return 0;
  if (std::abs(ticks) >= 9.2e18) return ticks < 0 ? kLow : kHigh;
  return std::llround(ticks);
}

// Plain division cuts toward zero, which would put moments before 1970 one unit too late. Half a
// second before 1970 is -5,000,000 ticks: the division gives 0, the negative remainder takes off
// one, and the result is second -1. The divisor must be positive.
int64_t FloorDivide(int64_t value, int64_t by) {
  return value / by - (value % by < 0);
}

std::chrono::year_month_day CalendarDay(int64_t ticks) {
  return std::chrono::sys_days(std::chrono::days(ticks / kDay - kDaysToUnix));
}

// The date must exist: the constructor clamps its parts before this and ReadDate checks them.
int64_t TicksOfDay(int year, int month, int day) {
  const std::chrono::year_month_day date(std::chrono::year(year),
                                         std::chrono::month(static_cast<unsigned>(month)),
                                         std::chrono::day(static_cast<unsigned>(day)));
  return (std::chrono::sys_days(date).time_since_epoch().count() + kDaysToUnix) * kDay;
}

// Fills up with zeros but never cuts a longer number. The value must not be negative, or the zeros
// would land before its minus sign.
std::string Padded(int64_t value, size_t digits) {
  std::string text = ToText(value);
  if (text.size() < digits) text.insert(0, digits - text.size(), '0');
  return text;
}

// The digits of a second behind the point, cut to that many.
std::string Fraction(int64_t ticks, size_t digits) {
  // Padding to all seven digits first keeps the zeros right behind the point: 500,000 ticks become
  // "0500000", and two digits of that are "05".
  return Padded(std::abs(ticks % kSecond), 7).substr(0, digits);
}

std::string FractionIfAny(int64_t ticks) {
  if (ticks % kSecond == 0) return {};
  std::string digits = Fraction(ticks, 7);
  // The early return above guarantees a digit other than zero, so something always remains:
  // 2,500,000 ticks give ".25".
  digits.erase(digits.find_last_not_of('0') + 1);
  return "." + digits;
}

// Walks a pattern: calls field(letter, how many of it) for each run of letters and writes what that
// gives, or the run itself when it gives nothing.
std::string FillPattern(std::string_view pattern, auto field) {
  std::string out;
  for (size_t i = 0; i < pattern.size();) {
    const char c = pattern[i];
    // A backslash at the very end has nothing to protect and falls through to the last branch,
    // which writes it as it is. So does a quote that is never closed.
    if (c == '\\' && i + 1 < pattern.size()) {
      out += pattern[i + 1];
      i += 2;
    } else if (const size_t close = c == '\'' ? pattern.find(c, i + 1) : pattern.npos;
               close != pattern.npos) {
      out += pattern.substr(i + 1, close - i - 1);
      i = close + 1;
    } else {
      // The run may reach the end of the pattern, where the search gives npos; min turns that into
      // the length.
      const size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
      const std::string text = field(c, end - i);
      out += text.empty() ? pattern.substr(i, end - i) : text;
      i = end;
    }
  }
  return out;
}

// Reads a text from left to right; each step says whether it found what it looked for.
struct Scanner {
  // What is still unread. It only points into the caller's string, which must outlive the scanner.
  // Take and TakeWord leave it alone when they fail, but a reader made of several steps may have
  // used up a part by then, so its callers give up at once.
  std::string_view text;

  bool AtEnd() const { return text.empty(); }
  bool AtDigit() const { return !text.empty() && text[0] >= '0' && text[0] <= '9'; }
  bool Take(char c) {
    if (!text.starts_with(c)) return false;
    text.remove_prefix(1);
    return true;
  }
  bool TakeWord(std::string_view word) {
    if (!EqualsIgnoreCase(text.substr(0, word.size()), word)) return false;
    text.remove_prefix(word.size());
    return true;
  }
  void SkipBlanks() {
    while (Take(' ')) {
    }
  }
  // Stops after mostDigits even if more digits follow and leaves those to the next step, which is
  // how "+0530" splits into 05 and 30. The small limits also keep the int from overflowing.
  bool Number(size_t mostDigits, int& value) {
    if (!AtDigit()) return false;
    value = 0;
    for (; mostDigits > 0 && AtDigit(); --mostDigits, text.remove_prefix(1)) {
      value = value * 10 + (text[0] - '0');
    }
    return true;
  }
  bool Fraction(int64_t& ticks) {
    if (!AtDigit()) return false;
    // After seven digits the unit has become 0, so finer digits are read over without counting.
    // The digits are added to ticks, which must therefore start at 0: "25" gives 2,000,000 +
    // 500,000.
    for (int64_t unit = kSecond / 10; AtDigit(); unit /= 10, text.remove_prefix(1)) {
      ticks += (text[0] - '0') * unit;
    }
    return true;
  }
  bool Month(int& month) {
    const std::string* names = DateNames::English().shortMonths;
    for (month = 1; month <= 12; ++month) {
      if (TakeWord(names[month - 1])) return true;
    }
    return false;
  }
};

bool ReadDate(Scanner& in, int64_t& ticks) {
  int year = 0, month = 0, day = 0;
  // Only a text that doesn't begin with a digit can be the HTTP form. The weekday is skipped
  // unread, so a wrong one does no harm.
  if (const size_t comma = in.text.find(", "); comma != in.text.npos && !in.AtDigit()) {
    in.text.remove_prefix(comma + 2);  // "Mon, 06 May 2024"
    if (!in.Number(2, day) || !in.Take(' ') || !in.Month(month) || !in.Take(' ') ||
        !in.Number(4, year)) {
      return false;
    }
  } else {
    const size_t start = in.text.size();
    int first;
    if (!in.Number(4, first)) return false;
    // The number of digits used up decides the order: four mean that the year comes first, fewer
    // that it is the month. So "2024-05-06" and "05/06/2024" are both 6 May.
    if (start - in.text.size() == 4) {
      year = first;
      // The mark found after the year must also stand before the day; "2024-05/06" is refused.
      const char mark = in.text.starts_with('/') ? '/' : '-';
      if (!in.Take(mark) || !in.Number(2, month) || !in.Take(mark) || !in.Number(2, day)) {
        return false;
      }
    } else {
      month = first;
      if (!in.Take('/') || !in.Number(2, day) || !in.Take('/') || !in.Number(4, year)) return false;
    }
  }
  // The month is checked before DaysInMonth is asked, which needs one that exists. The year needs
  // no upper check, as four digits can't exceed 9999.
  if (year < 1 || month < 1 || month > 12 || day < 1 || day > DateTime::DaysInMonth(year, month)) {
    return false;
  }
  ticks = TicksOfDay(year, month, day);
  return true;
}

bool ReadTime(Scanner& in, int64_t& ticks) {
  int hour, minute, second = 0;
  int64_t fraction = 0;
  if (!in.Number(2, hour) || !in.Take(':') || !in.Number(2, minute)) return false;
  if (in.Take(':')) {
    if (!in.Number(2, second)) return false;
    if (in.Take('.') && !in.Fraction(fraction)) return false;
  }
  in.SkipBlanks();
  const bool afternoon = in.TakeWord("PM");
  if (afternoon || in.TakeWord("AM")) {
    if (hour < 1 || hour > 12) return false;
    // The remainder turns 12 into 0 before the afternoon is added: 12 AM is 0, 12 PM is 12 and 3
    // PM is 15.
    hour = hour % 12 + (afternoon ? 12 : 0);
  }
  if (hour > 23 || minute > 59 || second > 60) return false;  // 60: a leap second
  // A leap second runs over into the next minute, so 23:59:60 is a full day of ticks and becomes
  // midnight of the following day.
  ticks = ((hour * 60 + minute) * 60 + second) * kSecond + fraction;
  return true;
}

// How far the time is ahead of UTC. Z, GMT, UTC, +hh:mm, +hhmm or +hh; nothing counts as none.
bool ReadOffset(Scanner& in, int64_t& ticks) {
  in.SkipBlanks();
  const bool behind = in.text.starts_with('-');
  if (!behind && !in.text.starts_with('+')) {
    if (!in.TakeWord("Z") && !in.TakeWord("GMT")) in.TakeWord("UTC");
    return true;
  }
  in.text.remove_prefix(1);
  int hours, minutes = 0;
  if (!in.Number(2, hours)) return false;
  // A colon or a further digit promises minutes, so "+05:" is refused while "+05" is complete.
  if (in.Take(':') || in.AtDigit()) {
    if (!in.Number(2, minutes)) return false;
  }
  ticks = (hours * 60 + minutes) * 60 * kSecond * (behind ? -1 : 1);
  // Offsets reach up to 14 hours ahead of UTC; the same limit holds for those behind.
  return hours <= 14 && minutes <= 59;
}

}  // namespace

// --- TimeSpan -----------------------------------------------------------------------------------

TimeSpan TimeSpan::FromSeconds(double seconds) {
  return TimeSpan(TicksOf(seconds * kSecond));
}

TimeSpan TimeSpan::operator-() const {
  // The lowest value has no positive counterpart in 64 bits, so it becomes the highest.
  // Subtraction relies on this, as it adds the negated span.
  return TimeSpan(ticks_ == kLow ? kHigh : -ticks_);
}

TimeSpan TimeSpan::operator+(TimeSpan o) const {
  return TimeSpan(AddSaturated(ticks_, o.ticks_));
}

TimeSpan TimeSpan::operator*(double factor) const {
  // A double is exact up to 2^53 ticks, about 28 years; in longer spans the last ticks may be
  // rounded.
  return TimeSpan(TicksOf(static_cast<double>(ticks_) * factor));
}

std::string TimeSpan::Format(std::string_view pattern) const {
  return FillPattern(pattern, [this](char letter, size_t count) -> std::string {
    switch (letter) {
      case 'd':
        // The parts of a negative span are negative themselves. The pattern shows only their size;
        // ToText puts the sign in front.
        return Padded(std::abs(days()), count);
      case 'h':
        return Padded(std::abs(hours()), count);
      case 'm':
        return Padded(std::abs(minutes()), count);
      case 's':
        return Padded(std::abs(seconds()), count);
      case 'f':
        return Fraction(ticks_, count);
      default:
        return {};
    }
  });
}

std::string ToText(TimeSpan span) {
  return Concat(span.ticks_ < 0 ? "-" : "", span.Format(span.days() ? "d.hh:mm:ss" : "hh:mm:ss"),
                FractionIfAny(span.ticks_));
}

bool FromText(std::string_view text, TimeSpan& span) {
  const std::string trimmed = Trim(text);
  Scanner in{trimmed};
  const bool negative = in.Take('-');
  int64_t days = 0, time = 0;
  const size_t point = in.text.find('.');
  // A point before the first colon ends the days, a later one begins the fraction: "1.02:03:04"
  // has a day, "02:03:04.5" has none.
  if (point < in.text.find(':')) {
    // The sign has been taken already, so a second one before the days is refused here.
    if (!in.AtDigit() || !FromText(in.text.substr(0, point), days)) return false;
    in.text.remove_prefix(point + 1);
  }
  if (!ReadTime(in, time) || !in.AtEnd()) return false;
  const int64_t ticks = AddSaturated(MultiplySaturated(days, kDay), time);
  // Days and time are both at least 0 here, so the negation can't overflow.
  span = TimeSpan(negative ? -ticks : ticks);
  return true;
}

// --- DateTime -----------------------------------------------------------------------------------

const DateNames& DateNames::English() {
  static const DateNames names{
      {"January", "February", "March", "April", "May", "June", "July", "August", "September",
       "October", "November", "December"},
      {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"},
      {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"},
      {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"},
      "AM",
      "PM"};
  return names;
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second,
                   int millisecond) {
  year = std::clamp(year, 1, 9999);
  month = std::clamp(month, 1, 12);
  // Comes after year and month because its limit depends on both as already clamped.
  day = std::clamp(day, 1, DaysInMonth(year, month));
  const int64_t seconds =
      (std::clamp(hour, 0, 23) * 60 + std::clamp(minute, 0, 59)) * 60 + std::clamp(second, 0, 59);
  ticks_ = TicksOfDay(year, month, day) + seconds * kSecond +
           std::clamp(millisecond, 0, 999) * kMillisecond;
}

// The private constructor doesn't check its ticks, so sums and outside values must come through
// here. That keeps ticks_ from 0 to kLatest, and date(), timeOfDay() and CalendarDay rely on it:
// their divisions would cut the wrong way below 0.
DateTime DateTime::FromTicks(int64_t ticks) {
  return DateTime(std::clamp<int64_t>(ticks, 0, kLatest));
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  return FromTicks(AddSaturated(MultiplySaturated(seconds, kSecond), kUnixEpoch));
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
  return FromTicks(AddSaturated(MultiplySaturated(milliseconds, kMillisecond), kUnixEpoch));
}

DateTime DateTime::Latest() {
  return DateTime(kLatest);
}

int64_t DateTime::unixSeconds() const {
  return FloorDivide(ticks_ - kUnixEpoch, kSecond);
}

int64_t DateTime::unixMilliseconds() const {
  return FloorDivide(ticks_ - kUnixEpoch, kMillisecond);
}

int DateTime::year() const {
  return static_cast<int>(CalendarDay(ticks_).year());
}

int DateTime::month() const {
  return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks_).month()));
}

int DateTime::day() const {
  return static_cast<int>(static_cast<unsigned>(CalendarDay(ticks_).day()));
}

// Year 1 began on a Monday.
DayOfWeek DateTime::dayOfWeek() const {
  return static_cast<DayOfWeek>((ticks_ / kDay + 1) % 7);
}

DateTime DateTime::date() const {
  return DateTime(ticks_ - ticks_ % kDay);
}

TimeSpan DateTime::timeOfDay() const {
  return TimeSpan::FromTicks(ticks_ % kDay);
}

int DateTime::DaysInMonth(int year, int month) {
  const auto last = std::chrono::year(year) / month / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

DateTime DateTime::operator+(TimeSpan span) const {
  return FromTicks(AddSaturated(ticks_, span.ticks()));
}

DateTime DateTime::AddMonths(int months) const {
  // Months counted from January of year 0. For January 2024 plus one that is 24289, which splits
  // into year 2024 and remainder 1, February. Counts below 12 would fall into year 0. The 64 bits
  // leave room for any int of months.
  const int64_t count = int64_t{year()} * 12 + month() - 1 + months;
  if (count < 12) return Earliest();
  if (count >= 10000 * 12) return Latest();
  const int year = static_cast<int>(count / 12), month = static_cast<int>(count % 12) + 1;
  // The constructor shortens a day that the new month lacks. The time of day is added as a span
  // because the constructor takes nothing finer than milliseconds.
  return DateTime(year, month, day()) + timeOfDay();
}

std::string DateTime::Format(std::string_view pattern, const DateNames& names) const {
  const std::chrono::year_month_day date = CalendarDay(ticks_);
  const auto month = static_cast<unsigned>(date.month()), day = static_cast<unsigned>(date.day());
  const auto weekday = static_cast<size_t>(dayOfWeek());
  // Midnight and noon both show as 12: hour 0 gives 11 % 12 + 1 = 12, hour 13 gives 24 % 12 + 1 =
  // 1.
  const int hour = this->hour(), hour12 = (hour + 11) % 12 + 1;
  return FillPattern(pattern, [&](char letter, size_t count) -> std::string {
    switch (letter) {
      case 'y':
        // One or two letters show the year within its century, so 2005 is "05" with yy and "5"
        // with y.
        return count > 2 ? Padded(static_cast<int>(date.year()), count)
                         : Padded(static_cast<int>(date.year()) % 100, count);
      case 'M':
        if (count > 2) return count > 3 ? names.months[month - 1] : names.shortMonths[month - 1];
        return Padded(month, count);
      case 'd':
        if (count > 2) return count > 3 ? names.days[weekday] : names.shortDays[weekday];
        return Padded(day, count);
      case 'H':
        return Padded(hour, count);
      case 'h':
        return Padded(hour12, count);
      case 'm':
        return Padded(minute(), count);
      case 's':
        return Padded(second(), count);
      case 'f':
        return Fraction(ticks_, count);
      case 't':
        return hour < 12 ? names.am : names.pm;
      default:
        return {};
    }
  });
}

std::string ToText(DateTime time) {
  // The T needs no quotes, since Format has a field for the small t only.
  return Concat(time.Format("yyyy-MM-ddTHH:mm:ss"), FractionIfAny(time.ticks_), "Z");
}

bool FromText(std::string_view text, DateTime& time) {
  const std::string trimmed = Trim(text);
  Scanner in{trimmed};
  // Tried first, so a text that is nothing but a whole number is a Unix time, never a date without
  // marks. 1714979289 counts as seconds and 1714979289000 as milliseconds, and both are
  // 2024-05-06T07:08:09Z.
  if (int64_t stamp; FromText(trimmed, stamp)) {
    constexpr int64_t kMostSeconds = 99'999'999'999;  // year 5138; in milliseconds it is 1973
    const bool inSeconds = stamp >= -kMostSeconds && stamp <= kMostSeconds;
    time = inSeconds ? DateTime::FromUnixSeconds(stamp) : DateTime::FromUnixMilliseconds(stamp);
    return true;
  }
  int64_t date = 0, clock = 0, offset = 0;
  if (!ReadDate(in, date)) return false;
  if (in.Take('T') || in.Take(' ')) {
    if (!ReadTime(in, clock) || !ReadOffset(in, offset)) return false;
  }
  if (!in.AtEnd()) return false;
  // An offset ahead of UTC is taken off: 07:08 at +02:00 is 05:08 UTC. FromTicks catches what this
  // pushes past either end of the calendar.
  time = DateTime::FromTicks(date + clock - offset);
  return true;
}
