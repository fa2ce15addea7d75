#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/start/AppLoader.h"
#include "engine/data/Clock.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/windows/StartPopups.h"

#include <set>

namespace {

constexpr Games kHere{GameId::Lexomire};
std::string shown;
std::set<std::string, std::less<>> due;  // requests that have a window to show
bool endsAtStarter = false, hasNews = false;
HintTutorials::Answer hintAnswer = HintTutorials::NotDue;

void Ask(std::string_view name) {
  shown += Concat(name, " ");
  if (due.contains(name)) WGWindowManager::Instance()->ShowPanelryMonolith<RedWindow>();
}
const StartRequest bundles(kHere, 245, [](Arrival&) { Ask("bundles"); });
const StartPopup consent(kHere, 10, [](Arrival& arrival) {
  shown += arrival.fromMinimize ? "(back) consent " : "consent ";
  if (hasNews) WGWindowManager::Instance()->ShowPanelryMonolith<GreenWindow>();
});
const StartPopup starter(kHere, 150, [](Arrival& arrival) {
  shown += "starter ";
  if (endsAtStarter) arrival.EndList();
});
const StartRequest review(kHere, 100, [](Arrival&) { Ask("review"); });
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
    due.clear();
    endsAtStarter = hasNews = false;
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
  EXPECT_EQ(Take(), "consent starter review bundles done ");

  endsAtStarter = true;
  popups_->ShowAvailablePopups(false, "");
  EXPECT_EQ(Take(), "consent starter ");

  World::Pause(true);
  EXPECT_EQ(Take(), "");
  World::Pause(false);
  Wait(0.3);  // a link would lead elsewhere by then
  EXPECT_EQ(Take(), "(back) consent starter ");
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Ads);
  World::Pause(true);
  World::Pause(false);
  Wait(0.3);
  EXPECT_EQ(Take(), "") << "the player comes back from an ad";
  EXPECT_TRUE(Logged("Requesting scene type"));
  EXPECT_TRUE(Logged("Exception in a callback: vote"));
}

TEST_F(StartPopupsTest, AllNewsAndThenOneRequestOfWhichTheLongestWaitingComesFirst) {
  hasNews = true;
  due = {"review", "bundles"};
  const auto arrive = [this](const Arrival& arrival, int minutesAway = 40) {
    popups_->CloseAllWindows();
    if (arrival.fromMinimize) {
      StartPopups::OnLeft();
      Clock::Advance(TimeSpan::FromMinutes(minutesAway));
    }
    StartPopups::Run(arrival);
    popups_->ShowPanelryMonolith<BlueWindow>();  // what the player does next
    EXPECT_THAT(Take(), testing::EndsWith("consent starter ")) << "he reads his news first";
    popups_->CloseCurrentWindow();
    Wait(0.5);
    const std::string window = popups_->CurrentWindow()->name();
    return Take() + window;
  };
  EXPECT_EQ(arrive({}), "review RedWindow");
  EXPECT_EQ(arrive({.inGame = true}), "BlueWindow");
  EXPECT_FALSE(StartPopups::MayAsk("gift"));
  EXPECT_EQ(arrive({.fromMinimize = true}, 5), "BlueWindow") << "a phone call";
  EXPECT_EQ(arrive({.fromMinimize = true, .inGame = true}), "BlueWindow") << "in a level";
  EXPECT_EQ(arrive({.inGame = true}), "bundles RedWindow") << "the next one";
  EXPECT_EQ(arrive({.fromMinimize = true}), "review RedWindow");
  due = {"review"};
  EXPECT_EQ(arrive({.fromMinimize = true}), "bundles review RedWindow");
  due = {};
  EXPECT_EQ(arrive({.fromMinimize = true}), "bundles review BlueWindow");
  EXPECT_TRUE(StartPopups::MayAsk("gift")) << "nobody else has asked";
  EXPECT_EQ(arrive({.fromMinimize = true}), "bundles review BlueWindow");
  EXPECT_FALSE(StartPopups::MayAsk("gift")) << "the others have their turns first";
  EXPECT_EQ(arrive({.fromMinimize = true}, 4 * 24 * 60), "bundles review BlueWindow");
  EXPECT_TRUE(StartPopups::MayAsk("gift"));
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
