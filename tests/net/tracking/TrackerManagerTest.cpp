/*
 * Checks how the manager hands events to the trackers added to it, with a NotingTracker that
 * writes down as text what arrives. Events wait until TrackingComponent::FinishInitializing has
 * run and then reach the trackers whose list or pattern fits the name. On a test device they end
 * in a log stash instead. Take also empties the text, so each check sees just what came since the
 * one before.
 */
#include "app/support/CompanyDevices.h"
#include "engine/data/Log.h"
#include "net/reports/LogStash.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/net/tracking/TrackingTest.h"

class TrackerManagerTest : public TrackingTest {
 protected:
  // Initialization is left to the tests, because one of them needs events from before it.
  void SetUp() override {
    tracker_->AddEvent("Level Up");
    App::Tracker()->addTracker(tracker_);
  }

  std::shared_ptr<NotingTracker> tracker_ = std::make_shared<NotingTracker>();
};

TEST_F(TrackerManagerTest, SendsWhatTheTrackerHasOnItsList) {
  TrackingComponent::FinishInitializing();
  // With a property named, just its value is sent, and nothing at all if the data lacks it. The
  // number keeps its digits: 2.50 does not become 2.5.
  tracker_->AddEvent("Tip", "amount");
  // The pattern is anchored at the start alone: raid_12 fits although one digit is asked for, my
  // raid_12 does not.
  tracker_->AddPattern("^raid_[0-9]", "won");
  TrackerManager& manager = *App::Tracker();

  const struct {
    const char* name;
    const char* data;
    const char* sent;
  } kCases[] = {
      {"Level Up", R"({"a":1})", R"(Level Up{"a":1} )"},
      {"Level Up", "{}", "Level Up{} "},
      {"level up", "{}", ""},
      {"Tip", R"({"amount":2.50,"b":1})", "Tip(amount=2.50) "},
      {"Tip", R"({"b":1})", ""},
      {"raid_12", R"({"won":true})", "raid_12(won=true) "},
      {"raid_12", "{}", ""},
      {"my raid_12", R"({"won":true})", ""},
  };
  for (const auto& c : kCases) {
    manager.track(c.name, Json::Parse(c.data).value());
    EXPECT_EQ(tracker_->Take(), c.sent) << c.name << c.data;
  }

  // NotingTracker sets "seen" on the data it is given. The new tracker comes second in line, so it
  // finds the mark in an event that had no data.
  const auto next = std::make_shared<NotingTracker>();
  next->AddEvent("Level Up");
  manager.addTracker(next);
  manager.track("Level Up");
  EXPECT_EQ(next->Take(), R"(Level Up{"seen":true} )")
      << "what one tracker adds, the next ones see";

  EXPECT_FALSE(manager.find("Level Up"));  // only test devices count
}

TEST_F(TrackerManagerTest, KeepsEarlyEventsUntilTheTrackersAreReady) {
  App::Tracker()->track("Level Up", "n", 1);
  App::Tracker()->trackOnce("Level Up", "n", 2);
  App::Tracker()->superProperty("Bucket", "A");
  // A super property does not wait for initialization, unlike the two events before it.
  EXPECT_EQ(tracker_->Take(), "Bucket=A ");
  EXPECT_TRUE(Logged("Level Up Attempted to be Tracked before TrackingComponent Init!"));

  TrackingComponent::FinishInitializing();
  EXPECT_EQ(tracker_->Take(), R"(Level Up{"n":1} Level Up{"n":2} )");
  // A second call must not send the kept events again. The trackOnce below stays silent too, since
  // the early one already counted.
  TrackingComponent::FinishInitializing();
  App::Tracker()->trackOnce("Level Up");
  EXPECT_EQ(tracker_->Take(), "");
}

TEST_F(TrackerManagerTest, TestDevicesSendNothingUntilAllowed) {
  TrackingComponent::FinishInitializing();
  CompanyDevices::MakeTestDevice();
  for (int i = 1; i <= 21; ++i) App::Tracker()->track("Level Up", "n", i);
  App::Tracker()->trackCharge("4.99", {});
  EXPECT_EQ(tracker_->Take(), "");
  const auto* stash = LogStash::GetStash("Tracker");
  ASSERT_TRUE(stash);
  EXPECT_EQ(stash->size(), 20u);
  // Of 21 events the stash holds 20, with the newest in front.
  EXPECT_EQ(ToText(stash->front()), R"(21) Level Up with: {"n":21})");

  CompanyDevices::SwitchDevice();
  App::Tracker()->track("Level Up");
  App::Tracker()->trackCharge("4.99", {});
  EXPECT_EQ(tracker_->Take(), "Level Up{} $4.99 ");
  EXPECT_TRUE(App::Tracker()->find("Level Up"));
}

TEST(EventsTest, ListsHoldEachNameOnce) {
  const std::vector<std::string>& milestones = Events::Milestones();
  EXPECT_EQ(std::set(milestones.begin(), milestones.end()).size(), 122u);
  EXPECT_EQ(milestones.back(), "level_2000");
  const auto analytics = Events::ForAnalytics();
  EXPECT_EQ(std::set(analytics.begin(), analytics.end()).size(), 49u);
}
