#include "engine/data/Clock.h"
#include "engine/data/Text.h"

#include <ctime>
#include <gtest/gtest.h>

class ClockTest : public testing::Test {
 protected:
  ~ClockTest() override { Clock::Reset(); }

  const DateTime noon_{2024, 5, 6, 12};
  const TimeSpan day_ = TimeSpan::FromDays(1);
};

TEST_F(ClockTest, TellsTheSystemsTime) {
  EXPECT_LE(std::abs(Clock::utcNow().unixSeconds() - std::time(nullptr)), 1);
  const double before = Clock::realSeconds();
  EXPECT_GE(before, 0);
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
  Clock::SetServerNow(noon_ - day_);
  Clock::SetDeviceNow(noon_ + day_ * 30);
  EXPECT_EQ(Clock::utcNow(), noon_ - day_);
  Clock::Advance(day_);
  EXPECT_EQ(Clock::utcNow(), noon_);
  EXPECT_EQ(Clock::deviceNow(), noon_ + day_ * 31);

  const double seconds = Clock::realSeconds();
  Clock::Shift(-day_);
  EXPECT_EQ(Clock::utcNow(), noon_ - day_);
  EXPECT_EQ(Clock::realSeconds(), seconds) << "never goes back";
}

TEST_F(ClockTest, KnowsTheServersTimeAfterARestart) {
  Clock::Stop();
  EXPECT_EQ(Clock::ServerTimeToKeep(), "");
  Clock::SetDeviceNow(noon_ + day_);
  Clock::SetServerNow(noon_);
  const std::string kept = Clock::ServerTimeToKeep();
  EXPECT_FALSE(Clock::SetServerNow(noon_)) << "no need to write it again";

  Clock::SetDeviceNow(noon_ + day_ * 40);
  Clock::Advance(day_);
  Clock::RecallServerTime(kept);
  EXPECT_EQ(Clock::utcNow(), noon_ + day_) << "whatever the device shows";
  EXPECT_TRUE(Clock::hasServerTime());

  Clock::SetBoot(1);
  for (const auto& [device, passed] :
       {std::pair(41.0, 1.0), {0.5, 0.5}, {-3.0, 0.0}}) {  // days since it was switched off
    Clock::SetDeviceNow(noon_ + day_ * (1 + device));
    Clock::RecallServerTime(kept);
    EXPECT_EQ(Clock::utcNow(), noon_ + day_ * passed) << device;
  }
  EXPECT_TRUE(Clock::mayBeBehind());
  Clock::Advance(day_);
  const std::string keptBehind = Clock::ServerTimeToKeep();
  Clock::Advance(day_);
  Clock::RecallServerTime(keptBehind);
  EXPECT_EQ(Clock::utcNow(), noon_ + day_ * 2);
  EXPECT_FALSE(Clock::hasServerTime()) << "a restart makes it no better";
  EXPECT_TRUE(Clock::SetServerNow(noon_ + day_ * 5));
  EXPECT_TRUE(Clock::hasServerTime());
  Clock::RecallServerTime("soon");
  EXPECT_EQ(Clock::utcNow(), noon_ + day_ * 5);
}

TEST_F(ClockTest, LocalTimeFollowsTheTimeZone) {
  Clock::Stop();
  Clock::SetDeviceNow(noon_);
  Clock::SetTimeZone(TimeSpan::FromHours(13));
  EXPECT_EQ(Clock::localNow(), DateTime(2024, 5, 7, 1));
  EXPECT_EQ(Clock::today(), DateTime(2024, 5, 7));
  EXPECT_EQ(Clock::ToUtc(Clock::localNow()), noon_);
}

TEST_F(ClockTest, LocalTimeKnowsSummer) {
  const char* before = std::getenv("TZ");
  const std::string zone = before ? before : "";
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  tzset();
  EXPECT_EQ(Clock::ToLocal(noon_), DateTime(2024, 5, 6, 14));
  for (const DateTime utc : {noon_, noon_.AddMonths(7), DateTime(2024, 3, 31, 0, 59),
                             DateTime(2024, 3, 31, 1), DateTime(2024, 10, 27, 2)}) {
    EXPECT_EQ(Clock::ToUtc(Clock::ToLocal(utc)), utc) << ToText(utc);
  }
  before ? setenv("TZ", zone.c_str(), 1) : unsetenv("TZ");
  tzset();
}
