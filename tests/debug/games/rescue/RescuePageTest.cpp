/*
 * Presses Pawlexa's debug rows in a running game and watches the scene, the editor and the player
 * change. The fixture's constructor prepares a saved player, starts the game and opens the default
 * page, so each test begins with rows it can press.
 */
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/editor/SnugpawLevelEditor.h"
#include "games/rescue/player/PWQPlayer.h"
#include "tests/debug/panel/DebugTest.h"

using namespace Pawlexa;

class RescuePageTest : public DebugTest {
 protected:
  RescuePageTest() : DebugTest(GameId::Pawlexa) {
    // The level and the tutorial flags are set and saved before the start, so the game comes up
    // with them in place. The value ~0 sets every bit of the flags.
    App::Player()->SetLevel(13);
    PWQPlayer::Instance()->tutorialCompleted = ~0;
    App::Player()->SaveState();
    StartOnTestDevice();
    Open("");
  }
};

TEST_F(RescuePageTest, AChapterIsCompletedOnce) {
  // The row refuses in this scene. It works only after the Game scene is entered and play has
  // begun.
  EXPECT_FALSE(Does("debug press CompleteChapter"));
  Enter(SceneType::Game);
  ASSERT_TRUE(Until([] { return PWQGameUIController::Instance()->isPlaying; }));
  Use("CompleteChapter");
  // A second press on the completed chapter must be refused.
  EXPECT_FALSE(Does("debug press CompleteChapter"));
  EXPECT_EQ(App::Player()->level(), 21);
}

TEST_F(RescuePageTest, PetsAreShownInTheirAnimationsAndBackIsTheLobby) {
  Use("ShowPetAnimations");
  Await("Tester/Next");
  Tap("Tester/Next");
  EXPECT_EQ(Text("Tester/Animation"), "FALL/SQUASH");
  Tap("Tester/Home");
  Await("Play");
}

TEST_F(RescuePageTest, TheEditorOpensFromTheLobby) {
  Use("GoToLevelEditMode");
  EXPECT_TRUE(Until([] {
    // Instance() can be null while the editor is still loading, so the poll tests it before asking
    // for the mode.
    const auto* const editor = LevelEditor::SnugpawLevelEditor::Instance();
    return editor && editor->isInEditMode();
  }));
}
