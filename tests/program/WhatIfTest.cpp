// Short runs of the two tools that let a game go on in copies. The whole of tools/whatif takes half
// an hour, and is for whoever changed what a player wins, pays or owns; that of tools/thrice takes
// five minutes, and is for whoever changed how a screen opens or closes.

#include "tests/support/TestFolder.h"

#include <array>
#include <cstdio>
#include <filesystem>
#include <gtest/gtest.h>

static void ExpectNothingFound(const std::string& tool) {
#ifdef SANITIZE
  if (std::string_view(SANITIZE) == "thread")
    GTEST_SKIP() << "a copied game has threads of its own, which that check can't follow";
#endif
  const std::string build = std::filesystem::path(BuiltProgram("game")).parent_path();
  const std::string command = "BUILD=" + build + " " + tool + " 2>&1";
  FILE* const run = popen(command.c_str(), "r");
  ASSERT_TRUE(run);
  std::string told;
  for (std::array<char, 4096> part; std::fgets(part.data(), part.size(), run);) told += part.data();
  EXPECT_EQ(pclose(run), 0) << told;
}

class WhatIfTest : public testing::TestWithParam<std::string> {};

TEST_P(WhatIfTest, NothingIsLostAtOnePlace) {
  ExpectNothingFound("tools/whatif --built --each 1 --draw 2 " + GetParam());
}

INSTANTIATE_TEST_SUITE_P(, WhatIfTest,
                         testing::Values("Lexomire", "Pocketril", "Tilewhirl", "Groveline",
                                         "Quizline", "Saywheel", "Pairsnap", "Timberlyn", "Pawlexa",
                                         "Larderlux"),
                         [](const auto& game) { return game.param; });

// Menus, and the club, which lies over lobby, level and finished level as a scene of its own.
TEST(ThriceTest, WhatWasOpenedThreeTimesLeavesAllToTouch) {
  ExpectNothingFound("tools/thrice --built ui/stage ui/menus social/clubscreens/entry");
}
