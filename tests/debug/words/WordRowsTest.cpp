/*
 * Presses the word game's rows in the debug panel and checks what they do to the running game:
 * they are refused outside a level, finish the level inside one, replace the controller when the
 * bucket changes, and set a wished word in one game only.
 */
#include "app/player/Player.h"
#include "debug/panel/DebugPanel.h"
#include "tests/debug/panel/DebugTest.h"
#include "words/flow/MainController.h"
#include "words/levels/LXZDataParser.h"

using WordRowsTest = DebugTest;

TEST_F(WordRowsTest, ALevelIsCompletedOnlyInPlayAndThePanelGoes) {
  App::Player()->SetLevel(6);
  StartOnTestDevice();
  Open("");
  for (const std::string row : {"GrantExtraWord", "CompleteLevel", "CompleteChapter"})
    EXPECT_FALSE(Does("debug press " + row)) << row;
  EXPECT_EQ(Report("GetGameLevelTrackingInfo"), "");

  Enter(SceneType::Game);
  Wait(2);
  MainController::instance()->SetShufflesUsed(3);
  EXPECT_THAT(Report("GetGameLevelTrackingInfo"),
              testing::HasSubstr("Shuffles Used: <color=#77BB66>3</color>\n"));
  Use("CompleteLevel");
  EXPECT_FALSE(DebugPanel::IsVisible());
  EXPECT_EQ(App::Player()->level(), 7);
}

TEST_F(WordRowsTest, ABucketBringsTheLevelAnew) {
  StartOnTestDevice();
  Enter(SceneType::Game);
  Wait(1);
  // A Ref tests false once its object is gone, so the wait below ends only when the old controller
  // has been destroyed and another one exists.
  const Ref<MainController> before = MainController::instance();
  Open("DebugOptions_Player");
  Use("SetBucketB");
  EXPECT_EQ(Get("Bucket"), "B");
  EXPECT_TRUE(Until([&] { return !before && MainController::instance(); }));
}

TEST_F(WordRowsTest, OnlyLexomireTakesAWordForTheNextLevel) {
  // The second round also shows that the word set in the first does not outlive the change of
  // game.
  for (const GameId game : {GameId::Lexomire, GameId::Pocketril}) {
    Choose(game);
    StartOnTestDevice();
    Open("DebugOptions_General");
    Does("debug set SetLevel garden");
    EXPECT_EQ(LXZDataParser::QAHACK_SetDesiredLevelGenWord,
              game == GameId::Lexomire ? "garden" : "");
  }
}
