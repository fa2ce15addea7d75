#include "engine/data/Clock.h"
#include "engine/scene/World.h"
#include "platform/Device.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

TEST(Device, EachInstallationHasAnIdOfItsOwn) {
  World::Reset();
  const std::string id = Device::Id();
  EXPECT_THAT(id, testing::MatchesRegex("uia-[A-Z]{12}"));
  EXPECT_EQ(Device::Id(), id);
  World::Reset();  // forgets the stored settings
  EXPECT_NE(Device::Id(), id);
}

TEST(Device, TimeZoneInWholeHours) {
  const std::pair<double, int> cases[] = {{-5, -5}, {5.5, 6}, {-3.5, -4}, {5.75, 6}, {0, 0}};
  for (const auto& [hours, rounded] : cases) {
    Clock::SetTimeZone(TimeSpan::FromHours(hours));
    EXPECT_EQ(Device::TimeZone(), rounded) << hours;
  }
  Clock::Reset();
}
