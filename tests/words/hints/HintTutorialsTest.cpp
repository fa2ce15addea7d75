// The tutorials that let the player use a hint for free, and the hint of several letters.

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "tests/words/hints/HintTest.h"
#include "ui/windows/WGWindowManager.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/hints/HintHooks.h"
#include "words/hints/WGMegaHintButton.h"
#include "words/hints/tutorials/WGHintMegaDemoPopup.h"
#include "words/hints/tutorials/WGHintPickerDemoPopup.h"

// Set by the step below when a tutorial closes. Both last for the whole run, so a test that looks
// at the flag has to clear it first.
static bool followed = false;
static const Step follows(kWordGames, HintHooks::Get().tutorialClosed, 0, [] { followed = true; });

class HintTutorialsTest : public HintTest {
 protected:
  HintTutorialsTest() {
    Resources::Make("ui/windows/GameMaskOverlay", root_);
    Resources::Make("ui/windows/WGWindowManager", root_);
    MakeButton("words/hints/Mega", {430, -375});
    Frames(2);
  }
  // The level has to be set before Play. Returns what the window manager answered when asked for a
  // tutorial; the second of waiting gives an opened window time to settle before the test taps.
  bool Arrive(int level) {
    App::Player()->SetLevel(level);
    Play("HORSES|DONKEYS");
    const bool shown = WGWindowManager::Instance()->ShowHintTutorial();
    Wait(1);
    return shown;
  }
};

// The free hint leaves 500 coins and turns the label from FREE to 120, so the second tap leaves
// 380.
TEST_F(HintTutorialsTest, TheRegularHintIsFreeOnce) {
  const int level = MetaGame().HintTutorialLevel();
  ASSERT_TRUE(Arrive(level));
  EXPECT_EQ(Price(hint()), "FREE");
  board().HintClick(false, nullptr, nullptr, false);  // a paid one is refused
  EXPECT_EQ(LettersShown(), 0);
  TapOn(hint());
  Wait(1);
  EXPECT_EQ(LettersShown(), 1);
  EXPECT_EQ(coins(), 500);
  EXPECT_EQ(Price(hint()), "120");
  EXPECT_FALSE(Scenes::FindFirst<WGHintButtonDemoPopup>());
  TapOn(hint());
  EXPECT_EQ(coins(), 380);
  EXPECT_FALSE(WGWindowManager::Instance()->ShowHintTutorial());
}

// Here the window manager closes the tutorial, not a tap on the hint. The step has to run inside
// that call, as no frame passes before the check, while the lifted button has a second to go back.
// Closing also uses up the free hint: the next tap costs 120.
TEST_F(HintTutorialsTest, WhoeverClosesItNothingStaysLifted) {
  ASSERT_TRUE(Arrive(MetaGame().HintTutorialLevel()));
  const auto* const overlay = GameMaskOverlay::Instance();
  EXPECT_TRUE(overlay->GetStandInTransformForObject(hint().object()));
  followed = false;
  WGWindowManager::Instance()->CloseAllWindows();
  EXPECT_TRUE(followed) << "before anybody finds the board free";
  Wait(1);
  EXPECT_FALSE(overlay->GetStandInTransformForObject(hint().object()));
  TapOn(hint());
  EXPECT_EQ(coins(), 380);
}

TEST_F(HintTutorialsTest, ThePickerHintIsFreeOnce) {
  App::Player()->properties->LifetimeHints = App::Player()->properties->LifetimeMegaHints = 1;
  ASSERT_TRUE(Arrive(App::getGameEcon()->hintPickerUnlockLevelV2));
  EXPECT_EQ(Price(pick()), "FREE");
  TapOn(pick());
  Frames(2);
  // Picking takes three steps: the button, a cell, the confirmation. This is the fourth cell of
  // DONKEYS, hence the single 1 in 0001000.
  TapOn(*board().lines[1]->cells[3]);
  Frames(2);
  HintPickerController::Instance()->OnHintPickConfirmButtonClicked();
  Wait(1);
  EXPECT_EQ(Progress(), "000000 0001000");
  EXPECT_EQ(coins(), 500);
  EXPECT_EQ(Price(pick()), "240");
  EXPECT_FALSE(Scenes::FindFirst<WGHintPickerDemoPopup>());
}

// A window asked for during the picking is made but stays inactive, and comes up by itself once
// the picking is closed.
TEST_F(HintTutorialsTest, NoWindowOpensOverThePickingOfALetter) {
  App::Player()->SetLevel(App::getGameEcon()->hintPickerUnlockLevelV2);
  Play("HORSES|DONKEYS");
  pick().UpdateDisplay();
  TapOn(pick());
  auto* const window = WGWindowManager::Instance()->ShowPanelryMonolith<WGHintMegaDemoPopup>();
  Wait(1);
  EXPECT_FALSE(window->object()->active());
  HintPickerController::Instance()->OnHintPickCloseButtonClicked();
  Wait(1.5);
  EXPECT_TRUE(window->object()->active());
}

TEST_F(HintTutorialsTest, TheMegaHintIsFreeOnce) {
  App::Player()->properties->LifetimeHints = 1;
  ASSERT_TRUE(Arrive(App::getGameEcon()->hintMEGATutorialLevel));
  TapOn(*Scenes::FindFirst<WGMegaHintButton>());
  Wait(4);
  EXPECT_EQ(LettersShown(), 5);
  EXPECT_EQ(coins(), 500);
  EXPECT_FALSE(Scenes::FindFirst<WGHintMegaDemoPopup>());
  EXPECT_TRUE(board().canHint);
}

// The 650 coins pay for exactly one mega hint. Its five letters go to five of the seven words, so
// each word of three keeps at least two hidden. They count as shown at once, yet the board refuses
// another hint until the run is over. Then a hint with true as first argument adds a sixth letter
// though no coins are left.
TEST_F(HintTutorialsTest, TheMegaHintSpreadsItsLettersOverTheWords) {
  App::Player()->SetCredits(650);
  Play("CAT|DOG|COW|PIG|HEN|OWL|BEE");
  TapOn(*Scenes::FindFirst<WGMegaHintButton>());
  EXPECT_EQ(coins(), 0);
  EXPECT_EQ(LettersShown(), 5);
  for (const LineWord* const line : board().lines) EXPECT_GE(line->HiddenCellsCount(), 2);
  board().HintClick(true, nullptr, nullptr, false);  // not while it runs
  EXPECT_EQ(LettersShown(), 5);
  Wait(2);
  board().HintClick(true, nullptr, nullptr, false);
  EXPECT_EQ(LettersShown(), 6);
}
