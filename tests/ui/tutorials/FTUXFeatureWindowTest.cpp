/*
 * Checks a tutorial window that lifts the button it explains out of the scene and puts it back
 * when it closes. Each test queues a window, sets it up and lets it settle. Taps then show what
 * still answers, and clicks_ counts the ones that reached a button of the scene.
 */
#include "app/behavior/MetaGameBehavior.h"
#include "tests/ui/popups/PopupTest.h"
#include "ui/tutorials/FTUXFeatureWindow.h"

class FTUXFeatureWindowTest : public PopupTest {
 protected:
  FTUXFeatureWindowTest() {
    Resources::Make("ui/windows/GameMaskOverlay", root_);
    target_ = Pad("Hint", {100, 300, 150, 150});
    target_->Add<Button>()->clicked.Add(Action([this] { ++clicks_; }));
  }
  FTUXFeatureWindow* Queue() { return popups_->ShowPanelryMonolith<FTUXFeatureWindow>(); }
  bool open() const { return popups_->HasQueuedWindows(); }

  SceneObject* target_;
  int clicks_ = 0;
};

TEST_F(FTUXFeatureWindowTest, TheButtonItExplainsStillWorks) {
  // Setup may come before the window has opened or after, and both orders must lead to the same
  // result.
  for (const bool setUpFirst : {true, false}) {
    FTUXFeatureWindow* const window = Queue();
    if (!setUpFirst) Settle();
    // A null among the targets is passed over.
    window->Setup("Try it!", "GOT IT", {nullptr, target_});
    if (setUpFirst) Settle();
    // While the window is open the target hangs elsewhere, above the mask.
    ASSERT_NE(target_->parent(), root_);

    clicks_ = 0;
    Tap(target_->worldPosition());
    Settle();
    // One tap does two things: it reaches the button's own action and closes the window.
    EXPECT_EQ(clicks_, 1);
    EXPECT_FALSE(open());
    EXPECT_EQ(target_->parent(), root_);
  }
  // The count is still 1 from the last round, so 2 means that the tap counted once and that no
  // listener was left behind.
  Tap(target_->worldPosition());  // nothing of the window is left on it
  EXPECT_EQ(clicks_, 2);
}

TEST_F(FTUXFeatureWindowTest, NothingElseClosesItButItsOwnButton) {
  SceneObject* const other = Pad("Other", {700, 300, 150, 150});
  other->Add<Button>()->clicked.Add(Action([this] { ++clicks_; }));
  FTUXFeatureWindow* const window = Queue();
  window->Setup("Try it!", "GOT IT", {target_});
  Settle();
  Tap(other->worldPosition());
  Settle();
  EXPECT_EQ(clicks_, 0);
  EXPECT_TRUE(open());
  Tap(window->buttonText->object()->worldPosition());
  Settle();
  EXPECT_FALSE(open());
}

TEST_F(FTUXFeatureWindowTest, ShowsWhatTheLevelTeaches) {
  const MetaGameBehavior& game = MetaGame();
  struct Case {
    int level;
    bool art, hand;
  };
  for (const Case& c : {Case{game.HintTutorialLevel(), true, false},
                        Case{game.PickerHintTutorialLevel(), false, true}, Case{1, false, false}}) {
    // The level is set before the window is queued, so it is right whenever the window looks at
    // it. Level 1 teaches neither hint and shows no picture.
    PopupGame::level = c.level;
    FTUXFeatureWindow* const window = Queue();
    window->Setup("Try it!", "GOT IT", {target_});
    Settle();
    EXPECT_EQ(window->shuffleFtux->activeInTree(), c.art) << c.level;
    EXPECT_EQ(window->pickerHintFtux->activeInTree(), c.hand) << c.level;
    if (c.hand) {
      EXPECT_EQ(window->pickerHintFtux->worldPosition(), target_->worldPosition());
    }
    window->Close();
    Settle();
  }
}
