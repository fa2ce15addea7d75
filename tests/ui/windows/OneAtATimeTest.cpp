/*
 * Tests how two window queues, popups_ and flyouts_, share one screen with notices and lessons.
 * Notices wait until the screen is free, flyouts hide the windows below them, and a lesson, which
 * is an overlay being shown, holds back the flyouts but not the pop-ups. The tests open and close
 * windows in a given order, wait for the transitions, and then read which windows are seen or how
 * opaque a whole queue is.
 */
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/KVQWindowSetting.h"
#include "ui/windows/OneAtATime.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

namespace {

constexpr const char* kNotice = "<KVQWindowSetting backgroundType='UNBLOCKED' isNotice='true'/>";

class OneAtATimeTest : public WindowTest {
 protected:
  // The wait comes first, so the value read is the one after any fade and not one on the way.
  static float Alpha(const WindowQueue& manager) {
    Wait(0.5);
    return manager.moldkitsFromFolder->object()->Get<FadeGroup>()->alpha();
  }
};

TEST_F(OneAtATimeTest, NoticesWaitTakeTurnsAndGiveWay) {
  WriteWindow("GreenWindow", "", kNotice);
  WriteWindow("BlueWindow", "", kNotice);
  auto* const window = popups_->ShowPanelryMonolith<RedWindow>();
  auto* const first = flyouts_->ShowPanelryMonolith<GreenWindow>();
  popups_->ShowPanelryMonolith<BlueWindow>();
  // The notice that waits is not counted, so only the red window is.
  EXPECT_EQ(popups_->GetActiveAndQueuedWindowCount(), 1);
  Wait(1);
  // Joining both lists shows that just one window is seen on the whole screen, whichever queue it
  // belongs to.
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "RedWindow");
  KVQWindow::CloseWindow(window->object());
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "GreenWindow");
  EXPECT_TRUE(OneAtATime::MustWait());
  KVQWindow::CloseWindow(first->object());
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "BlueWindow");
  // An ordinary window does not wait for a notice. The notice goes, and it does not come back once
  // the window has closed.
  popups_->ShowPanelryMonolith<RedWindow>();
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "RedWindow");
  popups_->CloseAllWindows();
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "");
  EXPECT_FALSE(OneAtATime::MustWait());
  // The same object must begin and end, and in between it holds others back just as a notice does.
  OneAtATime::Begin(*root_);
  EXPECT_TRUE(OneAtATime::MustWait());
  OneAtATime::End(*root_);
  EXPECT_FALSE(OneAtATime::MustWait());
}

TEST_F(OneAtATimeTest, ANoticeStandsAboveAWindowThatLeavesRoom) {
  WriteWindow("RedWindow", "", "<KVQWindowSetting leavesRoomForNotices='true'/>");
  WriteWindow("GreenWindow", "", kNotice);
  popups_->ShowPanelryMonolith<RedWindow>();
  popups_->ShowPanelryMonolith<GreenWindow>();
  Wait(1);
  EXPECT_EQ(Seen(*popups_), "RedWindow GreenWindow");
  popups_->ShowPanelryMonolith<BlueWindow>();
  Wait(1);
  // The blue window is no notice and queues behind the red one, but its arrival is enough to send
  // the notice away.
  EXPECT_EQ(Seen(*popups_), "RedWindow");
}

TEST_F(OneAtATimeTest, AFlyoutPutsTheWindowsBelowOutOfSight) {
  popups_->ShowPanelryMonolith<RedWindow>();
  const auto* flyout = flyouts_->ShowPanelryMonolith<BlueWindow>();
  EXPECT_EQ(Alpha(*popups_), 0);
  KVQWindow::CloseWindow(flyout->object());
  EXPECT_EQ(Alpha(*popups_), 1);
  // One that goes as soon as it has come.
  flyout = flyouts_->ShowPanelryMonolith<BlueWindow>();
  // The flyout is closed before a frame has passed. The windows below must come back even though
  // the flyout was hardly there.
  KVQWindow::CloseWindow(flyout->object());
  EXPECT_EQ(Alpha(*popups_), 1);
}

TEST_F(OneAtATimeTest, TheBackKeyIsForTheFlyoutAndNotForWhatHasComeBehindIt) {
  flyouts_->ShowPanelryMonolith<BlueWindow>();
  Wait(1);
  // The red window opens last but lies behind the flyout. The back key goes by what is in front,
  // so it takes two presses to close both.
  popups_->ShowPanelryMonolith<RedWindow>();
  Wait(1);
  Do("key Back");
  Wait(1);
  EXPECT_EQ(Seen(*flyouts_) + Seen(*popups_), "RedWindow");
  Do("key Back");
  Wait(1);
  EXPECT_EQ(Seen(*popups_), "");
}

TEST_F(OneAtATimeTest, FlyoutsWaitForALessonWhichMaySpeakThroughAWindow) {
  auto* const lesson =
      Resources::Make("ui/windows/GameMaskOverlay", root_)->GetBelow<GameMaskOverlay>();
  popups_->ShowPanelryMonolith<RedWindow>();
  flyouts_->ShowPanelryMonolith<BlueWindow>();
  EXPECT_EQ(Alpha(*popups_), 0);
  // A lesson counts even when it lifts nothing. The flyout that was already open is hidden and the
  // pop-up is seen again.
  lesson->ShowOverlay({});
  EXPECT_EQ(Alpha(*popups_), 1);
  EXPECT_EQ(Alpha(*flyouts_), 0);
  flyouts_->CloseCurrentWindow();

  const Ref<BlueWindow> closed = flyouts_->ShowPanelryMonolith<BlueWindow>();
  flyouts_->ShowPanelryMonolith<GreenWindow>();
  Wait(1);
  EXPECT_EQ(Seen(*flyouts_), "");
  // This flyout is closed before it was ever seen. It must leave the queue, so that the green one
  // comes up when the lesson ends.
  KVQWindow::CloseWindow(closed->object());
  lesson->CloseOverlay(true);
  EXPECT_EQ(Alpha(*popups_), 0);
  EXPECT_EQ(Alpha(*flyouts_), 1);
  EXPECT_EQ(Seen(*flyouts_), "GreenWindow");

  // A scene that is laid over this one, and left in the midst of a lesson of its own.
  lesson->ShowOverlay({});
  EXPECT_EQ(Alpha(*flyouts_), 0);
  // The newer overlay takes over from the first, whose lesson no longer holds back the flyouts
  // although it is still open.
  SceneObject* const above = Resources::Make("ui/windows/GameMaskOverlay", root_);
  EXPECT_EQ(Alpha(*flyouts_), 1);
  lesson->CloseOverlay(true);
  above->GetBelow<GameMaskOverlay>()->ShowOverlay({});
  EXPECT_EQ(Alpha(*flyouts_), 0);
  // The overlay goes without being closed, and its lesson must end with it, or flyouts would wait
  // forever.
  above->Destroy();
  EXPECT_EQ(Alpha(*flyouts_), 1);
}

TEST_F(OneAtATimeTest, TheNextWindowWaitsForOneThatALessonHasLifted) {
  // Closing takes half a second with this tween. So 0.4 seconds after the close the next window
  // must still wait, and at 0.9 it must be there.
  WriteWindow("RedWindow", "", "<WindowTransitionTween tweenDuration='0.5'/>");
  auto* const lesson =
      Resources::Make("ui/windows/GameMaskOverlay", root_)->GetBelow<GameMaskOverlay>();
  const auto* const lifted = popups_->ShowPanelryMonolith<RedWindow>();
  const auto* const next = popups_->ShowPanelryMonolith<GreenWindow>();
  Wait(1);
  // The window now hangs in the overlay and not in its queue, which must still wait for it to
  // finish closing.
  lesson->ShowOverlay({lifted->object()});
  KVQWindow::CloseWindow(lifted->object());
  Wait(0.4);
  EXPECT_FALSE(next->object()->active());
  Wait(0.5);
  EXPECT_TRUE(next->object()->active());
}

}  // namespace
