#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/start/AppLoader.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/StartPopups.h"

namespace {

constexpr Games kHere{GameId::Lexomire};
std::string shown;
bool endsAtReview = false, crowded = false;
HintTutorials::Answer hintAnswer = HintTutorials::NotDue;

const StartPopup bundles(kHere, 245, [](Arrival& arrival) {
  if (!arrival.offerShown) shown += "bundles ";
});
const StartPopup consent(kHere, 10, [](Arrival& arrival) {
  shown += arrival.fromMinimize ? "(back) consent " : "consent ";
  if (!crowded) return;
  auto* const popups = WGWindowManager::Instance();
  popups->ShowPanelryMonolith<RedWindow>();
  popups->ShowPanelryMonolith<GreenWindow>();
});
const StartPopup starter(kHere, 150, [](Arrival& arrival) {
  shown += "starter ";
  arrival.offerShown = true;
});
const StartRequest review(kHere, 100, [](Arrival& arrival) {
  shown += "review ";
  if (endsAtReview) arrival.EndList();
});
const StartRequest broken(kHere, 30, [](Arrival&) { throw std::runtime_error("vote"); });
const HintTutorial pets(kHere, 50, [] {
  shown += "pets ";
  return HintTutorials::Shown;
});
const HintTutorial hint(kHere, 10, [] { return hintAnswer; });

class StartPopupsListener : public Component {
 public:
  void DoneQueuingAvailablePopups() { shown += "done "; }
};
DESCRIBE(StartPopupsListener, Component) {
  FUNCTIONS(DoneQueuingAvailablePopups);
}

class StartPopupsTest : public WindowTest {
 protected:
  StartPopupsTest() {
    shown.clear();
    endsAtReview = false;
  }
  static std::string Take() { return std::exchange(shown, {}); }
};

TEST_F(StartPopupsTest, ComeInTheirOrderOnceTheGameIsReady) {
  popups_->ShowAvailablePopups(false, "too early");
  EXPECT_EQ(Take(), "");

  Scenes::Load(AppLoader::kScene);
  Frames(3);
  auto* const listener = SceneObject::Make("Listener")->Add<StartPopupsListener>();
  listener->object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(listener, "DoneQueuingAvailablePopups");
  Wait(3);
  popups_ = WGWindowManager::Instance();  // the lobby's
  ASSERT_TRUE(popups_);
  ASSERT_TRUE(ZareRir::DeferredEventHasFired());
  EXPECT_EQ(Take(), "consent starter review done ");

  endsAtReview = true;
  popups_->ShowAvailablePopups(false, "");
  EXPECT_EQ(Take(), "consent starter review ");

  World::Pause(true);
  EXPECT_EQ(Take(), "");
  World::Pause(false);
  EXPECT_EQ(Take(), "(back) consent starter review ");
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Ads);
  World::Pause(true);
  World::Pause(false);
  EXPECT_EQ(Take(), "") << "the player comes back from an ad";
  EXPECT_TRUE(Logged("Requesting scene type"));
  EXPECT_TRUE(Logged("Exception in a callback: vote"));
}

TEST_F(StartPopupsTest, RequestsWaitForTheNextTimeOnceThereWereEnoughWindows) {
  crowded = true;
  StartPopups::Run({});
  EXPECT_EQ(Take(), "consent starter ");
  crowded = false;
  popups_->CloseAllWindows();
  StartPopups::Run({.inGame = true});
  EXPECT_EQ(Take(), "consent starter ");
  StartPopups::Run({.fromMinimize = true});
  EXPECT_EQ(Take(), "(back) consent starter review ");
  EXPECT_TRUE(Logged("Requesting scene type"));
  EXPECT_TRUE(Logged("Exception in a callback: vote"));
}

TEST_F(StartPopupsTest, OneHintTutorialAtATime) {
  struct Case {
    HintTutorials::Answer first;
    const char* others;
  };
  for (const Case& c : {Case{HintTutorials::NotDue, "pets "}, Case{HintTutorials::Shown, ""}}) {
    hintAnswer = c.first;
    EXPECT_TRUE(popups_->ShowHintTutorial()) << c.first;
    EXPECT_EQ(Take(), c.others) << c.first;
  }
}

}  // namespace
