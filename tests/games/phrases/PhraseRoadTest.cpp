// The real program from a fresh start, with the shipped knobs and phrases.

#include "tests/support/PlayedTest.h"

class PhraseRoadTest : public PlayedTest {
 protected:
  void Start() { PlayedTest::Start("--game Saywheel"); }
  void PickACard() {
    Do({"until Chest", "wait 1", "tap Chest", "until PickOne"});
    ASSERT_TRUE(Does("tap Card 2") || Does("tap Card 4"));
    Do({"until NextPuzzle", "wait 3"});
  }
};

TEST_F(PhraseRoadTest, ANewcomerPlaysBothTutorialsAndAKillLosesNothing) {
  Start();
  Do({"until Play", "wait 1", "tap Play", "until Advice", "wait 1"});
  EXPECT_FALSE(Does("tap Solve"));
  Do({"solve"});
  PickACard();
  EXPECT_EQ(game->Number("CoinBalance"), 3000 - 500 + 100 + 45 * 5);
  Do({"tap NextPuzzle", "gone NextPuzzle", "wait 1", "solve 2"});

  Start();
  Do({"until \"CONTINUE\"", "wait 1"});
  EXPECT_EQ(game->Number("Coins"), 2325);
  Do({"tap Play", "until Keyboard", "wait 1"});
  EXPECT_EQ(game->Number("Count"), 80);
  Do({"solve"});
  PickACard();
  EXPECT_EQ(game->Text("Chapter"), "2/10 Levels");

  // Without tokens for a letter, a single move still leads on.
  Do({R"(knob word_gameplay.swq_gp {"itb": 1})", "idle", "tap NextPuzzle", "gone NextPuzzle",
      "wait 1"});
  ASSERT_EQ(game->Number("Count"), 1);
  Do({"solve 1", "until Chest"});
}
