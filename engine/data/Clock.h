#pragma once
// The one clock of the program; nothing else asks the system for the time. It goes by the server,
// so a player gains and loses nothing when the clock of his device is wrong. Tests, the driver and
// the debug page can stop it, let time pass or set the device's time as a player would. All of it
// may be called from any thread.

#include "engine/data/DateTime.h"

#include <string>
#include <string_view>

class Clock {
 public:
  // What the server said last, carried on by realSeconds, so a changed device clock does not move
  // it. Until one has ever answered, what the device showed at the first start, carried on alike.
  static DateTime utcNow();
  static DateTime localNow();
  static DateTime today();  // midnight, local
  // It has answered since the device was switched on.
  static bool hasServerTime();
  // It has not, but before. How much time has passed in between only the device's clock can tell,
  // which may have been set. So it is believed for a day in all until the next answer, and when
  // that finds it ahead, not at all for a month. Until then the time may be wrong, mostly behind.
  static bool isGuess();
  // When something was that was noted by a guess which turned out to be behind. Other times stay.
  static DateTime PutRight(DateTime noted);
  // Seconds since the program started. Never goes back, and goes on while the device sleeps.
  static double realSeconds();

  // UTC as the device's settings show it: only for what the device does by itself.
  static DateTime deviceNow();
  // This moment as a text to keep, and how long ago it was, once the server has told the time.
  // After a reboot only the device's clock can say so. If that was set in between, it is now.
  static std::string Moment();
  static TimeSpan Since(const std::string& moment);

  static DateTime ToLocal(DateTime utc);
  static DateTime ToUtc(DateTime local);

  // An answer names whole seconds, and may have been given at any moment while it was under way. A
  // time that is as near as that changes nothing, and the clock never jumps for it. True when that
  // was news.
  static bool SetServerNow(DateTime utc, TimeSpan underWay = {});
  // Carries the server's time over a restart. Empty before there is any.
  static std::string ServerTimeToKeep();
  static bool RecallServerTime(const std::string& kept);  // false when it can't be read
  static void BeginByDevice();                            // the first start

  // Lets time pass at once, for all of the above; also while stopped.
  static void Advance(TimeSpan span);
  // It has been so much later all along: as Advance, but for realSeconds.
  static void Shift(TimeSpan span);
  // Changes the time of the device only, as in its settings.
  static void SetDeviceNow(DateTime utc);
  static void SetBoot(int number);  // how often the device was switched off and on
  static void Stop();
  static bool stopped();  // as in tests and fast games, where no work may depend on real time
  static void Go();
  // A fixed distance from UTC instead of the system's time zone.
  static void SetTimeZone(TimeSpan fromUtc);

  // Back to the real time and time zone, with no server time.
  static void Reset();
};
