#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/KVQWindowSetting.h"
#include "ui/windows/OneAtATime.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

namespace {

constexpr const char* kNotice = "<KVQWindowSetting backgroundType='UNBLOCKED' isNotice='true'/>";

using OneAtATimeTest = WindowTest;

TEST_F(OneAtATimeTest, NoticesWaitTakeTurnsAndGiveWay) {
  WriteWindow("GreenWindow", "", kNotice);
  WriteWindow("BlueWindow", "", kNotice);
  auto* const window = popups_->ShowPanelryMonolith<RedWindow>();
  auto* const first = flyouts_->ShowPanelryMonolith<GreenWindow>();
  popups_->ShowPanelryMonolith<BlueWindow>();
  EXPECT_EQ(popups_->GetActiveAndQueuedWindowCount(), 1);
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "RedWindow");
  KVQWindow::CloseWindow(window->object());
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "GreenWindow");
  EXPECT_TRUE(OneAtATime::MustWait());
  KVQWindow::CloseWindow(first->object());
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "BlueWindow");
  popups_->ShowPanelryMonolith<RedWindow>();
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "RedWindow");
  popups_->CloseAllWindows();
  Wait(1);
  EXPECT_EQ(Seen(*popups_) + Seen(*flyouts_), "");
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
  EXPECT_EQ(Seen(*popups_), "RedWindow");
}

TEST_F(OneAtATimeTest, AFlyoutPutsTheWindowsBelowOutOfSight) {
  const auto alpha = [this] {
    Wait(0.5);
    return popups_->moldkitsFromFolder->object()->Get<FadeGroup>()->alpha();
  };
  popups_->ShowPanelryMonolith<RedWindow>();
  const auto* flyout = flyouts_->ShowPanelryMonolith<BlueWindow>();
  EXPECT_EQ(alpha(), 0);
  KVQWindow::CloseWindow(flyout->object());
  EXPECT_EQ(alpha(), 1);
  // One that goes as soon as it has come.
  flyout = flyouts_->ShowPanelryMonolith<BlueWindow>();
  KVQWindow::CloseWindow(flyout->object());
  EXPECT_EQ(alpha(), 1);
  // What a lesson says may be one of them.
  flyouts_->ShowPanelryMonolith<BlueWindow>();
  auto* const lesson =
      Resources::Make("ui/windows/GameMaskOverlay", root_)->GetBelow<GameMaskOverlay>();
  lesson->ShowOverlay({});
  EXPECT_EQ(alpha(), 1);
  lesson->CloseOverlay(true);
  EXPECT_EQ(alpha(), 0);
}

}  // namespace
