// From the last word of a level to the first of the next one.

#include "tests/words/completion/CompletionTest.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/completion/ChapterReward.h"
#include "words/flow/MainController.h"

using LevelCompletePopupTest = CompletionTest;

TEST_F(LevelCompletePopupTest, LeadsToTheNextLevelOnceItsButtonIsThere) {
  Enter(2);
  SolveAndWait();
  ASSERT_TRUE(Popup());
  EXPECT_EQ(TextOf("Title"), "•LEVEL COMPLETE•");
  EXPECT_TRUE(Shows("LevelClear"));
  EXPECT_FALSE(Shows("ChapterClear"));
  EXPECT_EQ(TextOf("Found"),
            Format("You found all {0} words", WordRegion::instance()->lines.size()));
  TapOn("Continue");
  Wait(1);
  EXPECT_TRUE(Popup()) << "the first touch only brings it into sight";
  // The second touch in a row must not skip a level: from 2 the player comes to 3, not to 4.
  TapOn("Continue");
  TapOn("Continue");
  Wait(2);
  EXPECT_EQ(App::Player()->level(), 3);
  EXPECT_FALSE(MainController::instance()->IsLevelComplete());
  EXPECT_FALSE(Popup());
}

TEST_F(LevelCompletePopupTest, TheGameGoesOnHoweverThePopupCloses) {
  // Neither way of closing touches the button, yet both have to start the next level, or the
  // player would be left on a solved board.
  for (const bool byBackKey : {true, false}) {
    SCOPED_TRACE(byBackKey);
    Enter(2);
    SolveAndWait();
    ASSERT_TRUE(Popup());
    if (byBackKey)
      Key("Back");
    else
      WGWindowManager::Instance()->CloseAllWindows();
    Wait(2);
    EXPECT_FALSE(MainController::instance()->IsLevelComplete());
    EXPECT_EQ(App::Player()->level(), 3);
  }
}

TEST_F(LevelCompletePopupTest, LeavingForTheLobbyIsNotTurnedBack) {
  Enter(2);
  SolveAndWait();
  ASSERT_TRUE(Popup());
  // The popup goes away with its scene. That must not count as going on to the next level, which
  // would bring the player back into the game.
  Scenes::Load("LaunchScene");
  Wait(2);
  EXPECT_EQ(Scenes::active()->name(), "LaunchScene");
}

TEST_F(LevelCompletePopupTest, AChapterPaysWhenItEndsAndNeverAgain) {
  Enter(4);
  const Decimal before = CurrencyController::GetBalance();
  Solve();
  // Read before the popup is in sight: the coins are in the balance once the level is settled, and
  // the popup only shows them.
  const Decimal won = ChapterReward::Paid().coins;
  const Decimal after = before + won;
  EXPECT_GT(won, 0);
  EXPECT_EQ(CurrencyController::GetBalance(), after);

  Wait(2.2);
  EXPECT_EQ(TextOf("Title"), "•CHAPTER COMPLETE•");
  EXPECT_FALSE(Shows("LevelClear"));
  EXPECT_EQ(TextOf("Reward"), Concat("+", won));
  Wait(2);
  Key("Back");  // is a tap on it
  // The back key has already collected, so this is a second try. The balance checked below shows
  // that neither of them pays again.
  TapOn("Collect");
  Wait(1);
  EXPECT_TRUE(Popup());  // coins are flying
  Wait(6);
  EXPECT_FALSE(Window());
  EXPECT_EQ(CurrencyController::GetBalance(), after);
  EXPECT_EQ(App::Player()->level(), 5);

  Solve();  // an ordinary level
  EXPECT_EQ(CurrencyController::GetBalance(), after);
}

TEST_F(LevelCompletePopupTest, GivesWayToAnotherWindowAndComesBack) {
  Enter(2);
  SolveAndWait();
  // A Ref becomes empty when its object is destroyed. So it can tell that the same popup returns
  // after the message, and at the end that it is really gone.
  const Ref<LevelCompletePopup> popup = Popup();
  ASSERT_TRUE(popup);
  ASSERT_TRUE(popup->OpenStackingMonolith<WGMessagePopup>());
  Wait(1);
  // The popup still exists but is no longer the current window.
  EXPECT_FALSE(Popup());
  EXPECT_TRUE(Window());
  KVQWindow::CloseWindow(Window());
  Wait(1);
  EXPECT_EQ(Popup(), popup);
  Wait(3);
  TapOn("Continue");
  Wait(2);
  EXPECT_FALSE(popup);
  EXPECT_EQ(App::Player()->level(), 3);
}
