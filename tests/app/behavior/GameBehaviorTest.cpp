/*
 * Checks which behavior classes a game gets and what the shared ones do, through a test game
 * registered here with a puzzle and a world of its own. The fixture makes that game the running
 * one before each test, and the tests then ask its world and puzzle through Meta and Puzzle. What
 * the world answers is steered by static switches, and the window routes and steps registered here
 * apply to all games, so a test that changes such shared state puts it back or switches it off
 * when it ends.
 */
#include "app/App.h"
#include "app/GameTypes.h"
#include "app/SceneType.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "net/tracking/Tracker.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackingComponent.h"
#include "tests/common/Speak.h"
#include "tests/engine/scene/Probe.h"
#include "tests/support/GameTest.h"

using WordGames::GameNames::Keelspar;

namespace {
struct OwnPuzzle : GameplayBehavior {};
struct OwnWorld : MetaGameBehavior {
  bool supportsLocalization() const override { return localized; }
  bool AdoptNewCurrencySourcePropKey() const override { return namesSinks; }
  SceneType getActiveSceneType() const override { return active; }
  // Only the lobby is renamed, to the scene that HomeIsTheLobby registers; the other types fall
  // through to the shared names.
  std::string GetSceneNameFromSceneType(SceneType type) const override {
    return type == SceneType::Lobby ? "TestLobby"
                                    : MetaGameBehavior::GetSceneNameFromSceneType(type);
  }
  // Static, so that a test can switch them without holding the object. SetUp resets only the
  // active scene; whoever changes one of these two has to restore it.
  static inline bool localized = true, namesSinks = false;
  static inline SceneType active = SceneType::Game;
};

// A game with a puzzle and a world of its own.
const GameTypes::Entry keelspar({
    .id = Keelspar,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, OwnPuzzle>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, OwnWorld>,
});

// Listens for the one event it is made with and keeps the facts of the latest call. Until the
// first call they are null, which is how a test sees that nothing was sent.
struct TestTracker : Tracker {
  explicit TestTracker(std::string_view event) { AddEvent(event); }
  void trackEvent(std::string_view, Json& data) override { last = data; }
  Json last;
};
}  // namespace

class GameBehaviorTest : public GameTest {
 protected:
  void SetUp() override {
    App::SetGame(Keelspar);
    OwnWorld::active = SceneType::Game;
  }
  static MetaGameBehavior& Meta() { return MetaGame(); }
  static GameplayBehavior& Puzzle() { return Gameplay(); }
};

TEST_F(GameBehaviorTest, AGameHasItsOwnClassesAndSharesTheRest) {
  // The last of these is a number cast to a game, to show that a game without an entry gets the
  // shared classes.
  const GameBehavior own(Keelspar), usual(WordGames::GameNames::Lexomire);
  const GameBehavior unknown(static_cast<WordGames::GameNames>(13));
  EXPECT_TRUE(dynamic_cast<OwnPuzzle*>(own.gameplayBehavior.get()));
  EXPECT_TRUE(dynamic_cast<OwnWorld*>(own.metaGameBehavior.get()));
  // Taken through references, typeid gives the class of the object itself and not that of the
  // pointer to it.
  const auto sameType = [](const auto& one, const auto& other) {
    return typeid(one) == typeid(other);
  };
  EXPECT_TRUE(sameType(*own.hackBehavior, *usual.hackBehavior));
  EXPECT_TRUE(sameType(*unknown.gameplayBehavior, *usual.gameplayBehavior));
  EXPECT_TRUE(sameType(*unknown.metaGameBehavior, *usual.metaGameBehavior));
  EXPECT_EQ(App::getBehavior(), App::getBehavior());
}

TEST_F(GameBehaviorTest, ScenesAreKnownByTheirNames) {
  // The shared class and not OwnWorld, so the lobby has its usual name here.
  const MetaGameBehavior game;
  for (const SceneType type :
       {SceneType::Bootstrap, SceneType::Lobby, SceneType::Game, SceneType::Minigame,
        SceneType::Leagues, SceneType::Store, SceneType::Library, SceneType::CategoryPacks,
        SceneType::Pets, SceneType::ZirovoVuvovoEvent}) {
    const std::string name = game.GetSceneNameFromSceneType(type);
    // A scene may have more after its name, so the way back must also work for a name with an
    // ending.
    EXPECT_EQ(game.GetSceneTypeFromSceneName(name + "_Neon"), type) << name;
  }
  EXPECT_EQ(game.GetSceneNameFromSceneType(SceneType::RaidAttack), "RaidAttack");
  EXPECT_EQ(game.GetSceneNameFromSceneType(SceneType::Pets), "LXQPetsScene");
}

TEST_F(GameBehaviorTest, HomeIsTheLobby) {
  // Static because the step stays registered after the test and its function counts here; it is
  // set to 0 by hand for the same reason.
  static int left;
  left = 0;
  static const Step screen(kAllGames, BehaviorHooks::Get().sceneWillLoad, 0, [] { ++left; });
  Scenes::Register("TestLobby", [] {});
  Meta().OnClickHome();
  // The click only asks for the scene; some frames have to pass before it is the active one.
  for (int frame = 0; frame < 5; ++frame) World::Frame(0.1);
  ASSERT_TRUE(Scenes::active());
  EXPECT_EQ(Scenes::active()->name(), "TestLobby");
  EXPECT_EQ(left, 1);
  EXPECT_FALSE(App::IsQuitting());

  // With the lobby already active there is nowhere further back to go, so the same click quits.
  OwnWorld::active = SceneType::Lobby;
  Meta().OnClickHome();
  EXPECT_TRUE(App::IsQuitting());
}

namespace {
// Notes each window it is asked for in one text shared by both hosts, so that their order across
// hosts can be compared. It adds a Probe whatever the window's name is.
struct Host : WindowHost {
  Component* ShowWindow(std::string_view window, bool showNext) override {
    shown += Concat(name, " ", window, showNext ? " next; " : "; ");
    return object->Add<Probe>();
  }
  std::string_view name;
  bool there = false;
  static inline std::string shown;
  static inline SceneObject* object = nullptr;
};
Host clubs, lobby;
// A route that returns null passes the request on. With both hosts there, the one registered at 20
// is asked before this one.
const WindowRoute toLobby(kAllGames, WindowRoutes::Windows(), WindowRoutes::kMain,
                          []() -> WindowHost* { return lobby.there ? &lobby : nullptr; });
const WindowRoute toClubs(kAllGames, WindowRoutes::Windows(), 20,
                          []() -> WindowHost* { return clubs.there ? &clubs : nullptr; });
}  // namespace

TEST_F(GameBehaviorTest, WindowsOpenWhereTheFirstManagerIs) {
  clubs.name = "clubs";
  lobby.name = "lobby";
  clubs.there = lobby.there = false;
  Host::object = SceneObject::Make("Windows");
  {
    // With no host there at all, the call fails and says so in the log.
    EXPECT_FALSE(Meta().ShowNext<Probe>());
    EXPECT_TRUE(Logged("ShowPanelryMonolithProbe :No Window Manager Available!"));
  }
  lobby.there = true;
  EXPECT_TRUE(Meta().ShowNext<Probe>());
  clubs.there = true;
  EXPECT_EQ(Meta().OpenPauseMenu(), Host::object);
  Meta().ShowFTUXWindow();  // only ever in the lobby and the game scene
  EXPECT_EQ(Host::shown, "lobby Probe next; clubs WGMenuPopup next; lobby FTUXDemoWindow; ");
  // The routes outlive the test, so both hosts have to be gone again.
  clubs.there = lobby.there = false;
}

TEST_F(GameBehaviorTest, LevelsOpenFeatures) {
  App::getGameEcon()->dbFtuxLevel = 6;
  // The bonus is there from the level itself, but it is the first one only on exactly that level:
  // 5 is too low, 6 is both, 7 is no longer the first.
  for (const auto& [level, available, first] :
       {std::tuple{5, false, false}, {6, true, true}, {7, true, false}}) {
    Meta().SetPlayerLevel(level);
    EXPECT_EQ(Meta().IsDailyBonusAvailable(), available) << level;
    EXPECT_EQ(Meta().IsDailyBonusFtuxAvailable(), first) << level;
  }
  EXPECT_TRUE(Meta().isEventsDisplayable());
  App::getGameEcon()->events_unlockLevel = -1;
  EXPECT_FALSE(Meta().isEventsDisplayable());

  EXPECT_TRUE(Meta().InNormalGameMode());
  OwnWorld::active = SceneType::Lobby;
  EXPECT_FALSE(Meta().InNormalGameMode());
}

TEST_F(GameBehaviorTest, SpeaksTheLanguageOfTheTranslations) {
  EXPECT_EQ(Meta().GetCurrentLanguage(), "en");
  Speak("de");
  EXPECT_EQ(Meta().GetCurrentLanguage(), "de");
  // A game that is not localized answers "en" even while "de" is spoken.
  OwnWorld::localized = false;
  EXPECT_EQ(Meta().GetCurrentLanguage(), "en");
  OwnWorld::localized = true;
}

TEST_F(GameBehaviorTest, MeasuresPacksByTheSmallest) {
  const auto before = std::exchange(GameEcon::PacksOnSale,
                                    [](std::string_view) -> std::vector<GameEcon::PackOnSale> {
                                      return {{0.99f, 100}, {1.99f, 220}};
                                    });
  // The smallest pack gives 100 for 0.99. At 4.95, five times the price, that makes 500, so 1000
  // is 100% more.
  EXPECT_EQ(Puzzle().CalculateStoreBonusPercent(1000, 4.95f, 2), Decimal(1));
  // 4.99 / 0.99 * 100 is about 504, and 630 / 504 is about 1.25.
  EXPECT_EQ(Puzzle().CalculateStoreBonusPercent(630, 4.99f, 2), Decimal("0.25"));
  // 580 / 504 is about 1.15; rounded to one place the bonus would be 0.2.
  EXPECT_EQ(Puzzle().CalculateStoreBonusPercent(580, 4.99f, 1), Decimal("0.15")) << "not 0.2";
  // A price of 0 gives no bonus instead of a division by zero.
  EXPECT_EQ(Puzzle().CalculateStoreBonusPercent(630, 0, 2), Decimal(0));
  GameEcon::PacksOnSale = nullptr;
  // The game is left and chosen again before the next question, which finds no packs to measure
  // by.
  App::SetGame(WordGames::GameNames::None);
  App::SetGame(Keelspar);
  EXPECT_EQ(Puzzle().CalculateStoreBonusPercent(630, 4.99f, 2), Decimal(0));
  GameEcon::PacksOnSale = before;

  EXPECT_EQ(Puzzle().StoreBonusAmountText(Decimal("0.25")), "25% EXTRA");
  EXPECT_EQ(Puzzle().StoreBonusAmountText(Decimal("0.125")), "12% EXTRA");

  struct Pack {
    float sale_price;
  };
  // Of the three prices only 1.98 stays; 1.99 and 74.99 are filtered out.
  const auto listed = Meta().FilterStoreCreditPacksPerGame<Pack>({{1.99f}, {1.98f}, {74.99f}});
  ASSERT_EQ(listed.size(), 1u);
  EXPECT_EQ(listed[0].sale_price, 1.98f);
}

TEST_F(GameBehaviorTest, TellsTrackingWhatWasSpent) {
  const auto tracker = std::make_shared<TestTracker>("Coins Spent");
  App::Tracker()->addTracker(tracker);
  TrackingComponent::FinishInitializing();
  // The step cannot be taken back, so this switch keeps it from adding its fact once the test is
  // over.
  static bool eventRuns = true;
  static const Step event(kAllGames, BehaviorHooks::Get().coinsSpent, 0, [](Json& facts) {
    if (eventRuns) facts.Set("Key Level", true);
  });

  App::Player()->SetCredits(70);
  // It brings a "Coins Spent" of its own, which must not replace the real 30, while "Word" has to
  // come through.
  const Json extra = *Json::Parse(R"({"Coins Spent": 1, "Word": "CAT"})");
  Meta().TrackCreditsSpent(30, "Not Tracked", 100, extra);
  EXPECT_TRUE(tracker->last.IsNull());
  Meta().TrackCreditsSpent(30, "Hint", 100, extra);
  EXPECT_EQ(tracker->last["Source"].Text(), "Hint");
  EXPECT_EQ(tracker->last["Coins Spent"].Int(), 30);
  // The current balance is the player's own 70, the previous one is the 100 handed in.
  EXPECT_EQ(tracker->last["Current Coins"].Int(), 70);
  EXPECT_EQ(tracker->last["Previous Balance"].Int(), 100);
  EXPECT_EQ(tracker->last["Word"].Text(), "CAT");
  EXPECT_TRUE(tracker->last["Key Level"].Bool());

  OwnWorld::namesSinks = true;
  Meta().TrackCreditsSpent(30, "Hint", 100, {});
  EXPECT_EQ(tracker->last["Sink"].Text(), "Hint");
  OwnWorld::namesSinks = false;
  App::Tracker()->removeTracker(tracker);
  eventRuns = false;
}
