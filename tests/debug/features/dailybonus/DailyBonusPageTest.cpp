#include "engine/data/Clock.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "tests/debug/panel/DebugTest.h"

class DailyBonusPageTest : public DebugTest {
 protected:
  void SetUp() override {
    StartOnTestDevice();
    WGDailyBonusManager::ForceUpdateLastCollectTime(Clock::utcNow());
    ASSERT_FALSE(WGDailyBonusManager::isReadyToCollect());
  }
};

TEST_F(DailyBonusPageTest, AShiftCountsOnlyOnceItIsSet) {
  Open("DebugOptions_DailyBonus");
  const std::string before = Get("LastCollect_LocalTime");
  Use("Sub1Day");
  EXPECT_NE(Get("LastCollect_LocalTime"), before);
  EXPECT_FALSE(WGDailyBonusManager::isReadyToCollect());
  Use("ForceUpdateLastCollectTime");
  EXPECT_TRUE(WGDailyBonusManager::isReadyToCollect());
}

TEST_F(DailyBonusPageTest, TheClockPageBringsTomorrowsBonus) {
  Open("DebugOptions_DateTime");
  Use("Add1");
  EXPECT_TRUE(WGDailyBonusManager::isReadyToCollect());
}
