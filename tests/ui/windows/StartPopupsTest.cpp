/*
 * Checks which windows come by themselves when the game starts, returns or enters a level, and how
 * requests are rationed over days. The entries below are tied to kHere and note their names in
 * `shown` when they run. Tests set `due` to decide which requests have something to show, move
 * Clock on, start a run and compare Take() with the expected names. Popups run by their number, 10
 * before 150, and requests follow them: review at 100 still comes after starter at 150.
 */
#include "app/NotificationCenter.h"
#include "app/ZareRir.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/start/AppLoader.h"
#include "engine/data/Clock.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/ui/windows/WindowTest.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/StartPopups.h"

#include <set>

namespace {

constexpr Games kHere{GameId::Lexomire};
std::string shown;
std::set<std::string, std::less<>> due;  // requests that have a window to show
bool endsAtStarter = false, hasNews = false;
HintTutorials::Answer hintAnswer = HintTutorials::NotDue;

void Ask(std::string_view name) {
  if (!due.contains(name)) return;
  shown += Concat(name, " ");
  WGWindowManager::Instance()->ShowPanelryMonolith<WGMessagePopup>();
}
const StartOffer bundles(kHere, 245, [](Arrival&) { Ask("bundles"); });
const ShortOffer sale(kHere, 250, [](Arrival&) { Ask("sale"); });
// The condition tells that friends has something to show without running it. Outside a level that
// keeps review back, and friends comes at the next level.
const StartRequest friends(
    kHere, 210, [](Arrival&) { Ask("friends"); },
    StartPopups::InLevel([] { return due.contains("friends"); }));
const StartPopup consent(kHere, 10, [](Arrival& arrival) {
  shown += arrival.fromMinimize ? "(back) consent " : "consent ";
  if (hasNews) WGWindowManager::Instance()->ShowPanelryMonolith<GreenWindow>();
});
const StartPopup starter(kHere, 150, [](Arrival& arrival) {
  shown += "starter ";
  if (endsAtStarter) arrival.EndList();
});
const StartRequest review(kHere, 100, [](Arrival&) { Ask("review"); });
// Throws when it is reached; the other entries must still run.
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
// The observer is called by name, so the function has to be listed here.
DESCRIBE(StartPopupsListener, Component) {
  FUNCTIONS(DoneQueuingAvailablePopups);
}

class StartPopupsTest : public WindowTest {
 protected:
  StartPopupsTest() {
    shown.clear();
    due.clear();
    endsAtStarter = hasNews = false;
    // Three days is the age at which offers may come, so neither limit for new players is in
    // force.
    App::Player()->created_at = Clock::utcNow().AddDays(-3);
  }
  ~StartPopupsTest() override {
    Logged("Requesting scene type");
    Logged("Exception in a callback: vote");
  }
  static std::string Take() { return std::exchange(shown, {}); }
};

TEST_F(StartPopupsTest, ComeInTheirOrderOnceTheGameIsReady) {
  popups_->ShowAvailablePopups(false, "too early");
  EXPECT_EQ(Take(), "");

  Scenes::Load(AppLoader::kScene);
  Frames(3);
  auto* const listener = SceneObject::Make("Listener")->Add<StartPopupsListener>();
  // The listener must live through the change from the loader's scene to the lobby.
  listener->object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(listener, "DoneQueuingAvailablePopups");
  Wait(3);
  popups_ = WGWindowManager::Instance();  // the lobby's
  ASSERT_TRUE(popups_);
  ASSERT_TRUE(ZareRir::DeferredEventHasFired());
  EXPECT_EQ(Take(), "consent starter done ");

  // A list that is ended early sends no DoneQueuingAvailablePopups.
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
}

TEST_F(StartPopupsTest, OneRequestADayWhichHasRestedAndAShortOfferBeforeItsTurn) {
  constexpr std::nullopt_t kStart = std::nullopt;
  constexpr Arrival kReturn{.fromMinimize = true}, kReturnToLevel{true, true}, kLobby,
      kLevel{.inGame = true};
  // Visits build on one another, so their order matters. The first asks review; the next six add
  // 5, 10, 10, 50, 1440 and 5 minutes, so bundles comes some 25 hours after it. The day was over
  // one visit earlier, but that return led into a running level.
  const struct {
    std::optional<Arrival> arrival;
    int minutes;  // that he was away, or played
    std::set<std::string, std::less<>> due;
    // A request also rests for days after its own turn. At the visit two days on, review was asked
    // 5895 minutes ago, just over four days, and may come; bundles, at 4375, just over three,
    // still rests.
    const char* comes;
    const char* why;
  } visits[] = {
      {kStart, 0, {"review", "bundles"}, "review ", "both have waited as long"},
      {kLobby, 5, {"bundles"}, "", "tomorrow will do"},
      {kReturn, 10, {"bundles"}, "", "a phone call"},
      {kStart, 10, {"bundles"}, "", "a phone call, in which the phone ended the game"},
      {kReturn, 50, {"bundles"}, "", "the same day"},
      {kReturnToLevel, 24 * 60, {"bundles"}, "", "in the middle of a level"},
      {kLevel, 5, {"bundles"}, "bundles ", "the next one"},
      {kReturn, 50, {"review", "bundles"}, "", "both rest"},
      {kStart, 24 * 60, {"review", "bundles"}, "", "both rest"},
      {kLobby, 5, {"sale"}, "sale ", "nothing was asked yet"},
      {kStart, 2 * 24 * 60, {"review", "bundles"}, "review ", "the other one rests"},
      {kStart, 24 * 60, {"bundles", "sale"}, "bundles ", "an offer rests, too"},
      {kStart, 4 * 24 * 60, {"review", "sale"}, "sale ", "it can't wait"},
      {kStart, 4 * 24 * 60, {"review"}, "review ", ""},
      {kLevel, 1, {"sale"}, "", "the first level comes first"},
      {kLevel, 5, {"sale", "bundles"}, "sale ", "between two levels"},
      {kLevel, 5, {"sale", "bundles"}, "", "once"},
      {kStart,
       5 * 24 * 60,
       {"review", "friends"},
       "",
       "one that shows only in a level comes first"},
      {kLevel, 1, {"review", "friends"}, "friends ", ""},
      {kStart, 5 * 24 * 60, {"review", "friends"}, "review ", "now it has waited longer"},
      {kStart, -10 * 24 * 60, {"review"}, "review ", "the date had been ahead"},
  };
  Start();
  // The first start's list is read and thrown away by Take() inside the condition, so the visits
  // begin with an empty log.
  Until([] { return !Take().empty(); });
  for (const auto& visit : visits) {
    due = visit.due;
    const bool wasAway = !visit.arrival || visit.arrival->fromMinimize;
    // Must precede the clock's jump, so that the minutes count as absence; in the other case the
    // tap after the jump marks them as play.
    if (wasAway) StartPopups::OnLeft();
    Clock::Advance(TimeSpan::FromMinutes(visit.minutes));
    if (!wasAway) TouchTest::Tap({5, 5});
    visit.arrival ? void(StartPopups::Run(*visit.arrival)) : Restart();
    Until([] { return !shown.empty(); });
    Wait(0.5);
    EXPECT_EQ(Replace(Take(), "(back) ", ""), Concat("consent starter ", visit.comes)) << visit.why;
    EXPECT_EQ(Prefs::GetInt("save_deeds"), 0) << "it came by itself: " << visit.why;
    WGWindowManager::Instance()->CloseAllWindows();
  }
}

TEST_F(StartPopupsTest, NothingIsAskedOnTheFirstDayAndNothingSoldOnTheFirstThree) {
  App::Player()->created_at = Clock::utcNow();
  due = {"review", "sale"};
  StartPopups::Run({});
  EXPECT_EQ(Take(), "consent starter ");
  EXPECT_FALSE(StartPopups::MayAsk("gift"));
  // Day one brings review. On day two review rests and offers are still too early. On day three
  // both offers may come, and the short one goes first.
  for (const char* const comes : {"review ", "", "sale "}) {
    Clock::Advance(TimeSpan::FromDays(1));
    due = {"bundles", "sale", "review"};
    StartPopups::Run({.fromMinimize = true});
    EXPECT_EQ(Replace(Take(), "(back) ", ""), Concat("consent starter ", comes));
    popups_->CloseAllWindows();
  }
}

TEST_F(StartPopupsTest, RequestsFollowTheNewsButNotOnTheWayIntoALevel) {
  hasNews = true;
  due = {"review"};
  StartPopups::Run({.inGame = true});
  Wait(0.5);
  popups_->CloseCurrentWindow();
  Wait(0.5);
  EXPECT_EQ(Take(), "consent starter ");

  StartPopups::Run({});
  // Blue is queued before the request, yet when the news closes the request shows first.
  popups_->ShowPanelryMonolith<BlueWindow>();  // what the player does next
  EXPECT_EQ(Take(), "consent starter ") << "he reads his news first";
  popups_->CloseCurrentWindow();
  Wait(0.5);
  EXPECT_EQ(Take(), "review ");
  EXPECT_TRUE(popups_->ShowingWindow<WGMessagePopup>());
}

TEST_F(StartPopupsTest, AWindowMayAskByTheWayInPlaceOfARequest) {
  due = {"review"};
  // A yes uses up the day's request: pets is refused and review stays away, though a short offer
  // still comes.
  EXPECT_TRUE(StartPopups::MayAsk("gift"));
  EXPECT_FALSE(StartPopups::MayAsk("pets"));
  StartPopups::Run({});
  EXPECT_EQ(Take(), "consent starter ");
  due = {"review", "sale"};
  for (const char* const comes : {"sale ", ""}) {
    StartPopups::Run({});
    EXPECT_EQ(Take(), Concat("consent starter ", comes)) << "before all requests, and once";
    popups_->CloseAllWindows();
  }
  // The days add up: at 3 gift still rests, at 4 it may ask again. The refusal in between did not
  // restart its rest.
  for (const auto& [days, may] : {std::pair{3, false}, {1, true}}) {
    StartPopups::OnLeft();
    Clock::Advance(TimeSpan::FromDays(days));
    due = {};
    StartPopups::Run({.fromMinimize = true});
    EXPECT_EQ(StartPopups::MayAsk("gift"), may) << days;
  }
}

TEST_F(StartPopupsTest, OneHintTutorialAtATime) {
  struct Case {
    HintTutorials::Answer first;
    const char* others;
  };
  for (const Case& c : {Case{HintTutorials::NotDue, "pets "}, Case{HintTutorials::Shown, ""}}) {
    // hint, at 10, is asked before pets, at 50; NotDue passes the turn on, Shown ends the search.
    hintAnswer = c.first;
    EXPECT_TRUE(popups_->ShowHintTutorial()) << c.first;
    EXPECT_EQ(Take(), c.others) << c.first;
  }
}

}  // namespace
