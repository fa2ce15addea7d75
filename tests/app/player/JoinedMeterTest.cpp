/*
 * Tests a meter that starts again when full, after the counts of two devices were joined.
 */
#include "app/player/JoinedMeter.h"
#include "tests/support/GameTest.h"

namespace {

using JoinedMeterTest = GameTest;
const JoinedMeter meter("meter_of_test");
constexpr int kFull = 4;

TEST_F(JoinedMeterTest, WhatTwoDevicesHaveCountedAddsUp) {
  // Counts add up by device, less what was used: 3 + 1 - 4 = 0 in the last case. With 3 + 3 the
  // meter shows 3, one below full; the next makes 7, and 7 - 4 leaves 3.
  const struct {
    const char *what, *own, *other;
    int count, afterNext;
  } cases[] = {
      {"the other one was full since", R"({"a": 3})", R"({"b": 4, "used b": 4})", 3, 0},
      {"more than one holds", R"({"a": 3})", R"({"b": 3})", 3, 3},
      {"both were full after the same three", R"({"a": 4, "used a": 4})",
       R"({"a": 3, "b": 1, "used b": 4})", 0, 1},
      {"numbers, until something is counted", "3", "3", 3, 0},
      {"only the other one has counted since", "3", R"({"before": 3, "b": 1, "used b": 4})", 0, 1},
  };
  for (const auto& [what, own, other, count, afterNext] : cases) {
    const auto join = JoinedSetting::All().at("meter_of_test");
    CKeystash::SetJson("meter_of_test", join(*Json::Parse(own), *Json::Parse(other)));
    EXPECT_EQ(meter.Count(kFull), count) << what;
    meter.Set(count + 1, kFull);
    EXPECT_EQ(meter.Count(kFull), afterNext) << what;
  }
}

}  // namespace
