// What comes between costs a player nothing: a short run of tools/whatif, which tries two things at
// one place of each game. The whole of it takes half an hour, and is for whoever changed what a
// player wins, pays or owns.

#include "tests/support/TestFolder.h"

#include <array>
#include <cstdio>
#include <filesystem>
#include <gtest/gtest.h>

class WhatIfTest : public testing::TestWithParam<std::string> {};

TEST_P(WhatIfTest, NothingIsLostAtOnePlace) {
#ifdef SANITIZE
  if (std::string_view(SANITIZE) == "thread")
    GTEST_SKIP() << "a copied game has threads of its own, which that check can't follow";
#endif
  const std::string build = std::filesystem::path(BuiltProgram("game")).parent_path();
  const std::string command =
      "BUILD=" + build + " tools/whatif --built --each 1 --draw 2 " + GetParam() + " 2>&1";
  FILE* const run = popen(command.c_str(), "r");
  ASSERT_TRUE(run);
  std::string told;
  for (std::array<char, 4096> part; std::fgets(part.data(), part.size(), run);) told += part.data();
  EXPECT_EQ(pclose(run), 0) << told;
}

INSTANTIATE_TEST_SUITE_P(, WhatIfTest,
                         testing::Values("Lexomire", "Pocketril", "Tilewhirl", "Groveline",
                                         "Quizline", "Saywheel", "Pairsnap", "Timberlyn", "Pawlexa",
                                         "Larderlux"),
                         [](const auto& game) { return game.param; });
