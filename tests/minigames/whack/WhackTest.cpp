/*
 * Checks the clock, the lives and the dealing of levels in the whack game. AwaitLevel waits until
 * the screen takes hits, and Miss uses it before it taps, since an earlier tap would not count.
 * Lives are read from the game manager and must survive a restart of the program.
 */
#include "app/player/Prefs.h"
#include "minigames/whack/WhackGameManager.h"
#include "minigames/whack/WhackItem.h"
#include "minigames/whack/WhackUIController.h"
#include "tests/minigames/frame/MinigameTest.h"
#include "tests/minigames/frame/PlayedMinigame.h"

using namespace KVQ::Minigames::Whack;

class WhackTest : public MinigameTest {
 protected:
  static int Lives() { return WhackGameManager::PlayerLife(); }
  void AwaitLevel() {
    ASSERT_TRUE(Until([] { return WhackUIController::Instance()->takesHits(); }));
  }
  void Miss() {
    AwaitLevel();
    // Hitting a melon whose word is not marked incorrect costs a life.
    for (const WhackItem* const melon : WhackUIController::Instance()->whackItems)
      if (melon->wordDefinition && !melon->wordDefinition->incorrect)
        return Tap(melon->object()->parent()->name() + "/Melon");
  }
};

TEST_F(WhackTest, TheClockStandsAtFirstAndUnderPauseAndStore) {
  Play("Whack");
  // Seven seconds exceed the clock's five, so a running clock would have run out.
  Wait(7);
  EXPECT_EQ(Text("Clock/Time"), "5.000");
  Do("solve");
  AwaitLevel();
  EXPECT_FALSE(Sees("Hint"));
  Tap("Pause");
  Wait(7);
  Tap("Resume");
  Tap("TopBar/Coins");
  Wait(7);
  Tap("CloseStore");
  AwaitLevel();
  EXPECT_EQ(Lives(), 3);
  Wait(5);
  EXPECT_EQ(Text("Clock/Time"), "0.000");
  EXPECT_EQ(Lives(), 2);

  // The level is decided: a pause does not wind its clock up again.
  Tap("Pause");
  Tap("Resume");
  Wait(3);
  EXPECT_EQ(Lives(), 2);
}

TEST_F(WhackTest, LivesOutlastAKillAndAContinueBringsThree) {
  Play("Whack");
  Miss();
  Restart();
  Play("Whack");
  EXPECT_EQ(Lives(), 2);
  Miss();
  Miss();
  App::Player()->SetCredits(25);
  Tap("UseCoins");
  AwaitLevel();
  EXPECT_EQ(Lives(), 3);
  EXPECT_EQ(Text("TopBar/Level"), "LVL 1");
}

TEST_F(WhackTest, OnlyLevelsThatCanBeWonAreDealtAndNoneTwice) {
  WhackDataParser::Initialize();
  EXPECT_GE(WhackDataParser::levels.size(), 200u);
  // The first level has an empty first word and the second too few words. The third loses its
  // blank and is cut to five words, the fourth fits as it is.
  WriteResource("minigames/whack/levels.json", R"([{"words": ["", "B", "C", "D", "E", "F"]},
      {"words": ["A", "B"]}, {"words": ["A", "B", "", "C", "D", "E", "F"]},
      {"words": ["A", "B", "C", "D", "E"]}])");
  // Clearing the flag makes the parser read the levels written above instead of keeping those
  // already loaded.
  WhackDataParser::initialized = false;
  std::multiset<int> dealt;
  for (int i = 0; i < 4; ++i) {
    const WhackLevel level = WhackDataParser::GetWhackLevel();
    EXPECT_THAT(ToText(level), testing::EndsWith(R"(["A","B","C","D","E"])"));
    dealt.insert(level.levelIndex);
  }
  // Four deals from two usable levels give each of them twice.
  EXPECT_THAT(dealt, testing::ElementsAre(2, 2, 3, 3));
}

TEST(PlayedWhackTest, ACheckpointOutlastsAKill) {
  PlayToACheckpoint("Whack", "Field");
}
