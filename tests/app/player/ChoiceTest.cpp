/*
 * Tests how the time noted for a choice is put right once the server tells the true one. A test
 * notes a choice while the device's clock may be wrong, lets hours pass, and then calls Hear, so
 * that Note must come before the Hear that corrects it. Hour reads the stored time back as hours
 * since start_, which makes the numbers given to Hear and the expected ones directly comparable.
 */
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/timing/TrueTime.h"
#include "engine/data/Clock.h"
#include "tests/support/GameTest.h"

static constexpr std::string_view kChanged = "lastWallpaperChange";

class ChoiceTest : public GameTest {
 protected:
  // Off for so long; then there is no network yet.
  void SwitchOffAndOn(int hours) {
    Clock::Advance(TimeSpan::FromHours(hours));
    Do("reboot");
    Kill();
    TrueTime::Recall();
  }
  void Hear(int hours) {
    TrueTime::Hear(Json().Set("srv_time", (start_ + TimeSpan::FromHours(hours)).unixSeconds()));
  }
  double Hour() const { return (CKeystash::GetTime(kChanged) - start_).totalHours(); }

  const DateTime start_ = Clock::utcNow();
  const Choice choice_{kChanged, "wallpaper"};
};

TEST_F(ChoiceTest, WithoutANetworkTheDevicesClockTellsHowLongAgoItWas) {
  Hear(0);
  for (const char* const set : {"+0h", "+300d", "-9h"}) {
    CKeystash::DeleteKey(kChanged);
    Hear(0);
    Do(Concat("clock device ", set));
    SwitchOffAndOn(100);
    choice_.Note();
    EXPECT_LT(Hour(), 1) << "a clock that is ahead would hold against later ones: " << set;
    SwitchOffAndOn(12);
    // The server says 112, and 12 hours have passed since the note, so it lands on 112 - 12 = 100
    // for each setting of the clock.
    Hear(112);
    EXPECT_NEAR(Hour(), 100, 0.1) << set;
  }
}

TEST_F(ChoiceTest, OnlyTheTimeOfOnesOwnIsPutRight) {
  Hear(0);
  SwitchOffAndOn(100);
  choice_.Note();
  // This replaces the time noted here, so the next Hear must leave 30 alone instead of moving it
  // to 100.
  CKeystash::SetTime(kChanged, start_ + TimeSpan::FromHours(30));  // from another device
  Hear(100);
  EXPECT_NEAR(Hour(), 30, 0.1);
  choice_.Note();
  choice_.Note();
  EXPECT_NEAR(Hour(), 100, 0.1);

  SwitchOffAndOn(10);
  choice_.Note();
  Do("clock device +300d");  // the network sets it before the server answers
  Clock::Advance(TimeSpan::FromHours(5));
  // 115 less the 5 hours since the note gives 110; the leap of 300 days must not count as time
  // passed.
  Hear(115);
  EXPECT_NEAR(Hour(), 110, 0.1);

  SwitchOffAndOn(10);
  Do("clock device -2000d");  // its battery was empty
  choice_.Note();
  SwitchOffAndOn(5);
  // The clock leaps between note and answer, so the age can't be told from it. Expected is 130,
  // the hour of the answer, although he chose at 125.
  Do("clock device +2000d");
  Hear(130);
  EXPECT_NEAR(Hour(), 130, 0.1) << "it can't be older than what he had heard before";
}

TEST_F(ChoiceTest, IsLaterThanTheOneBeforeAlsoWhenTheDevicesClockWasPutRightSince) {
  Hear(0);
  choice_.Note();
  const double before = Hour();
  SwitchOffAndOn(100);
  Do("clock device -2000d");  // its battery was empty
  choice_.Note();
  choice_.Note();
  Do("clock device +2000d");
  Hear(101);
  EXPECT_GT(Hour(), before);
}
