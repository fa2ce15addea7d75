// Every debug page of every game, whoever wrote it.

#include "net/ServerHandler.h"
#include "tests/debug/panel/DebugTest.h"

#include <set>

namespace {

class DebugPagesTest : public DebugTest, public testing::WithParamInterface<GameId> {
 protected:
  DebugPagesTest() : DebugTest(GetParam()) {}

  void ReadEverything() {
    const std::string home = Do("debug open");
    for (const Json& page : Lines("debug pages")) {
      SCOPED_TRACE(page["page"].Text());
      for (const Json& absent : page["absent"])
        EXPECT_THAT(absent.Text(), testing::StartsWith("DebugOptions_")) << "no such report or row";
      Open(page["page"].Text());
      std::set<std::string> members;
      for (const Json& row : Lines("debug rows"))
        EXPECT_TRUE(members.insert(row["row"].Text()).second) << row["row"].Text() << " twice";

      // Some lead to their parent first, or to the shared main page.
      if (!members.contains("Back")) continue;
      for (int step = 0; step < 3; ++step) Does("debug press Back");
      const std::string shown = Split(Do("debug rows"), "\n").back();
      EXPECT_THAT(shown, testing::AnyOf(home, "BrannochDebugOptionsMain"));
    }
    Does("debug texts");
    Do("debug close");
  }
};

TEST_P(DebugPagesTest, OpenAndReadInLobbyAndPlayAndBackLeadsHome) {
  StartOnTestDevice();
  ReadEverything();
  Enter(SceneType::Game);
  ReadEverything();
}

TEST_P(DebugPagesTest, ALevelOrBalanceThatWasSetOutlivesTheNextSynchronisation) {
  const auto state = [this] {
    return Join(std::array{Get("Level"), Get("Credits"), Get("Gems"), Get("Apples")}, " ");
  };
  const auto synchronise = [this] {
    Do("idle");
    ServerHandler::Instance()->RequestDataFlush();
    Do("idle");
  };
  StartServer();
  StartOnTestDevice();
  Open("DebugOptions_Player");
  for (const auto& presses :
       {std::array{"PlayerLevelUp10", "CreditsPlus10Hint", "GemPlus10000", "Credit100Apples"},
        std::array{"PlayerLevelDown1", "CreditsMinus50", "GemMinus100", "HalfApples"}}) {
    Do("idle");
    const std::string before = state();
    for (const char* row : presses) Use(row);
    const std::string set = state();
    EXPECT_NE(set, before);
    synchronise();
    EXPECT_EQ(state(), set);
    Kill();
    StartOnTestDevice();
    Open("DebugOptions_Player");
    synchronise();
    EXPECT_EQ(state(), set) << "after a kill";
  }
}

using enum WordGames::GameNames;
INSTANTIATE_TEST_SUITE_P(, DebugPagesTest,
                         testing::Values(Lexomire, Pocketril, Groveline, Tilewhirl, Quizline,
                                         Saywheel, Pairsnap, Timberlyn, Pawlexa, Larderlux),
                         [](const auto& game) { return std::string(NameOf(game.param)); });

}  // namespace
