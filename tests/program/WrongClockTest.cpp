// A clock that was wrong leaves no trace. A player of each game has all that is kept with a date:
// every live event, something won, spent and begun. Then his device shows a wrong time for a while.
// Afterwards his save holds no date of that time, and nothing in it has changed that does not
// change for somebody whose clock was right.
//
// The short run tries one way a game. All of them, some minutes:
//
//   build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*WrongClock*'

#include "engine/data/MachineTime.h"
#include "engine/data/Text.h"
#include "tests/support/PlayedTest.h"

#include <map>
#include <regex>
#include <set>

namespace {

struct Player {
  const char* game;
  const char* begins;  // the command that makes him
};
constexpr Player kPlayers[] = {
    {"Lexomire", R"(player {"level": 60, "credits": 5000})"},
    {"Larderlux", R"(restaurant {"taught": true, "level": 12, "spins": 20})"},
    {"Quizline", R"(player {"level": 60, "credits": 5000, "gems": 500})"},
    {"Saywheel", R"(player {"level": 60, "credits": 5000})"},
    {"Groveline", R"(player {"level": 110, "credits": 5000})"},
    {"Timberlyn", R"(player {"level": 30})"},
    {"Pawlexa", R"(player {"level": 30})"},
    {"Pocketril", R"(player {"level": 60})"},
    {"Tilewhirl", R"(player {"level": 60})"},
    {"Pairsnap", R"(player {"level": 60})"},
};

// So far that no date of an ordinary save comes near.
constexpr int kDays = 300;

enum When {
  BetweenStarts,
  InTheBackground,
  WhileOff,  // the device; then only its own clock tells how much time has passed
};
enum Server {
  Answers,
  AnswersLate,
  IsAway,
};

struct Way {
  const char* name;
  int days;  // by which the clock is wrong
  When when;
  Server server = Answers;
  bool plays = false;  // meanwhile, so that much changes by chance; then only dates are looked at
};
// The short run takes one for each of its games, in this order.
constexpr Way kWays[] = {
    {"ahead in the background", kDays, InTheBackground},
    {"ahead after the device was off, with a late answer", kDays, WhileOff, AnswersLate},
    {"behind at a start", -kDays, BetweenStarts},
    {"ahead after the device was off, without the server", kDays, WhileOff, IsAway},
    {"ahead at a start", kDays, BetweenStarts},
    {"behind in the background", -kDays, InTheBackground},
    {"ahead at a start without the server", kDays, BetweenStarts, IsAway},
    {"ahead in the background without the server", kDays, InTheBackground, IsAway},
    {"behind at a start without the server", -kDays, BetweenStarts, IsAway},
    {"ahead after the device was off", kDays, WhileOff},
    {"behind after the device was off", -kDays, WhileOff},
    {"behind after the device was off, with a late answer", -kDays, WhileOff, AnswersLate},
    {"behind after the device was off, without the server", -kDays, WhileOff, IsAway},
    {"ahead at a start, while he plays", kDays, BetweenStarts, Answers, true},
    {"ahead in the background, while he plays", kDays, InTheBackground, Answers, true},
    {"ahead while he plays without the server", kDays, BetweenStarts, IsAway, true},
    {"ahead while he plays after the device was off", kDays, WhileOff, IsAway, true},
};

// What others do meanwhile, as the server tells it and as it is made up between two answers.
const std::set<std::string> kOfOthers = {"GameEventsDataV2", "LevelChallenge_WinsRemaining",
                                         "LevelChallenge_WinsRemainingCounterInterval"};

using Save = std::map<std::string, std::string>;

const std::regex kDate(R"(\d{4}-\d\d-\d\d[T ][\d:.]+Z?|\d\d/\d\d/\d{4} [\d:]+|\b1[678]\d{8}\b)");

std::set<std::string> Changed(const Save& before, const Save& after) {
  const auto undated = [](const std::string& text) { return std::regex_replace(text, kDate, "#"); };
  std::set<std::string> changed;
  for (const auto& [key, value] : after)
    if (const auto old = before.find(key);
        old == before.end() || undated(old->second) != undated(value))
      changed.insert(key);
  for (const auto& [key, value] : before)
    if (!after.contains(key)) changed.insert(key);
  return changed;
}

class TurnedClockTest : public PlayedTest {
 protected:
  void Begin(const Player& player) {
    game_ = Concat("--game ", player.game);
    Start(game_);
    Do({"wait 3", player.begins});
    for (const Json& event : Lines("events")) Do({Concat("event ", event["type"].Text())});
    Play();
    HearRequests();
    Do({"clock +61m"});  // what comes by the hour has just come
    Arrive();
  }

  void Arrive() {
    Start(game_);
    Do({"wait 20", "idle"});
  }
  void ComeNextDay() {
    Do({"leave +1d", "idle", "wait 1"});
    for (int taps = 0; taps < 12 && Does("on"); ++taps) Do({"wait 1"});
  }
  DateTime Now() {
    DateTime now;
    FromText(Lines("clock").at(0)["server"].Text(), now);
    return now;
  }

  // Twice the same, first with the right clock: what changes then is no trace. Without the server
  // only the device's own clock tells how long it was off, and is believed for a day.
  void Try(const Way& way) {
    SCOPED_TRACE(way.name);
    const bool isBelieved = way.when == WhileOff && way.server == IsAway && way.days > 0;
    const Save before = Saved();
    Turn(way, isBelieved ? 1 : 0);
    const Save between = Saved();
    Turn(way, way.days);
    const Save after = Saved();
    std::set<std::string> usual = Changed(before, between);
    usual.insert(kOfOthers.begin(), kOfOthers.end());
    for (const std::string& key : way.plays ? usual : Changed(between, after))
      EXPECT_TRUE(usual.contains(key)) << key << "\n"
                                       << ValueOf(key, between) << "\n"
                                       << ValueOf(key, after);
    for (const auto& [key, value] : after)
      EXPECT_FALSE(HasDateNear(Now().AddDays(way.days), value)) << key << "\n" << value;
  }

  // What he finds when he comes with the date a day ahead, each time after the device was off.
  int BonusesInTurns(int turns) {
    int bonuses = 0;
    for (int turn = 0; turn < turns; ++turn) {
      Do({"reboot +1d"});
      StartOffline(game_);
      Do({"wait 15"});
      for (int taps = 0; taps < 30 && Does("on"); ++taps) Do({"wait 1"});
      bonuses += static_cast<int>(Lines("tracked daily_bonus").size());
      Do({"reboot -1d"});
      Arrive();
    }
    return bonuses;
  }

 private:
  void Play() {
    for (int move = 0; move < 8; ++move) {
      if (!Does("on") && !Does("tap Play")) Does("solve 1");
      Do({"wait 2"});
    }
  }
  // He is asked for one thing a day, and for some only once.
  void HearRequests() {
    Arrive();
    for (int day = 0; day < 15; ++day) ComeNextDay();
  }
  void Set(int days, When when) {
    const std::string_view command = when == WhileOff ? "reboot " : "clock device ";
    Do({Concat(command, days < 0 ? "-" : "+", std::abs(days), "d")});
  }

  void Turn(const Way& way, int days) {
    const bool away = way.when == InTheBackground;
    if (away && way.server == IsAway) Do({"offline on"});
    if (away) Do({"leave"});
    Set(days, way.when);
    if (way.server == AnswersLate) server().Next(R"({"wait": 3, "times": 6})");
    if (!away) way.server == IsAway ? StartOffline(game_) : Start(game_);
    Do({"wait 5", "idle", "wait 10"});
    if (way.plays) Play();
    if (away) Do({"leave"});
    Set(-days, way.when);
    if (away) Do({"wait 15"});
    Arrive();
  }

  Save Saved() {
    static const std::regex device(R"(uia-\w+ \d+)");  // a number by chance, also one like a date
    Save save;
    for (const Json& line : Lines("save"))
      save[line["key"].Text()] = std::regex_replace(line["value"].Write(), device, "device");
    return save;
  }
  static std::string ValueOf(const std::string& key, const Save& save) {
    const auto found = save.find(key);
    return found == save.end() ? "nothing" : found->second;
  }
  // What begins then may end weeks later.
  static bool HasDateNear(DateTime wrong, const std::string& value) {
    for (std::sregex_iterator found(value.begin(), value.end(), kDate), end; found != end; ++found)
      if (DateTime date; FromText(found->str(), date) && std::abs((date - wrong).totalDays()) < 60)
        return true;
    return false;
  }

  std::string game_;
};

class WrongClockTest : public TurnedClockTest, public testing::WithParamInterface<size_t> {};
class EachWrongClockTest : public WrongClockTest {};

TEST_F(TurnedClockTest, BringsOneBonusInAll) {
  Begin(kPlayers[0]);
  Do({"event none"});  // whose windows would come before it
  ComeNextDay();
  ASSERT_FALSE(Lines("tracked daily_bonus").empty()) << "he has had this day's";
  EXPECT_EQ(BonusesInTurns(3), 1);
}

// On which the game server runs, too: that would move all players at once.
TEST_F(TurnedClockTest, OfTheMachineMovesNeitherServerNorGame) {
  ServerGoesOnWith(data / "server");
  Begin(kPlayers[0]);
  const DateTime begun = Now();
  const std::vector<Json> events = Lines("events");
  for (const int days : {30, -30, -30, 30}) {  // ahead and right again, behind and right again
    MachineTime::StartAt(MachineTime::now().AddDays(days));
    StartOffline("--game Lexomire");
    EXPECT_NEAR((Now() - begun).totalHours(), 0, 0.5) << days;
    ServerGoesOnWith(data / "server");
    Arrive();
    EXPECT_NEAR((Now() - begun).totalHours(), 0, 0.5) << days;
    EXPECT_EQ(Lines("events"), events) << days;
  }
}

TEST_P(WrongClockTest, LeavesNoTrace) {
  Begin(kPlayers[GetParam()]);
  Try(kWays[GetParam()]);
}
TEST_P(EachWrongClockTest, DISABLED_LeavesNoTrace) {
  Begin(kPlayers[GetParam()]);
  for (const Way& way : kWays) Try(way);
}

std::string NameOfGame(const testing::TestParamInfo<size_t>& player) {
  return kPlayers[player.param].game;
}
INSTANTIATE_TEST_SUITE_P(OneWay, WrongClockTest, testing::Range(size_t{0}, size_t{4}), NameOfGame);
INSTANTIATE_TEST_SUITE_P(EveryWay, EachWrongClockTest,
                         testing::Range(size_t{0}, std::size(kPlayers)), NameOfGame);

}  // namespace
