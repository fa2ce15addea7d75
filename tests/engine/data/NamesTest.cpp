/*
 * Checks the tables that tie enum values to names, in both directions and through the general text
 * functions. One enum gets its table from the macro, the other from a specialization written by
 * hand, whose names may differ from the identifiers.
 */
#include "engine/data/Names.h"

#include <gtest/gtest.h>

// The gaps matter: Shuffle is 6, so 1 and 7 are values without a name.
enum class Booster : uint8_t { None = 0, Hint = 5, Shuffle, Bomb = 200 };
ENUM_NAMES(Booster, None, Hint, Shuffle, Bomb)

enum Mode { kEasy, kHard };
template <>
struct EnumNames<Mode> {
  static constexpr EnumName<Mode> kAll[] = {{kEasy, "easy"}, {kHard, "really hard"}};
};

TEST(NamesTest, LeadBothWays) {
  for (const Booster booster : ValuesOf<Booster>()) {
    EXPECT_EQ(ValueOf<Booster>(NameOf(booster)), booster);
  }
  EXPECT_EQ(ValuesOf<Booster>().size(), 4u);
  EXPECT_EQ(ValuesOf<Booster>()[1], Booster::Hint);
  EXPECT_EQ(NameOf(Booster::Bomb), "Bomb");
  EXPECT_EQ(NameOf(static_cast<Booster>(1)), "");
  EXPECT_EQ(ValueOf<Booster>("hint"), std::nullopt);
  EXPECT_EQ(ValueOf<Mode>("really hard"), kHard);
}

TEST(NamesTest, AreReadAndWrittenAsText) {
  EXPECT_EQ(Concat(Booster::Shuffle, " ", kEasy, " ", static_cast<Booster>(7)), "Shuffle easy 7");
  Booster booster = Booster::None;
  EXPECT_TRUE(FromText("Bomb", booster));
  EXPECT_EQ(booster, Booster::Bomb);
  EXPECT_TRUE(FromText("6", booster));
  EXPECT_EQ(booster, Booster::Shuffle);
  // A refused text leaves the variable as it was, which the last check confirms.
  EXPECT_FALSE(FromText("7", booster));
  EXPECT_FALSE(FromText("", booster));
  EXPECT_EQ(booster, Booster::Shuffle);
}
