/*
 * Checks a clock that can be stopped, set and advanced, and that prefers the server's time to the
 * device's. A restart is played by taking the text of ServerTimeToKeep and giving it to
 * RecallServerTime later. SetBoot before that stands for a device that was switched off, when only
 * its own clock can tell how much time passed. The tests read utcNow for the result, and
 * hasServerTime and isGuess for how well it is known.
 */
#include "engine/data/Clock.h"
#include "engine/data/Text.h"

#include <ctime>
#include <gtest/gtest.h>
#include <optional>

class ClockTest : public testing::Test {
 protected:
  // The clock's state is static, so what one test stopped or set would otherwise reach the next.
  ~ClockTest() override { Clock::Reset(); }

  const DateTime noon_{2024, 5, 6, 12};
  const TimeSpan day_ = TimeSpan::FromDays(1);
};

TEST_F(ClockTest, TellsTheSystemsTime) {
  EXPECT_LE(std::abs(Clock::utcNow().unixSeconds() - std::time(nullptr)), 1);
  const double before = Clock::realSeconds();
  EXPECT_GE(before, 0);
  // Two readings may be equal if they follow closely, so it spins until the value changes. A clock
  // that stood still would never leave this loop.
  while (Clock::realSeconds() == before) {
  }
  EXPECT_GT(Clock::realSeconds(), before);
}

TEST_F(ClockTest, StandsStillAndGoesOnFromThere) {
  Clock::Stop();
  Clock::SetDeviceNow(noon_);
  const double seconds = Clock::realSeconds();
  EXPECT_EQ(Clock::utcNow(), noon_);
  Clock::Advance(TimeSpan::FromSeconds(0.25));
  EXPECT_EQ(Clock::utcNow(), noon_ + TimeSpan::FromSeconds(0.25));
  EXPECT_NEAR(Clock::realSeconds() - seconds, 0.25, 1e-6);

  Clock::Advance(day_);
  Clock::Go();
  EXPECT_GE(Clock::utcNow(), noon_ + day_);
  // The clock runs again here, so a minute is left for the time between the calls.
  EXPECT_LT(Clock::utcNow(), noon_ + day_ + TimeSpan::FromMinutes(1));
  EXPECT_GE(Clock::realSeconds(), seconds + 86400);
}

TEST_F(ClockTest, GoesByTheServerWhateverTheDeviceShows) {
  Clock::Stop();
  EXPECT_FALSE(Clock::hasServerTime());
  Clock::SetDeviceNow(noon_);
  EXPECT_EQ(Clock::utcNow(), noon_) << "nothing better is known";

  Clock::SetServerNow(noon_ + TimeSpan::FromSeconds(-2));
  EXPECT_EQ(Clock::utcNow(), noon_) << "an answer is no more exact than that";
  // It is 12 seconds off, but the answer took 10, which leaves the same 2 as above.
  Clock::SetServerNow(noon_ + TimeSpan::FromSeconds(-12), TimeSpan::FromSeconds(10));
  EXPECT_EQ(Clock::utcNow(), noon_) << "nor is one that took its time";
  Clock::SetServerNow(noon_ - day_);
  // Once the server's time is known, setting the device's moves only deviceNow.
  Clock::SetDeviceNow(noon_ + day_ * 30);
  EXPECT_EQ(Clock::utcNow(), noon_ - day_);
  Clock::Advance(day_);
  EXPECT_EQ(Clock::utcNow(), noon_);
  // 30 days by the setting and one by Advance, which moves both times.
  EXPECT_EQ(Clock::deviceNow(), noon_ + day_ * 31);

  const double seconds = Clock::realSeconds();
  Clock::Shift(-day_);
  EXPECT_EQ(Clock::utcNow(), noon_ - day_);
  EXPECT_EQ(Clock::realSeconds(), seconds) << "never goes back";
}

TEST_F(ClockTest, KnowsTheServersTimeAfterARestart) {
  Clock::Stop();
  EXPECT_EQ(Clock::ServerTimeToKeep(), "");
  // The device is a day ahead of the server from the start, so the text has to keep both times
  // apart.
  Clock::SetDeviceNow(noon_ + day_);
  Clock::SetServerNow(noon_);
  const std::string kept = Clock::ServerTimeToKeep();
  EXPECT_FALSE(Clock::SetServerNow(noon_)) << "no need to write it again";

  Clock::SetDeviceNow(noon_ + day_ * 40);
  // The boot is still the same, so the passed time is measured without the device's date: one day
  // and not 40.
  Clock::Advance(day_);
  Clock::RecallServerTime(kept);
  EXPECT_EQ(Clock::utcNow(), noon_ + day_) << "whatever the device shows";
  EXPECT_TRUE(Clock::hasServerTime());

  Clock::SetBoot(1);
  // After a new boot only the device's date is left. It is believed for one day at most and never
  // backwards: 41 days count as 1, half a day as 0.5 and -3 as 0.
  for (const auto& [device, passed] :
       {std::pair(41.0, 1.0), {0.5, 0.5}, {-3.0, 0.0}}) {  // days since it was switched off
    Clock::SetDeviceNow(noon_ + day_ * (1 + device));
    Clock::RecallServerTime(kept);
    EXPECT_EQ(Clock::utcNow(), noon_ + day_ * passed) << device;
  }
  EXPECT_TRUE(Clock::isGuess());
  Clock::Advance(day_);
  // The guess stood at noon after the last row and a day was added, so noon plus one is kept. With
  // the second day, on the same boot, it comes to noon plus two.
  const std::string keptGuess = Clock::ServerTimeToKeep();
  Clock::Advance(day_);
  Clock::RecallServerTime(keptGuess);
  EXPECT_EQ(Clock::utcNow(), noon_ + day_ * 2);
  EXPECT_FALSE(Clock::hasServerTime()) << "a restart makes it no better";
  EXPECT_TRUE(Clock::SetServerNow(noon_ + day_ * 5));
  EXPECT_TRUE(Clock::hasServerTime());
  // A text that can't be read is refused and leaves the time as it was.
  EXPECT_FALSE(Clock::RecallServerTime("soon"));
  EXPECT_EQ(Clock::utcNow(), noon_ + day_ * 5);
}

// Each row: the device is switched off and on, its clock says that so much has passed, and so much
// is believed. Then the server may answer that it has been so much in truth.
TEST_F(ClockTest, TheDevicesClockIsBelievedForADayInAllAndNotOnceItWasAhead) {
  struct Row {
    const char* what;
    double says, believed;  // hours
    // Empty when the server doesn't answer after this start.
    std::optional<double> truly = {};
  };
  // Without an answer, 10 + 10 + 4 hours use up the day. Then the server puts the time 40 hours
  // after the 24 believed, 64 in all, while the device showed only 40: it was not ahead and gets a
  // new day. Being 25 hours ahead costs it that trust. One right answer doesn't bring it back, but
  // a month does.
  constexpr Row kRows[] = {
      {"a night", 10, 10},
      {"another, without an answer", 10, 10},
      {"what is left of the day", 10, 4},
      {"nothing is left", 10, 0, 40},
      {"right again after an answer", 10, 10, 10},
      {"a few minutes more are no matter", 10, 10, 9.95},
      {"set ahead", 25, 24, 0},
      {"doubted", 25, 0, 0},
      {"also after it was right", 10, 0, 10},
      {"for a month", 25, 0, 24 * 31},
      {"then for a day again", 25, 24, 25},
  };
  Clock::Stop();
  Clock::SetDeviceNow(noon_);
  Clock::SetServerNow(noon_);
  int boot = 0;
  for (const Row& row : kRows) {
    const DateTime before = Clock::utcNow();
    const std::string kept = Clock::ServerTimeToKeep();
    // A new boot for each row, so the clock can't fall back on the time measured while running.
    Clock::SetBoot(++boot);
    Clock::SetDeviceNow(Clock::deviceNow() + TimeSpan::FromHours(row.says));
    EXPECT_TRUE(Clock::RecallServerTime(kept));
    EXPECT_NEAR((Clock::utcNow() - before).totalHours(), row.believed, 1e-6) << row.what;
    if (row.truly) Clock::SetServerNow(before + TimeSpan::FromHours(*row.truly));
  }
}

// A date that he sets ahead again and again brings nothing; the server's word counts at once.
TEST_F(ClockTest, BeforeAnyAnswerTheDateOfTheFirstStartGoesOnAlike) {
  Clock::Stop();
  Clock::SetDeviceNow(noon_);
  Clock::BeginByDevice();
  for (int start = 1; start < 4; ++start) {
    // Of each round only this hour is real. The date set below is 1, 2 and then 3 days ahead, yet
    // the time is noon plus 1, 2 and 3 hours.
    Clock::Advance(TimeSpan::FromHours(1));
    const std::string kept = Clock::ServerTimeToKeep();
    Clock::SetDeviceNow(noon_.AddDays(start));
    EXPECT_TRUE(Clock::RecallServerTime(kept));
    EXPECT_EQ(Clock::utcNow(), noon_ + TimeSpan::FromHours(start));
  }
  EXPECT_FALSE(Clock::hasServerTime());
  EXPECT_FALSE(Clock::isGuess());
  // The server names just the time that is shown already. It still counts as news, because now it
  // is known.
  EXPECT_TRUE(Clock::SetServerNow(noon_ + TimeSpan::FromHours(3)));
  EXPECT_TRUE(Clock::hasServerTime());
}

TEST_F(ClockTest, WhatWasNotedByAGuessMovesWithIt) {
  Clock::Stop();
  Clock::SetDeviceNow(noon_);
  Clock::SetServerNow(noon_);
  const std::string kept = Clock::ServerTimeToKeep();
  Clock::SetBoot(1);
  // Five days passed but only one is believed, so the guess is four days behind and what is noted
  // below has to move by four.
  Clock::SetDeviceNow(noon_ + day_ * 5);
  Clock::RecallServerTime(kept);
  Clock::Advance(TimeSpan::FromMinutes(1));
  const DateTime noted = Clock::utcNow();
  Clock::Advance(TimeSpan::FromMinutes(1));
  EXPECT_EQ(Clock::PutRight(noted), noted) << "nobody knows better yet";
  Clock::SetServerNow(noon_ + day_ * 5 + TimeSpan::FromMinutes(2));
  const DateTime right = noon_ + day_ * 5 + TimeSpan::FromMinutes(1);
  // The second round comes after a restart, so the correction has to be part of the kept text.
  for (int start = 0; start < 2; ++start) {
    EXPECT_EQ(Clock::PutRight(noted), right);
    EXPECT_EQ(Clock::PutRight(right), right) << "once";
    EXPECT_EQ(Clock::PutRight(noon_), noon_) << "from before";
    Clock::RecallServerTime(Clock::ServerTimeToKeep());
  }
}

TEST_F(ClockTest, LocalTimeFollowsTheTimeZone) {
  Clock::Stop();
  Clock::SetDeviceNow(noon_);
  // Noon and 13 hours make one o'clock on the next day, so the date has to change too.
  Clock::SetTimeZone(TimeSpan::FromHours(13));
  EXPECT_EQ(Clock::localNow(), DateTime(2024, 5, 7, 1));
  EXPECT_EQ(Clock::today(), DateTime(2024, 5, 7));
  EXPECT_EQ(Clock::ToUtc(Clock::localNow()), noon_);
}

TEST_F(ClockTest, LocalTimeKnowsSummer) {
  const char* before = std::getenv("TZ");
  // Copied before setenv, which may overwrite the text that getenv points to.
  const std::string zone = before ? before : "";
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  tzset();
  EXPECT_EQ(Clock::ToLocal(noon_), DateTime(2024, 5, 6, 14));
  // Noon in summer and in winter, both sides of the change in March, which is at 01:00 UTC, and an
  // hour after the one in October. The local hour that occurs twice is left out, as it has no
  // single answer.
  for (const DateTime utc : {noon_, noon_.AddMonths(7), DateTime(2024, 3, 31, 0, 59),
                             DateTime(2024, 3, 31, 1), DateTime(2024, 10, 27, 2)}) {
    EXPECT_EQ(Clock::ToUtc(Clock::ToLocal(utc)), utc) << ToText(utc);
  }
  // The zone belongs to the whole process, so later tests would run in it. Unset and empty are not
  // the same, hence the two ways back.
  before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
  tzset();
}
