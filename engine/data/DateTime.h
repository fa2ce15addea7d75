#pragma once
// Moments and spans of time, exact to a tenth of a microsecond (a tick). A DateTime counts from the
// start of year 1 to the end of year 9999 and stops at either end instead of wrapping round. It
// knows no time zone: what is stored or sent is UTC, and Clock turns it into local time.

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

class TimeSpan {
 public:
  static constexpr int64_t kTicksPerSecond = 10'000'000;

  constexpr TimeSpan() = default;
  static constexpr TimeSpan FromTicks(int64_t ticks) { return TimeSpan(ticks); }
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromSeconds(double seconds);

  constexpr int64_t ticks() const { return ticks_; }
  double totalDays() const { return totalSeconds() / 86400; }
  double totalHours() const { return totalSeconds() / 3600; }
  double totalMinutes() const { return totalSeconds() / 60; }
  double totalSeconds() const { return static_cast<double>(ticks_) / kTicksPerSecond; }
  double totalMilliseconds() const { return totalSeconds() * 1000; }

  // The parts of "3 days, 4 hours, 5 minutes ..."; all negative in a negative span.
  int days() const { return static_cast<int>(ticks_ / (86400 * kTicksPerSecond)); }
  int hours() const { return static_cast<int>(ticks_ / (3600 * kTicksPerSecond) % 24); }
  int minutes() const { return static_cast<int>(ticks_ / (60 * kTicksPerSecond) % 60); }
  int seconds() const { return static_cast<int>(ticks_ / kTicksPerSecond % 60); }
  int milliseconds() const { return static_cast<int>(ticks_ / 10'000 % 1000); }

  TimeSpan operator-() const;
  TimeSpan operator+(TimeSpan o) const;
  TimeSpan operator-(TimeSpan o) const { return *this + -o; }
  TimeSpan operator*(double factor) const;
  TimeSpan& operator+=(TimeSpan o) { return *this = *this + o; }
  TimeSpan& operator-=(TimeSpan o) { return *this = *this - o; }
  constexpr auto operator<=>(const TimeSpan&) const = default;

  // d h m s f as in "hh:mm:ss" or "d'd' h'h'"; see DateTime::Format.
  std::string Format(std::string_view pattern) const;

  // "[-][days.]hh:mm:ss[.fraction]"
  friend std::string ToText(TimeSpan span);
  friend bool FromText(std::string_view text, TimeSpan& span);

 private:
  explicit constexpr TimeSpan(int64_t ticks) : ticks_(ticks) {}
  int64_t ticks_ = 0;
};

enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// What a language calls months, days and the halves of a day.
struct DateNames {
  std::string months[12], shortMonths[12];  // January first
  std::string days[7], shortDays[7];        // Sunday first
  std::string am, pm;

  static const DateNames& English();
};

class DateTime {
 public:
  constexpr DateTime() = default;  // midnight of 1 January of year 1, often "never"
  // Parts out of range are moved to the nearest that exists (30 February: 28 or 29).
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           int millisecond = 0);
  static DateTime FromTicks(int64_t ticks);
  static DateTime FromUnixSeconds(int64_t seconds);
  static DateTime FromUnixMilliseconds(int64_t milliseconds);
  static constexpr DateTime Earliest() { return DateTime(); }
  static DateTime Latest();

  constexpr int64_t ticks() const { return ticks_; }
  int64_t unixSeconds() const;
  int64_t unixMilliseconds() const;

  int year() const;
  int month() const;  // 1 to 12
  int day() const;    // 1 to 31
  int hour() const { return timeOfDay().hours(); }
  int minute() const { return timeOfDay().minutes(); }
  int second() const { return timeOfDay().seconds(); }
  int millisecond() const { return timeOfDay().milliseconds(); }
  DayOfWeek dayOfWeek() const;
  DateTime date() const;  // midnight of the same day
  TimeSpan timeOfDay() const;
  static int DaysInMonth(int year, int month);

  DateTime operator+(TimeSpan span) const;
  DateTime operator-(TimeSpan span) const { return *this + -span; }
  TimeSpan operator-(DateTime o) const { return TimeSpan::FromTicks(ticks_ - o.ticks_); }
  DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
  DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
  DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
  DateTime AddMonths(int months) const;  // 31 January + 1 month: the last day of February
  constexpr auto operator<=>(const DateTime&) const = default;

  // yyyy yy, MMMM MMM MM M, dddd ddd dd d, HH H, hh h, mm m, ss s, f to fffffff (fraction), tt.
  // Other characters stand for themselves, letters best in 'quotes' or after a backslash.
  std::string Format(std::string_view pattern, const DateNames& names = DateNames::English()) const;

  // ISO 8601 in UTC: "2024-05-06T07:08:09Z", with a fraction only where there is one. Reading
  // takes the usual server forms too: other offsets (turned into UTC), a blank for the T, a date
  // alone, 05/06/2024 (month first) with or without AM/PM, the HTTP form, and Unix seconds or
  // milliseconds. Without an offset the time is taken as it stands.
  friend std::string ToText(DateTime time);
  friend bool FromText(std::string_view text, DateTime& time);

 private:
  explicit constexpr DateTime(int64_t ticks) : ticks_(ticks) {}
  int64_t ticks_ = 0;
};
