/*
 * Checks that the listener keeps errors only on a test device, and then just the ten latest.
 */
#include "app/support/CompanyDevices.h"
#include "debug/panel/RunkitLoggerListener.h"
#include "engine/data/Log.h"
#include "tests/debug/panel/DebugTest.h"

TEST_F(DebugTest, TestDevicesKeepTheLastErrors) {
  LogCapture quiet;
  RunkitLoggerListener::RegisterForLogs();
  Log::Error("on a player's device");
  CompanyDevices::MakeTestDevice();
  // The first registration was made on a player's device and had no effect, so it is repeated here
  // and the earlier error is absent.
  RunkitLoggerListener::RegisterForLogs();
  EXPECT_TRUE(RunkitLoggerListener::entries().empty());

  // Each error comes twice in a row but is kept once, and warnings are not kept. Of the twelve,
  // numbers 3 to 12 remain.
  for (int i = 1; i <= 12; ++i) {
    Log::Error("error ", i);
    Log::Error("error ", i);
    Log::Warning("warning ", i);
  }
  const std::vector<std::string> entries = RunkitLoggerListener::entries();
  ASSERT_EQ(entries.size(), 10u);
  EXPECT_EQ(entries.front(), "error 3");
  EXPECT_EQ(entries.back(), "error 12");
  EXPECT_TRUE(Logged("on a player's device"));
  EXPECT_TRUE(Logged("error "));
}
