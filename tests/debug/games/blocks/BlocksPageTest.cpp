#include "games/blocks/player/SlabwisePlayer.h"
#include "tests/debug/panel/DebugTest.h"

class BlocksPageTest : public DebugTest {
 protected:
  BlocksPageTest() : DebugTest(GameId::Timberlyn) {
    Me().SetLevel(30);
    Me().tutorialCompleted = 0x7FFF;
    Me().SaveState();
    StartOnTestDevice();
    Open("");
  }
  static Tessarock::SlabwisePlayer& Me() { return *Tessarock::SlabwisePlayer::Instance(); }
};

TEST_F(BlocksPageTest, LivesThatWereTakenStayAwayUntilTheirTimeIsUp) {
  Set("Lives", "9");
  EXPECT_EQ(Get("Lives"), "5");
  Me().lastLifeTopupTime = DateTime(2020, 1, 1);
  EXPECT_EQ(Get("LifeTimer"), "MAX");
  Set("Lives", "2");
  Me().RefreshPlayerLives();
  EXPECT_EQ(Get("Lives"), "2");
  EXPECT_NE(Get("LifeTimer"), "MAX");
}

TEST_F(BlocksPageTest, LevelRowsWorkOnlyInALevel) {
  Use("FailLevel");
  EXPECT_TRUE(Logged("Option works only in-game."));
  Enter(SceneType::Game);
  Wait(1);
  for (const char* easy : {"True", "False"}) {
    Use("EasyMode");
    EXPECT_EQ(Get("EasyMode"), easy);
  }
  Use("RefreshAllShapes");
  Use("GoNextLevelQuick");
  EXPECT_EQ(Me().level(), 31);
  Wait(1);
  Use("CompleteLevel");
  EXPECT_FALSE(Does("debug press CompleteChapter")) << "it would skip a chapter and win nothing";
  EXPECT_TRUE(Until([] { return Me().level() == 32; }));
  Use("ResetFtuxPowerups");
  EXPECT_EQ(Me().tutorialCompleted, 0x7FFF & ~0b111'0000);
}
