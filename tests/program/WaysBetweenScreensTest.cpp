// From each screen that can be open, over lobby, level and mini-game, by each way to each other:
// afterwards the right one is there with all its buttons, and nothing of the old one is left.
//
//   ./test program -R Ways            some ways of one game
//   WAYS=all ./test program -R Ways   all of each game, in some minutes

#include "app/AppConfigs.h"
#include "app/player/Player.h"
#include "app/start/Bootstrapper.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/store/GameStoreManager.h"
#include "engine/play/Sight.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/windows/MinigamesUIController.h"
#include "platform/NotificationTray.h"
#include "social/clubscreens/entry/WGLeaguesLoadingPopup.h"
#include "tests/program/Overlays.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <set>

using KVQ::Minigames::MinigameManager;
using namespace KVQ::Social::Leagues;

namespace {

// Any value will do, even an empty one; it matters only that WAYS is set.
bool TryAll() {
  return std::getenv("WAYS") != nullptr;
}

OverlayRow Store() {
  const std::vector<OverlayRow> all = Overlay::All();
  return *std::ranges::find(all, SceneType::Store, &OverlayRow::type);
}

// What stands below; of mini-games the second counts as another place.
struct Place {
  SceneType type;
  // Zero means none, so no mini-game may be tried under that number.
  int minigame = 0;

  std::string name() const { return minigame ? Concat("mini-game ", minigame) : ToText(type); }
  bool operator==(const Place&) const = default;
};

// `go` only sets off; Look waits for the arrival at `to`.
struct Way {
  std::string name;
  Place to;
  std::function<void()> go;
  bool isLink = false;  // waits for a change that is under way, while a button does nothing
};

// Carries each attempt from start to verdict: Try goes to a place, prepares what is open there and
// goes the way, Look judges what then stands, and Note counts and reports it. The attempts of a
// test share one running game, so each begins with GoTo, and a wrong one is followed by a restart.
// Begin must come first, for Look compares with the buttons remembered there.
class WaysBetweenScreens : public GameTest, public testing::WithParamInterface<GameId> {
 protected:
  WaysBetweenScreens() : GameTest(GetParam()) {}

  static constexpr int kOne = 1, kOther = 9;  // mini-games

  // Visits every scene twice, so that Remember keeps only the buttons seen both times. Mini-games
  // are entered once but not remembered, so later they need only show some button. Player and
  // server are set up before Start.
  void Begin() {
    App::Player()->SetLevel(200);
    App::Player()->SetCredits(5000);
    WithoutDailyWindows(StartServer());
    Start();
    Prepare();
    for (const Place& place : Places())
      for (int visits = 0; visits < 2 && !place.minigame; ++visits) {
        GoTo(place);
        Remember(place);
      }
    // Their packs take their own time.
    for (const Place& place : Places())
      for (const int minigame : {kOther, kOne})
        if (place.minigame) {
          Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(minigame);
          ASSERT_TRUE(Until([&] { return IsAt({place.type, minigame}); }));
        }
  }
  // Needed after every start, so Note calls it again behind Restart.
  void Prepare() {
    Do("idle");
    Do("event none");
    if (GetParam() == GameId::Larderlux)
      Do(R"(restaurant {"taught": true, "level": 8, "spins": 100})");
    if (GetParam() == GameId::Groveline) Do(R"(forest {"forest": 10})");
  }

  // ---- where the player is ----
  static std::string SceneOf(SceneType type) { return MetaGame().GetSceneNameFromSceneType(type); }
  // Joins the names of all scenes but the surviving one, without their theme: under a theme Dark,
  // Lobby_Dark gives Lobby. A scene left over makes the text differ from Expected, which is how
  // IsAt notices it.
  static std::string Standing() {
    std::vector<std::string> names;
    const std::string theme = "_" + App::CurrentThemeName();
    for (const Scene* const scene : Scenes::all()) {
      if (scene == Scenes::surviving()) continue;
      std::string name = scene->name();
      if (name.ends_with(theme)) name.resize(name.size() - theme.size());
      names.push_back(name);
    }
    return Join(names, " + ");
  }
  // Takes the scene of the mini-game that runs now, not of the one in `place`, so IsAt has to
  // compare the number as well.
  static std::string Expected(const Place& place) {
    const std::string main = SceneOf(place.type);
    return place.minigame ? Concat(main, " + ", MinigameManager::CurrentMinigameScene()) : main;
  }
  // The condition is asked before the clock, so what holds at once costs no waiting, and what
  // comes true during the last step still counts. The limit is in real seconds.
  bool Within(double seconds, const std::function<bool()>& condition) {
    for (const double end = Time::realNow() + seconds; !condition();) {
      if (Time::realNow() > end) return false;
      Do("wait 0.1");
    }
    return true;
  }
  static bool IsAt(const Place& place) {
    return !MetaGame().IsLoadingScene() && !Bootstrapper::Instance()->IsLoadingScene() &&
           Standing() == Expected(place) &&
           (!place.minigame || MinigameManager::currentMinigameIndex() == place.minigame);
  }

  void GoTo(const Place& place) {
    if (place.minigame)
      Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(place.minigame);
    else
      Enter(place.type);
    // A failed ASSERT leaves only this method, without Quiet; the caller goes on from whatever
    // stands there.
    ASSERT_TRUE(Within(20, [&] { return IsAt(place); })) << place.name() << " not " << Standing();
    Quiet();
  }
  // Whatever comes by itself at this level is not what is tried here.
  void Quiet() {
    if (!HasQuietLevels()) return Wait(1);
    // Closing one window may bring up the next, so the rounds go on until one finds nothing, but
    // at most 20 times half a second.
    for (int i = 0; i < 20; ++i) {
      WindowQueue* const queues[] = {WGWindowManager::Instance(), WGFlyoutManager::Instance(),
                                     KVQ::Minigames::MinigamesWindowManager::Instance()};
      bool any = false;
      for (WindowQueue* const queue : queues)
        if (queue && queue->HasQueuedWindows()) queue->CloseAllWindows(), any = true;
      Do("wait 0.5");
      if (!any) return;
    }
  }

  static std::vector<Place> Places() {
    std::vector<Place> places = {{SceneType::Game}};
    // A place counts only with a scene of its own: where the lobby shares the level's scene, it is
    // tried once, as the level.
    for (const SceneType type : {SceneType::Lobby, SceneType::Special, SceneType::GameMode02})
      if (Scenes::Exists(SceneOf(type)) && SceneOf(type) != SceneOf(SceneType::Game))
        places.push_back({type});
    if (!App::Configuration()->minigamesConfig->minigames.empty())
      places.push_back({SceneType::Minigame, kOne});
    return places;
  }

  // ---- what is open there ----
  bool Open(const OverlayRow& overlay) {
    overlay.open();
    const bool opens = Within(8, [&] { return OverlayScene::Find(overlay.type) != nullptr; });
    // That the scene is found does not mean that it has settled, hence one second more.
    Do("wait 1");
    return opens;
  }
  // One press need not be enough, so it tries up to five. If the overlay stays, nothing is said
  // here; Look finds it open.
  void GoBackFrom(const OverlayRow& overlay) {
    for (int i = 0; i < 5 && OverlayScene::IsOpen(overlay.type); ++i) {
      Do("key Back");
      Do("wait 0.6");
    }
  }
  // Returns after a tenth of a second, with the change to the lobby just begun, so that the link
  // arrives in the middle of it. True tells Try that all is prepared.
  static bool LeaveForTheLobby() {
    MetaGame().LoadScene(SceneType::Lobby, false);
    Wait(0.1);
    return true;
  }

  // What answers a finger, by path.
  static std::set<std::string> Buttons() {
    // A button that lies under something else is left out, since a finger would meet the obstacle.
    const Sight sight;
    std::set<std::string> buttons;
    for (const Sight::Seen& seen : sight.all())
      if (Sight::IsTouchable(seen.object) && sight.Touch(seen.object).obstacle.empty())
        buttons.insert(seen.path);
    return buttons;
  }
  // Those that are there each time.
  void Remember(const Place& place) {
    const std::set<std::string> now = Buttons();
    // emplace leaves an entry alone that is already there. If the first visit has a, b and c and
    // the second a, c and d, then b is struck out and d is not added: a and c stay.
    const auto [known, isNew] = buttons_.emplace(Expected(place), now);
    if (!isNew) std::erase_if(known->second, [&](const auto& one) { return !now.contains(one); });
  }
  // Gives the first button that is missing, with its obstacle if it is still there but covered;
  // empty means that none is. Where nothing was remembered, one free button is enough.
  std::string MissingButton(const Place& place) {
    const std::set<std::string> now = Buttons();
    for (const std::string& button : buttons_[Expected(place)]) {
      if (now.contains(button)) continue;
      const Sight sight;
      const Sight::Seen* const seen = sight.Find(button);
      return Concat(button, seen ? ", " + sight.Touch(seen->object).obstacle : "");
    }
    return now.empty() ? "any button" : "";
  }

  // ---- the ways ----
  std::vector<Way> Ways(const Place& from) {
    std::vector<Way> ways = {
        {"link to the level", {SceneType::Game}, [this] { Do(R"(link {"scene": 1})"); }, true},
        {"link to the lobby",
         {SceneType::Lobby},
         [this] { Do(R"(link {"notification_type": "lobby"})"); },
         true},
        {"notification to the level",
         {SceneType::Game},
         [this] {
           NotificationTray::Tap(JsonOf(R"({"data": {"scene": 1, "notification_type": "x"}})"));
           Do("leave");
         }},
        {"button to the lobby",
         {SceneType::Lobby},
         [] { MetaGame().LoadScene(SceneType::Lobby, false); }},
        {"button to the level",
         {SceneType::Game},
         [] { MetaGame().LoadScene(SceneType::Game, false); }},
    };
    // From the mini-game in Places() one of these leads to another and one to itself.
    if (!App::Configuration()->minigamesConfig->minigames.empty())
      for (const int minigame : {kOne, kOther})
        ways.push_back({Concat("link to mini-game ", minigame),
                        {SceneType::Minigame, minigame},
                        [this, minigame] { Do(Concat(R"(link {"mini_game": )", minigame, "}")); },
                        true});
    if (from.minigame)
      ways.push_back({"home", {SceneType::Lobby}, [] {
                        MinigameManager::Instance()->HandleHomeClicked(false);
                      }});
    return ways;
  }

  // ---- afterwards ----
  // What is wrong, or nothing.
  std::string Look(const Place& place) {
    // The checks build on each other and the first fault ends them. Arrival comes first, then the
    // end of an advertisement, then what should be gone, then the buttons, and last the store,
    // which changes the screen itself.
    if (!Within(12, [&] { return IsAt(place); }))
      return Concat("there is ", Standing(), " instead of ", Expected(place));
    Do("wait 1");
    if (!Within(40, [] { return !ApplovinMaxPlugin::Instance()->showingAd(); }))
      return "an advertisement does not end";
    // Asked again, as the place may have changed during the wait or the advertisement.
    if (!IsAt(place)) return Concat("it turned into ", Standing());
    for (const OverlayRow& overlay : Overlay::All())
      if (OverlayScene::IsOpen(overlay.type)) return Concat("open, but not there: ", overlay.name);
    if (!MetaGame().AdsAllowedByScene() && Sees("AdBanner")) return "the level's banner is there";
    // A window that came by itself would cover buttons, and they would be reported as missing.
    Quiet();
    if (!Within(3, [&] { return MissingButton(place).empty(); }))
      return Concat("without ", MissingButton(place));
    return TryStore(place);
  }
  // Shows that the place still answers: the store must open above it, and Back must close it and
  // leave the place as it was.
  std::string TryStore(const Place& place) {
    Store().open();
    if (!Within(5, [] { return OverlayScene::Find(SceneType::Store) != nullptr; }))
      return "the store does not open";
    Do("wait 0.5");
    Do("key Back");
    if (!Within(5, [&] { return IsAt(place) && !OverlayScene::IsOpen(SceneType::Store); }))
      return "the store does not close";
    Quiet();
    return TryBack(place);
  }
  // In a mini-game Back stops it and lets it go on; the lobby's would end the game.
  std::string TryBack(const Place& place) {
    if (!place.minigame) return "";
    // The first Back must hold the mini-game and the second release it, so it is left running.
    for (const bool stops : {true, false}) {
      Do("key Back");
      Do("wait 0.5");
      if (KVQ::Minigames::IsHeld() != stops) return "Back does not do what it should";
    }
    return "";
  }

  // False when the way cannot be tried.
  template <class Prepare>
  bool Try(const Place& from, const std::string& with, Prepare prepare, const Way& way) {
    // False means only that `prepare` failed, and then the way is neither gone nor counted. A way
    // that proves wrong still returns true.
    GoTo(from);
    if (!prepare()) {
      ADD_FAILURE() << from.name() << with << " does not open";
      return false;
    }
    way.go();
    Note(Concat(from.name(), with, ", ", way.name), Look(way.to));
    return true;
  }
  void Note(const std::string& pair, std::string fault) {
    ++tried_;
    const size_t errors = log_.lines(LogLevel::Error).size();
    // Errors logged since the last note fall on this way, also those from getting to its start.
    // With 3 before and 5 now, the last line becomes the fault. The exchange happens even if there
    // is a fault already, so the next way is not blamed for the same lines.
    if (const size_t before = std::exchange(errors_, errors); fault.empty() && errors > before)
      fault = log_.lines(LogLevel::Error).back();
    if (fault.empty()) return;
    ++wrong_;
    std::printf("%s: %s\n", pair.c_str(), fault.c_str());
    ADD_FAILURE() << pair << ": " << fault;
    // A new start keeps one wrong way from spoiling those after it.
    Restart();
    Prepare();
  }

  std::map<std::string, std::set<std::string>> buttons_;  // by scene
  int tried_ = 0, wrong_ = 0;
  size_t errors_ = 0;
};

TEST_P(WaysBetweenScreens, LeadThereAndLeaveNothing) {
  Begin();
  for (const Place& place : Places()) {
    for (const Way& way : Ways(place)) {
      Try(
          place, "", [] { return true; }, way);
      // Only links are tried during a change, as buttons do nothing then.
      if (way.isLink && TryAll()) Try(place, " on the way to the lobby", LeaveForTheLobby, way);
    }
    for (const OverlayRow& overlay : Overlay::All()) {
      // Above a mini-game only the store is tried.
      if (!overlay.offered() || (place.minigame && overlay.type != SceneType::Store)) continue;
      if (!TryAll() && overlay.type != SceneType::Store) continue;
      const auto open = [&] { return Open(overlay); };
      // The store is opened only if the overlay below it did open.
      const auto openStoreAbove = [&] { return Open(overlay) && Open(Store()); };
      const std::string name = Concat(" + ", overlay.name);
      for (const Way& way : Ways(place)) {
        // If the overlay does not open, it would fail alike for each way, so one report is enough.
        if (!Try(place, name, open, way)) break;
        if (way.isLink && overlay.sellsFor) Try(place, name + " + store", openStoreAbove, way);
      }
      // Back is a way whose goal is the place itself, so Look checks that the overlay has gone and
      // the buttons are free again.
      Try(place, name, open, {"Back", place, [&] { GoBackFrom(overlay); }});
    }
  }
  std::printf("%s: %d ways, %d wrong\n", ToText(GetParam()).c_str(), tried_, wrong_);
}

// A suite of its own, so that it can have its own list of games.
class WindowsAndTheStore : public WaysBetweenScreens {};

TEST_P(WindowsAndTheStore, GoOneByOneFromTheFront) {
  Begin();
  const std::string flyout = "WGMoreGamesPopup", inside = "WGSettingsPopup",
                    below = "WGLanguageSelectPopup";
  for (const Place& place : Places()) {
    GoTo(place);
    MetaGame().ShowWindow(below);
    MetaGame().ShowFlyout(flyout);
    Wait(1);
    GameStoreManager::Instance()->ShowStore({});
    ASSERT_TRUE(Until([] { return OverlayScene::Find(SceneType::Store) != nullptr; }));
    MetaGame().ShowWindow(inside);
    std::string order;
    // Each round notes what can be seen and then goes back once. Outside of mini-games that is
    // flyout and store, then the inner window and store, then the store alone, then the window
    // below. In a mini-game the inner window comes first and the flyout only after the store.
    for (int i = 0; i < 4; ++i) {
      Wait(1);
      for (const std::string& window : {flyout, inside, below})
        if (Sees(window)) order += window + " ";
      if (OverlayScene::IsOpen(SceneType::Store)) order += "(store) ";
      Do("key Back");
    }
    Wait(1);
    // A mini-game's own flyouts lie below the store, with all else of it.
    EXPECT_EQ(order, place.minigame
                         ? Concat(inside, " (store) (store) ", flyout, " ", below, " ")
                         : Concat(flyout, " (store) ", inside, " (store) (store) ", below, " "))
        << place.name();
    // Four rounds close four things, so now the place must stand alone.
    EXPECT_TRUE(IsAt(place));
  }
}

// The game's name becomes part of the test's name, so it must be made of characters that
// GoogleTest allows there.
INSTANTIATE_TEST_SUITE_P(, WindowsAndTheStore, testing::Values(GameId::Lexomire),
                         [](const auto& test) { return std::string(ToText(test.param)); });

class FollowedLink : public WaysBetweenScreens {};

// A link to a mini-game that is not listed must leave the player in the lobby. One that was
// followed must not be followed again after a restart, which therefore ends in the lobby too.
TEST_P(FollowedLink, LeadsToWhatIsListedAndOnlyOnce) {
  Begin();
  GoTo({SceneType::Lobby});
  Do(R"(link {"mini_game": 20})");  // a frame for tests
  Wait(2);
  EXPECT_EQ(Standing(), SceneOf(SceneType::Lobby));
  GoTo({SceneType::Minigame, kOne});
  Restart();
  EXPECT_EQ(Standing(), SceneOf(SceneType::Lobby));
}

// The window of a gift leads back to the bonus, but not once the lobby has gone.
TEST_P(FollowedLink, EndsADailyBonusThatIsBeingOpened) {
  // Does without Begin, which would start the server without the daily windows that this test
  // needs.
  App::Player()->SetLevel(60);
  StartServer();
  Start();
  Tap("Box1");
  ASSERT_TRUE(Until([] { return Sees("WGGiftRewardPopup"); }));
  Do(R"(link {"mini_game": 1})");
  EXPECT_TRUE(Until([] { return IsAt({SceneType::Minigame, kOne}); }));
}

TEST_P(FollowedLink, OpensNoWindowOnItsWay) {
  App::Player()->SetLevel(60);
  StartServer();
  Start();
  Do("on Play");
  Do("clock +1d");
  Do(R"(link {"scene": 1})");
  bool greeted = false;
  // The condition is asked again and again until the level stands, and on the way each look notes
  // whether the bonus window is there in the lobby. So `greeted` remembers a window that has gone
  // by the end.
  EXPECT_TRUE(Until([&] {
    if (IsAt({SceneType::Game})) return true;
    greeted |= IsAt({SceneType::Lobby}) && Sees("WGDailyBonusPopup");
    return false;
  }));
  EXPECT_FALSE(greeted);
}

TEST_P(FollowedLink, CallsOffClubsThatAreBeingOpened) {
  Begin();
  GoTo({SceneType::Lobby});
  WGLeaguesLoadingPopup::Open();
  Wait(1);
  Do(R"(link {"notification_type": "lobby"})");
  // Long enough for the clubs to appear if the link had not called them off; only then do the
  // checks below mean something.
  Wait(6);
  EXPECT_EQ(Standing(), SceneOf(SceneType::Lobby));
  EXPECT_FALSE(Sees("WGLeaguesLoadingPopup"));
}

INSTANTIATE_TEST_SUITE_P(, FollowedLink, testing::Values(GameId::Lexomire),
                         [](const auto& test) { return std::string(ToText(test.param)); });

// Asked while the tests are being set up, so WAYS has to be set before the program starts.
std::vector<GameId> GamesToTry() {
  if (!TryAll()) return {GameId::Lexomire, GameId::Larderlux};
  return {GameId::Lexomire, GameId::Pocketril, GameId::Tilewhirl, GameId::Groveline,
          GameId::Quizline, GameId::Saywheel,  GameId::Pairsnap,  GameId::Timberlyn,
          GameId::Pawlexa,  GameId::Larderlux};
}

INSTANTIATE_TEST_SUITE_P(, WaysBetweenScreens, testing::ValuesIn(GamesToTry()),
                         [](const auto& test) { return std::string(ToText(test.param)); });

}  // namespace
