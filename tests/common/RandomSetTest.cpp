/*
 * Draws numbers from a weighted set and checks shares, depletion and odd input. Without
 * replacement a drawn entry drops out until reset() or replace() returns it, and an exhausted set
 * rolls 0. Shares are judged by counting a thousand rolls from a seeded generator, which makes the
 * outcome repeatable.
 */
#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::AllOf;
using testing::Ge;
using testing::IsEmpty;
using testing::Le;
using testing::SizeIs;
using testing::UnorderedElementsAre;

class RandomSetTest : public testing::Test {
 protected:
  RandomSetTest() { Random().Seed(7); }

  std::map<int, int> Rolls(bool unweighted = false) {
    std::map<int, int> counts;
    for (int i = 0; i < 1000; ++i) ++counts[set.roll(unweighted)];
    return counts;
  }
  RandomSet set;
};

TEST_F(RandomSetTest, RollsInProportionToTheWeights) {
  set.replacement = true;
  // Also with weights that sum up to one or less.
  for (const float scale : {1.f, 0.01f}) {
    set.clear();
    set.add(1, 30 * scale);
    set.add(2, 40 * scale);
    set.add(3, 30 * scale);
    set.add(4, 0);
    // About 400 of 1000 are expected for a weight of 40 in 100; unweighted, each of the four
    // entries gets about 250, even the one of weight 0.
    EXPECT_THAT(Rolls()[2], AllOf(Ge(340), Le(460)));
    EXPECT_EQ(Rolls()[4], 0);
    EXPECT_THAT(Rolls(true)[4], AllOf(Ge(190), Le(310)));
  }
}

TEST_F(RandomSetTest, WhatWasDrawnIsOutUntilReset) {
  set.addIntRange(4, 6);
  // A range that runs backwards adds nothing.
  set.addIntRange(9, 8);
  EXPECT_THAT((std::vector{set.roll(), set.roll(), set.roll()}), UnorderedElementsAre(4, 5, 6));
  EXPECT_EQ(set.count(), 0);
  EXPECT_EQ(set.roll(), 0);

  set.reset();
  EXPECT_EQ(set.count(), 3);
  set.use(5);
  EXPECT_EQ(set.getWeight(5), 0);
  set.replace(5);
  EXPECT_EQ(set.getWeight(5), 1);

  // Without replacement the stream ends after three, though five were asked for.
  EXPECT_THAT(set.stream(5), UnorderedElementsAre(4, 5, 6));
  set.replacement = true;
  EXPECT_THAT(set.stream(5), SizeIs(5));
}

TEST_F(RandomSetTest, OddInputLeavesTheSetWhole) {
  set.add(3, 2);
  set.use(3);
  set.add(3, 5);  // back in, with its new weight
  set.reset();
  EXPECT_EQ(set.count(), 1);
  EXPECT_EQ(set.getWeight(3), 5);
  {
    const LogCapture log;
    // A number that is still in the set keeps its old weight, and the attempt is logged.
    set.add(3, 9);
    EXPECT_TRUE(log.Has("3"));
  }
  EXPECT_EQ(set.getWeight(3), 5);

  set.clear();
  set.add(0, 0);
  set.add(8, 0);
  EXPECT_EQ(set.roll(), 0);
  EXPECT_EQ(set.count(), 2) << "nothing could be drawn";
  EXPECT_THAT(set.stream(4), IsEmpty());
}

TEST_F(RandomSetTest, SingleDrawsIncludeBothEnds) {
  std::map<int, int> counts;
  for (int i = 0; i < 600; ++i) ++counts[RandomSet::singleInRange({1, 99, 6})];
  EXPECT_THAT(counts, SizeIs(6));
  EXPECT_EQ(counts.begin()->first, 1);
  EXPECT_EQ(RandomSet::singleInRange(5, 5), 5);
}
