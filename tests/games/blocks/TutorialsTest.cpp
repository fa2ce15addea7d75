/*
 * Plays the tutorial steps on the real screens and checks what is recorded of them. A step counts
 * as done by its bit in tutorialCompleted, so BeAt() with a step named leaves just that one due.
 * The curated boards are put in as saved games and their step is opened by hand, while the last
 * test moves through their order without a screen.
 */
#include "games/blocks/levelfile/TKQDataParser.h"
#include "games/blocks/tutorials/TKQFTUXDemoWindow.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "tests/games/blocks/TimberlynTest.h"
#include "ui/windows/WGWindowManager.h"

namespace Tessarock {

class BlocksTutorialsTest : public TimberlynTest {
 protected:
  void ReachTheLessonOfTurning() {
    BeAt(1, FtuxId::SHAPE_ROTATE);
    Enter(SceneType::Game);
    Wait(1);
    Do("solve 2");
    Await("Bubble");
  }
};

TEST_F(BlocksTutorialsTest, SkippingLeadsToAPlayableThirdLevel) {
  ReachTheLessonOfTurning();
  Tap("Skip");
  Tap("Start");
  Wait(1);
  EXPECT_EQ(Text("LevelName"), "LEVEL 3");
  EXPECT_TRUE(Does("solve 1"));

  // The skip must have been stored, and the skipped lesson itself must not count as learnt.
  Restart();
  EXPECT_EQ(Me().level(), 3);
  EXPECT_TRUE(Me().properties->SkippedTutorial);
  EXPECT_FALSE(Me().GetFtuxStatus(FtuxId::SHAPE_ROTATE));
}

TEST_F(BlocksTutorialsTest, NoSkipIsOfferedThatLeadsNowhere) {
  // Set before the lesson opens. With level 1 as its target, a skip would bring the player no
  // further.
  Econ().skipTutorialLevel = 1;
  ReachTheLessonOfTurning();
  EXPECT_FALSE(Sees("Skip"));
}

// No player is served these boards, so they come as saved games.
TEST_F(BlocksTutorialsTest, OnEachCuratedBoardTheHandShowsTheWinningMove) {
  for (const int id : {1, 2, 3}) {
    SCOPED_TRACE(id);
    StartOver();
    // Board and step share their number, while the chapter's list of levels starts at 0.
    BeAt(id, FtuxId(id));
    TKQDataParser::Instance()->Initialize();
    const LevelRef& board = TKQDataParser::Instance()->TutorialChapter()->levels[size_t(id - 1)];
    Prefs::SetString(GameProgressManager::GetPrefKeyForMode(GameMode::Challenge),
                     TKQFtuxData::CreateFtuxLevel(board).ToString());
    Enter(SceneType::Game);
    // The first board opens straight away, without a start page.
    if (id > 1) Tap("Start");
    Wait(1);
    auto* const window = dynamic_cast<TKQFTUXDemoWindow*>(
        WGWindowManager::Instance()->ShowPanelryMonolith<FTUXDemoWindow>());
    window->ShowFTUXStep(FtuxId(id), nullptr);
    Await("Hand");
    // Each board is won by a single move, the one the hand shows.
    Do("solve 1");
    Await("Continue");
    EXPECT_FALSE(Sees("Hand"));
    // Winning one board does not record its step. That waits until the last board is done.
    EXPECT_FALSE(Me().GetFtuxStatus(FtuxId(id)));
  }
}

TEST_F(BlocksTutorialsTest, TheCuratedStepsAreRecordedAfterTheLastBoard) {
  TKQDataParser::Instance()->Initialize();
  for (const int due : {1, 2, 3}) {
    EXPECT_EQ(TKQFtuxData::PlayerFtuxLevel, due);
    // Checked at the start of each pass, so nothing may be recorded after the first or second
    // board.
    EXPECT_EQ(Me().tutorialCompleted, 0);
    TKQFtuxData::AdvanceFtuxLevel();
  }
  // Bits 1, 2 and 3 are set together, one for each board, which makes 14.
  EXPECT_EQ(Me().tutorialCompleted, 0b1110);
}

}  // namespace Tessarock
