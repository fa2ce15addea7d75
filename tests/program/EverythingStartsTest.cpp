// Each game, each type of event and each mini-game in the real program, with all that is shipped.
// The program itself tells which there are, so a new one is played too.

#include "app/GameTypes.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/minigames/frame/PlayedMinigame.h"
#include "tests/support/PlayedTest.h"

#include <set>

namespace {

using Names = std::set<std::string>;

class Visit : public PlayedTest {
 protected:
  void Start(const std::string& id) {
    PlayedTest::Start("--game " + id);
    ASSERT_FALSE(Lines("events").empty());  // waits for the start and the feed
  }
  void Settle() { Does("idle"), Does("wait 1"); }
  void ExpectNoErrors() { EXPECT_EQ(Trim(game->Do("errors")), "ok"); }

  // The paths of all that a finger can reach.
  Names Buttons() {
    Names paths;
    for (const Json& thing : Lines("tree"))
      if (thing["touch"].Bool()) paths.insert(thing["path"].Text());
    return paths;
  }
  bool Reaches(const std::string& name) {
    return std::ranges::any_of(Buttons(),
                               [&](auto& path) { return ("/" + path).ends_with("/" + name); });
  }
  bool TapFirst(std::initializer_list<std::string> names) {
    return std::ranges::any_of(names, [this](auto& name) { return Does("tap " + name); });
  }
  // Takes a step, lets a second pass, and so on. A failure tells where the player is stuck.
  template <class Goal, class Step>
  testing::AssertionResult Reach(Goal reached, Step step) {
    for (int steps = 0; steps < 200; ++steps) {
      if (reached()) return testing::AssertionSuccess();
      step();
      Settle();
    }
    return testing::AssertionFailure() << "stuck at " << testing::PrintToString(Buttons());
  }
};

// ---- the games and their events ----

const std::string kVeteran = R"(player {"level": 200})";

struct Road {
  std::string id;
  int levels = 3;                        // that a newcomer wins
  std::string home = "Lobby/Safe/Play";  // a button of the screen that shows the events
  std::vector<std::string> unlockEvents = {kVeteran};
};
void PrintTo(const Road& road, std::ostream* out) {
  *out << road.id;
}

const Road kUnusual[] = {
    {.id = "Groveline", .unlockEvents = {kVeteran, R"(forest {"forest": 10})"}},
    {"Larderlux", 1, "Spin", {R"(restaurant {"taught": true, "level": 8, "spins": 100})"}},
};

// Of all games but those that are another one under their own name.
std::vector<Road> Roads() {
  std::vector<Road> roads;
  for (const GameId game : GameTypes::All()) {
    if (!GameTypes::Of(game).metaGameBehavior) continue;
    const std::string id(NameOf(game));
    const Road* const own = std::ranges::find(kUnusual, id, &Road::id);
    roads.push_back(own == std::end(kUnusual) ? Road{id} : *own);
  }
  return roads;
}

class EachGame : public Visit, public testing::WithParamInterface<Road> {
 protected:
  int Level() { return Lines("player").at(0)["level"].Int(); }
  // What stands between two levels in one game or another.
  bool TapTowardsALevel() {
    return TapFirst({"Start", "Forward", "AddChests", "ChestGroup/Chest", "Card 2", "Card 4",
                     "Won/NoThanks", "NextQuiz", "NextPuzzle"});
  }
  testing::AssertionResult Win(int levels) {
    const int goal = Level() + levels;
    return Reach([&] { return Level() >= goal; },
                 [&] { TapTowardsALevel() || Does("on") || Does("tap Play") || Does("solve"); });
  }
  testing::AssertionResult GoHome() {
    return Reach([&] { return Reaches(GetParam().home); },
                 [&] {
                   TapFirst({"Home", "Close", "Back"}) || Does("on") || TapTowardsALevel() ||
                       TapFirst({"Menu", "ToForest"});
                 });
  }

  Names CalendarOf(const std::string& id) {
    const Json plan =
        Json::Parse(server().Ask("GET", "/games/" + id + "/local/calendar").body).value();
    Names types;
    for (const Json& run : plan["runs"]) types.insert(run["type"].Text());
    return types;
  }
  // All that the game knows, but for those that are played in the default game and never run here.
  Names EventTypes() {
    const Names own = CalendarOf(GetParam().id), usual = CalendarOf("Lexomire");
    Names types;
    for (const Json& line : Lines("events"))
      if (const std::string type = line["type"].Text(); own.contains(type) || !usual.contains(type))
        types.insert(type);
    EXPECT_THAT(own, testing::IsSubsetOf(types)) << "the calendar runs what the game does not know";
    return types;
  }

  void OpenEvent(const std::string& type) {
    ASSERT_TRUE(Does("event none"));
    ASSERT_EQ(Trim(game->Do("event " + type)), "ok");
    // Some have no button until a level, or a few, have been played.
    for (int levels = 0;; ++levels) {
      Does("wait 2");
      ASSERT_TRUE(GoHome());
      Settle();
      const auto tap = [&] { return TapFirst({"Events/Event", "Column/" + type + "/Face"}); };
      bool tapped = false;
      ASSERT_TRUE(Reach([&] { return (tapped = tap()) || Reaches(GetParam().home); },
                        [&] { (void)GoHome(); }));
      if (tapped) break;
      ASSERT_LT(levels, 6) << "it has no button";
      ASSERT_TRUE(Win(1));
    }
    // The card may have moved on to the list of all events.
    const std::string row = type + "/View";
    ASSERT_TRUE(
        Reach([&] { return !Buttons().empty() && !Reaches(GetParam().home) && !Reaches(row); },
              [&] { Does("tap " + row); }))
        << "no window";
    EXPECT_THAT(game->Do("tree"), testing::Not(testing::HasSubstr("not implemented")));
    ASSERT_TRUE(GoHome());
  }
};

TEST_P(EachGame, ANewcomerWinsLevelsAndLaterOpensEachEvent) {
  const Road& road = GetParam();
  ASSERT_NO_FATAL_FAILURE(Start(road.id));
  ASSERT_TRUE(Win(road.levels));
  ExpectNoErrors();
  EXPECT_THAT(Files::Read(data / "log.txt").value_or(""),
              testing::Not(testing::HasSubstr("CloseWindow(Propnode) Not Called!")))
      << "what a window was to do as it closed, such as to ask for an ad, never came";

  const Names types = EventTypes();
  if (types.empty()) return;
  ASSERT_TRUE(Does("event none"));
  for (const std::string& command : road.unlockEvents) game->Do(command);
  Settle();
  ASSERT_NO_FATAL_FAILURE(Start(road.id));
  for (const std::string& type : types) {
    SCOPED_TRACE(type);
    ASSERT_NO_FATAL_FAILURE(OpenEvent(type));
    ExpectNoErrors();
  }
}

// With more events than ever run at a time.
TEST_P(EachGame, ADayBeginsWithAGameAndNotWithWindows) {
  const Road& road = GetParam();
  ASSERT_NO_FATAL_FAILURE(Start(road.id));
  for (const std::string& command : road.unlockEvents) game->Do(command);
  Settle();
  ASSERT_NO_FATAL_FAILURE(Start(road.id));
  for (const std::string& type : EventTypes()) game->Do("event " + type);
  for (int day = 1; day <= 3; ++day) {
    ASSERT_TRUE(Does("leave +1d"));
    ASSERT_NO_FATAL_FAILURE(Start(road.id));
    int taps = 0;
    for (int seconds = 0; seconds < 60 && !Does("solve 1"); ++seconds) {
      taps += TapTowardsALevel() || Does("on") || Does("tap Play");
      Does("wait 1");
    }
    EXPECT_LE(taps, 10) << "on day " << day;  // one of them when a gift makes a pet ready
  }
}

TEST_P(EachGame, TheMenuLeadsToSigningIn) {
  ASSERT_NO_FATAL_FAILURE(Start(GetParam().id));
  for (const std::string& command : GetParam().unlockEvents) game->Do(command);
  ASSERT_TRUE(GoHome());
  const auto leads = [this](const std::string& way, const std::string& there) {
    return Reach([&] { return Reaches(there); }, [&] { Does("tap " + way) || Does("on"); });
  };
  EXPECT_TRUE(leads("Menu", "Restore"));
  EXPECT_TRUE(leads("Restore", "Init/Email"));
}

INSTANTIATE_TEST_SUITE_P(, EachGame, testing::ValuesIn(Roads()),
                         [](const auto& test) { return test.param.id; });

// ---- the mini-games ----

class EachMinigame : public Visit {
 protected:
  testing::AssertionResult OpenList() {
    return Reach(
        [&] { return !Cards().empty(); },
        [&] {
          TapFirst({"Home", "Quit", "GiveUp", "Pause"}) || Does("on") || Does("tap Minigames");
        });
  }
  // Those that a finger can reach, by id.
  Names Cards() {
    Names ids;
    for (const std::string& path : Buttons()) {
      const std::string name = Split(path, "/").back();
      if (Contains(path, "/MinigamesPopup/") && path.ends_with("/Games/" + name)) ids.insert(name);
    }
    return ids;
  }
  // Scrolls to one that is not among these; empty at the end of the list.
  std::string FindNew(const Names& played) {
    for (Names before, cards = Cards(); cards != before; before = std::exchange(cards, Cards())) {
      for (const std::string& id : cards)
        if (!played.contains(id)) return id;
      ScrollMinigames(*game);
    }
    return "";
  }
};

TEST_F(EachMinigame, IsFetchedAndALevelOfItIsWon) {
  WithoutDailyWindows(server());
  ASSERT_NO_FATAL_FAILURE(Start("Lexomire"));
  ASSERT_TRUE(Does("event none") && Does(R"(player {"level": 1000})"));
  Names played;
  for (;;) {
    ASSERT_TRUE(OpenList());
    Settle();
    const std::string id = FindNew(played);
    if (id.empty()) break;
    SCOPED_TRACE(id);
    played.insert(id);
    ASSERT_TRUE(Does("tap Games/" + id) && Does("idle") && Does("until TopBar/Pause"));
    Settle();
    EXPECT_THAT(game->Do("solve"), testing::StartsWith("ok"));
    ExpectNoErrors();
  }
  EXPECT_GE(played.size(), 15u) << testing::PrintToString(played);
  ExpectNoErrors();
}

}  // namespace
