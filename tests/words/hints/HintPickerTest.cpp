// Hints whose letter the player picks.

#include "app/econ/GameEcon.h"
#include "engine/ui/controls/Button.h"
#include "tests/words/hints/HintTest.h"

class HintPickerTest : public HintTest {
 protected:
  // The level is raised before the board is made, and the button is refreshed last, so the tests
  // start with the picker unlocked.
  HintPickerTest() {
    App::Player()->SetLevel(App::getGameEcon()->hintPickerUnlockLevelV2);
    Play("CAT|DOGS");
    pick().UpdateDisplay();
  }
  void TapCell(size_t line, size_t cell) {
    TapOn(*board().lines[line]->cells[cell]);
    // Gives the tap time to be handled before the test looks at the result.
    Frames(2);
  }
  void TapButton(HintPickerButtonType type) {
    for (auto* const button : Scenes::FindAll<WGHintPickerButton>())
      if (button->buttonType == type) TapOn(*button);
    Frames(2);
  }
  void Open() { TapButton(HintPickerButtonType::pick); }
};

TEST_F(HintPickerTest, RevealsTheLetterThatWasConfirmed) {
  Open();
  TapCell(0, 1);
  // The second choice replaces the first, and neither costs anything before it is confirmed. Then
  // cell 2 of DOGS opens for 240 coins.
  TapCell(1, 2);  // the player thinks again
  EXPECT_EQ(LettersShown(), 0);
  EXPECT_EQ(coins(), 500);
  TapButton(HintPickerButtonType::confirm);
  EXPECT_EQ(Progress(), "000 0010");
  EXPECT_EQ(coins(), 260);
  EXPECT_FALSE(HintPickerController::IsPickingHint);
}

TEST_F(HintPickerTest, CanBeLeftWithoutAHint) {
  std::string states;
  HintPickerController::Instance()->OnPickOverlayStateChanged.Add(
      [&](bool open) { states += open ? "open " : "closed "; });
  Open();
  TapCell(0, 1);
  // Cancel gives up the chosen letter but picking goes on; close is what ends it. That is why a
  // single "closed" is recorded.
  TapButton(HintPickerButtonType::cancel);
  EXPECT_TRUE(HintPickerController::IsPickingHint);
  TapButton(HintPickerButtonType::close);
  EXPECT_EQ(states, "open closed ");
  EXPECT_EQ(coins(), 500);
  // Once the picker is closed, a tap on a cell must no longer choose or reveal anything.
  TapCell(0, 1);
  EXPECT_EQ(LettersShown(), 0);
}

TEST_F(HintPickerTest, TheBackKeyEndsThePickingOnly) {
  // Gives true when the key was consumed: after one frame it no longer counts as pressed.
  const auto pressed = [](const char* key) {
    Input::Feed({.kind = RawInput::kKey, .key = {.key = key}});
    Frames(1);
    return !Input::KeyPressed(key);  // somebody took it
  };
  Open();
  TapCell(0, 1);
  EXPECT_TRUE(pressed("Back"));
  EXPECT_FALSE(HintPickerController::IsPickingHint);
  EXPECT_EQ(coins(), 500);
  // With the picker closed the key is left for others to handle.
  EXPECT_FALSE(pressed("Back"));
}

TEST_F(HintPickerTest, ALetterThatCameMeanwhileIsNotPaidFor) {
  Open();
  TapCell(0, 1);
  // The chosen cell is filled between choosing and confirming, so there is nothing left to sell
  // and the coins stay.
  board().lines[0]->ShowHint(board().lines[0]->cells[1]);
  TapButton(HintPickerButtonType::confirm);
  EXPECT_EQ(coins(), 500);
}

TEST_F(HintPickerTest, OpensForWhoCanPay) {
  // One coin below the price of 240, so the button leads to the store instead of the picker.
  App::Player()->SetCredits(239);
  Open();
  EXPECT_FALSE(HintPickerController::IsPickingHint);
  // Opened this way, picking works without enough coins, and confirming charges nothing.
  HintPickerController::Instance()->OnHintPickButtonClicked(true);
  TapCell(0, 0);
  TapButton(HintPickerButtonType::confirm);
  EXPECT_EQ(Progress(), "100 0000");
  EXPECT_EQ(coins(), 239);
  EXPECT_TRUE(Logged("WGStoreProxy")) << "the store has no window manager here";
}

TEST_F(HintPickerTest, IsLockedBelowItsLevel) {
  // The lock depends on the player's level, and the button shows the change after UpdateDisplay.
  App::Player()->SetLevel(App::getGameEcon()->hintPickerUnlockLevelV2 - 1);
  pick().UpdateDisplay();
  EXPECT_TRUE(pick().lockedGroup->active());
  EXPECT_EQ(pick().unlockLevelText->text(), "UNLOCK AT LEVEL 20");
  Open();
  EXPECT_FALSE(HintPickerController::IsPickingHint);
}
