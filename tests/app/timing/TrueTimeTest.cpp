/*
 * Checks how the game's clock follows server time across delays, restarts, device clock changes
 * and being offline. Hear takes in an answer, and Kill followed by Recall plays a restart that has
 * only what was stored. Where no certain time is known, the tests check what is guessed and when
 * dates may be corrected.
 */
#include "app/timing/TrueTime.h"
#include "engine/data/Clock.h"
#include "engine/net/Http.h"
#include "tests/support/GameTest.h"

using TrueTimeTest = GameTest;

TEST_F(TrueTimeTest, WhatCameWhileHeWasAwayTellsNothing) {
  const DateTime then = Clock::utcNow();
  const Json answer = Json().Set("srv_time", then.unixSeconds());
  TrueTime::Hear(answer);
  Clock::Advance(TimeSpan::FromHours(20));
  // The same server time arrives with a delay of 20 hours and is ignored. With a delay of one
  // second it is believed, and the clock goes back to then.
  TrueTime::Hear(answer, TimeSpan::FromHours(20));
  EXPECT_NEAR((Clock::utcNow() - then).totalHours(), 20, 0.01);
  TrueTime::Hear(answer, TimeSpan::FromSeconds(1));
  EXPECT_NEAR((Clock::utcNow() - then).totalHours(), 0, 0.01) << "this one is new";
}

TEST_F(TrueTimeTest, GoesOnWhateverTheDeviceShows) {
  Http::SetOffline(false);
  const DateTime now = Clock::utcNow().AddDays(100);
  TrueTime::Hear(Json().Set("srv_time", now.unixSeconds()));
  Do("clock device +45d");
  Kill();
  TrueTime::Recall();
  EXPECT_TRUE(TrueTime::IsKnown());
  EXPECT_NEAR((Clock::utcNow() - now).totalMinutes(), 0, 5);

  // After a reboot the device clock, 45 days ahead, is the only hint, and just one day of it is
  // accepted.
  Do("reboot");
  Kill();
  TrueTime::Recall();
  EXPECT_NEAR((Clock::utcNow() - now).totalDays(), 1, 0.01) << "the device may say so much";
  Http::SetOffline(false);
  EXPECT_FALSE(TrueTime::IsKnown()) << "the server will soon tell";
  Http::SetOffline(true);
  EXPECT_TRUE(TrueTime::IsKnown()) << "or not, and he goes on by the guess";
  EXPECT_FALSE(TrueTime::IsCertain());
  // About eight days after now. It is left alone while the time is a guess; once the server says
  // two days after now, it lies in the future and is set to the present.
  DateTime date = Clock::utcNow().AddDays(7);
  EXPECT_FALSE(TrueTime::MendKept(date)) << "it may be right";
  TrueTime::Hear(Json().Set("srv_time", now.AddDays(2).unixSeconds()));
  EXPECT_TRUE(TrueTime::MendKept(date));
  EXPECT_EQ(date, Clock::utcNow());
}

TEST_F(TrueTimeTest, WaitsAWhileForTheFirstAnswerEver) {
  Http::SetOffline(false);
  TrueTime::Recall();
  EXPECT_FALSE(TrueTime::IsKnown());
  Clock::Advance(TimeSpan::FromSeconds(11));
  EXPECT_TRUE(TrueTime::IsKnown()) << "nobody answers";
  Http::SetOffline(true);
}

TEST_F(TrueTimeTest, ADateThatCannotBeBecomesTheLatestThatCan) {
  const DateTime now = Clock::utcNow();
  DateTime date = now.AddDays(-1);
  EXPECT_FALSE(TrueTime::MendKept(date));
  // The second argument is the latest date allowed, so tomorrow may stand. Without it the limit is
  // the present.
  EXPECT_FALSE(TrueTime::MendKept(date = now.AddDays(1), now.AddDays(2)));
  EXPECT_EQ(date, now.AddDays(1));
  EXPECT_TRUE(TrueTime::MendKept(date));
  EXPECT_EQ(date, now);
}
