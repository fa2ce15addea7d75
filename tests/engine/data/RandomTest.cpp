/*
 * Checks the random source for exact repeatability, even spread and correct limits. Each test
 * seeds its generator with a fixed number, so the statistical bounds give the same result on every
 * run.
 */
#include "engine/data/Random.h"

#include <gtest/gtest.h>
#include <limits>
#include <vector>

// Other devices and stored games count on these very numbers.
TEST(RandomTest, StaysTheSameForEver) {
  StableRandom random(0);
  EXPECT_EQ(random.Next(), 0xE220A8397B1DCDAFu);
  EXPECT_EQ(random.Next(), 0x6E789E6AA1B965F4u);

  // Shuffle, rolls and fraction draw from one sequence, so an extra draw in any of them shifts all
  // that follows.
  random.Seed(42);
  std::vector<int> order{0, 1, 2, 3, 4, 5, 6, 7};
  random.Shuffle(order);
  EXPECT_EQ(order, (std::vector<int>{4, 3, 2, 0, 7, 6, 1, 5}));
  std::vector<int> rolls;
  for (int i = 0; i < 8; ++i) rolls.push_back(random.FromTo(1, 6));
  EXPECT_EQ(rolls, (std::vector<int>{5, 3, 4, 2, 3, 4, 4, 4}));
  EXPECT_FLOAT_EQ(random.FloatFromTo(-1, 3), -0.18625975f);
}

TEST(RandomTest, RangesReachTheirEndsEvenly) {
  StableRandom random(7);
  int counts[6] = {};
  // Six values share 60000 draws, about 10000 each; adding 2 turns -2..3 into the indexes 0..5.
  for (int i = 0; i < 60000; ++i) ++counts[random.FromTo(-2, 3) + 2];
  for (const int count : counts) EXPECT_NEAR(count, 10000, 500);

  // This range holds 2^32 values, more than an int can count.
  constexpr int kLow = std::numeric_limits<int>::min(), kHigh = std::numeric_limits<int>::max();
  bool below = false, above = false;
  for (int i = 0; i < 100; ++i) (random.FromTo(kLow, kHigh) < 0 ? below : above) = true;
  EXPECT_TRUE(below && above);
  EXPECT_EQ(random.Below(1), 0);
  EXPECT_EQ(random.Below(0), 0);
  EXPECT_EQ(random.FromTo(5, 5), 5);

  for (int i = 0; i < 10000; ++i) {
    // Only two floats lie in this range, 1 and about 1.00000012, so rounding up to the excluded
    // end would soon show.
    const float value = random.FloatFromTo(1, 1.0000002f);
    ASSERT_GE(value, 1);
    ASSERT_LT(value, 1.0000002f);
  }
}

TEST(RandomTest, ChancesHoldTrue) {
  StableRandom random(11);
  int hits = 0;
  for (int i = 0; i < 10000; ++i) {
    hits += random.Chance(0.25);
    ASSERT_FALSE(random.Chance(0));
    ASSERT_TRUE(random.Chance(1));
  }
  EXPECT_NEAR(hits, 2500, 200);
}

TEST(RandomTest, TheCommonSourceCanBeSeeded) {
  Random().Seed(5);
  const int first = Random().Below(1000000);
  Random().Seed(5);
  EXPECT_EQ(Random().Below(1000000), first);
}
