/*
 * Checks the clock that test devices can move, and the date texts that are stored. SetUp sets
 * server time to 23:30 UTC, the device three hours ahead and the zone to five hours behind, so a
 * result shows which clock and zone it came from. Shifts are kept in Prefs as seconds.
 */
#include "app/NotificationCenter.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "tests/support/GameTest.h"

static constexpr int kDay = 86400;

struct ReadyCounter : Component {
  void OnDeferredReady() { ++heard; }
  int heard = 0;
};
// The notification center finds the method by its name as text, so it has to be described here.
DESCRIBE(ReadyCounter, Component) {
  FUNCTIONS(OnDeferredReady);
}

class DateTimeCheatTest : public GameTest {
 protected:
  void SetUp() override {
    Clock::SetTimeZone(TimeSpan::FromHours(-5));
    Clock::SetDeviceNow(now + TimeSpan::FromHours(3));
    Clock::SetServerNow(now);
  }
  const DateTime now{2024, 5, 6, 23, 30};
};

TEST_F(DateTimeCheatTest, OnlyTestDevicesMoveTheClock) {
  // The shift is stored before the device is a test device, so the clock ignores it, while the
  // simulated date already shows it: 18:30 local time on the next day.
  Prefs::SetInt("DebugTimeDateCheat", kDay);
  EXPECT_EQ(DateTimeCheat::UtcNow(), now);
  EXPECT_EQ(DateTimeCheat::Now(), DateTime(2024, 5, 6, 18, 30));
  EXPECT_EQ(DateTimeCheat::Today(), DateTime(2024, 5, 6));
  EXPECT_EQ(DateTimeCheat::Seconds(), 0);
  EXPECT_EQ(DateTimeCheat::GetSimulatedDate(), "05/07/2024 18:30");

  CompanyDevices::MakeTestDevice();
  EXPECT_EQ(DateTimeCheat::UtcNow(), now.AddDays(1));
  EXPECT_EQ(DateTimeCheat::ServerNow(), now.AddDays(1));
  EXPECT_EQ(DateTimeCheat::Today(), DateTime(2024, 5, 7));
}

TEST_F(DateTimeCheatTest, ChangesAreKeptAndAnnounced) {
  CompanyDevices::MakeTestDevice();
  auto* counter = SceneObject::Make("Counter")->Add<ReadyCounter>();
  NotificationCenter::DefaultCenter()->AddObserver(counter, "OnDeferredReady");
  int shown = 0;
  DateTimeCheat::simulatedDateChanged.Add([&] { ++shown; });

  DateTimeCheat::AddDays(2);
  // With false the shift is stored and simulatedDateChanged is raised, but OnDeferredReady is not
  // posted: two changes shown, one heard.
  DateTimeCheat::AddSeconds(-30, false);
  EXPECT_EQ(DateTimeCheat::Seconds(), 2 * kDay - 30);
  EXPECT_EQ(Prefs::GetInt("DebugTimeDateCheat"), 2 * kDay - 30);
  EXPECT_EQ(counter->heard, 1);
  EXPECT_EQ(shown, 2);

  // Two billion days are about 1.7e14 seconds, far beyond an int, so the sum stops at the largest
  // int instead of wrapping round.
  DateTimeCheat::AddDays(2'000'000'000);
  EXPECT_EQ(DateTimeCheat::Seconds(), 2147483647) << "as far as it goes";

  DateTimeCheat::ResetDate();
  EXPECT_EQ(DateTimeCheat::UtcNow(), now);
  EXPECT_FALSE(Prefs::HasKey("DebugTimeDateCheat"));
  // Heard for both calls of AddDays and for the reset.
  EXPECT_EQ(counter->heard, 3);
}

TEST_F(DateTimeCheatTest, StoredTexts) {
  const DateTime time(2024, 1, 2, 23, 4, 5);
  EXPECT_EQ(KVQDateTime::SerializeInvariant(time), "01/02/2024 23:04:05");
  EXPECT_EQ(KVQDateTime::ParseInvariant("01/02/2024 23:04:05", {}), time);
  EXPECT_EQ(KVQDateTime::Parse("", time), time);
  // Without a fallback, unreadable text becomes the present time and leaves a log line; empty text
  // above takes the fallback given.
  EXPECT_EQ(KVQDateTime::Parse("soon"), now);
  EXPECT_TRUE(Logged("Couldn't parse: soon"));
}
