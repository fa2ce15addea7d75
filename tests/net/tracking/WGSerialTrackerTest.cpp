/*
 * Plays a player's returns at chosen times after the install and checks which retention milestones
 * are sent. Visit moves the clock, starts the game anew with an empty tracker and calls
 * OnDeferredReady, which leads to the reports. Every start begins with Kill, so changes to the
 * player are saved before the first visit.
 */
#include "app/player/Player.h"
#include "engine/data/Clock.h"
#include "engine/scene/SceneObject.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/WGSerialTracker.h"
#include "tests/net/tracking/TrackingTest.h"

class WGSerialTrackerTest : public TrackingTest {
 protected:
  void SetUp() override {
    App::Player()->created_at = Clock::utcNow();
    App::Player()->SaveState();
    StartGame();
  }
  void StartGame() {
    Kill();
    tracker_ = std::make_shared<NotingTracker>();
    for (const std::string& event : Events::Milestones()) tracker_->AddEvent(event);
    App::Tracker()->addTracker(tracker_);
    TrackingComponent::FinishInitializing();
    SceneObject::Make("Tracker")->Add<WGSerialTracker>();
  }
  // Starts the game so many hours after the install; answers what was sent.
  std::string Visit(double hours) {
    // The hours count from the install, so the clock moves by the difference alone: Visit(25)
    // after Visit(24) adds one hour.
    Clock::Advance(TimeSpan::FromHours(hours - hours_));
    hours_ = hours;
    StartGame();
    WGSerialTracker::Instance()->OnDeferredReady();
    return Replace(Replace(tracker_->Take(), "{}", ""), "retention", "r");
  }

  std::shared_ptr<NotingTracker> tracker_;
  double hours_ = 0;
};

TEST_F(WGSerialTrackerTest, ReportsWhoComesBack) {
  App::Player()->SaveState();
  EXPECT_EQ(Visit(0), "");
  EXPECT_EQ(Visit(24), "r_d1 ");
  // Still the same day, which has been reported already.
  EXPECT_EQ(Visit(25), "");
  EXPECT_EQ(Visit(48), "r_d2_consecutive r_d2 ");
  EXPECT_EQ(Visit(72), "r_d3_consecutive r_d3 ");
  // Day 6 follows day 3, so the consecutive milestone is missing.
  EXPECT_EQ(Visit(144), "r_d6 ");  // after a gap
  EXPECT_EQ(Visit(30 * 24), "r_d30 ");
}

TEST_F(WGSerialTrackerTest, AGapEndsTheStreak) {
  App::Player()->SaveState();
  Visit(0);
  // 50 hours fall on day 2. Day 1 was skipped, so there is no r_d2_consecutive.
  EXPECT_EQ(Visit(50), "r_d2 ");
}

TEST_F(WGSerialTrackerTest, ReportsEarlyBuyersAndPlayers) {
  App::Player()->num_purchase = 1;
  App::Player()->num_ad_clicks = 10;
  App::Player()->SetLevel(100);
  App::Player()->SaveState();
  Visit(0);
  // Day 1 can come before 24 hours are full. In 0101 the purchases come first and the day second,
  // as in 1007 below for 10 purchases on day 7.
  EXPECT_EQ(Visit(23), "r_d1 purchase_r_0101 d1_lvl_100 d1_ad_clicked_10 ");
  EXPECT_EQ(Visit(72), "r_d3 d3_lvl_100 d3_ad_clicked_10 ");

  Visit(7 * 24);
  App::Player()->num_purchase = 10;
  WGSerialTracker::Instance()->PurchaseAndRetention();
  // The second call must add nothing: the milestone is sent once.
  WGSerialTracker::Instance()->PurchaseAndRetention();
  EXPECT_EQ(tracker_->Take(), "purchase_retention_1007{} ");
}
