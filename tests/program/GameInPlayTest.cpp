// Who leaves a level half played, with help that he has paid for, finds it as it was, whatever came
// between. Played in every game whose solver can buy help, so a new one needs no line here.

#include "app/GameTypes.h"
#include "engine/data/Json.h"
#include "tests/support/PlayedTest.h"

#include <filesystem>
#include <functional>
#include <map>

namespace {

class GameInPlayTest : public PlayedTest, public testing::WithParamInterface<std::string> {
 protected:
  void Restart() {
    Start("--game " + GetParam());
    Does("until Play");
    Do({"idle"});
  }

  bool GoOn() { return Does("tap Start") || Does("on") || Does("tap Play"); }
  // Until nothing more comes by itself.
  void Enter() {
    for (int step = 0, quiet = 0; step < 60 && quiet < 3; ++step) {
      quiet = GoOn() || !Does("solve 0") ? 0 : quiet + 1;
      Does("wait 1");
    }
  }
  void Solve(const std::string& what, const std::string& then = "wait 3") {
    for (int step = 0; !Does("solve " + what); ++step) {
      ASSERT_LT(step, 40) << game->Do("solve " + what);
      GoOn();
      Does("wait 1");
    }
    Does(then);
  }

  // How often each letter, picture or filling is to be seen.
  using Sights = std::map<std::string, int>;
  Sights Look() {
    Sights sights;
    for (const Json& thing : Lines("tree")) {
      const std::string path = thing["path"].Text();
      if (path.starts_with("Ads/")) continue;
      ++sights[Concat(path.substr(path.rfind('/') + 1), " ", thing["text"].Text(), " ",
                      thing["sprite"].Text(), " ", thing["value"].Text())];
    }
    return sights;
  }
  static Sights Differing(const Sights& some, const Sights& others) {
    Sights differing;
    for (const auto& [sight, count] : some)
      if (const auto other = others.find(sight); other == others.end() || other->second != count)
        differing[sight] = count;
    for (const auto& [sight, count] : others)
      if (!some.contains(sight)) differing[sight] = 0;
    return differing;
  }

  // What help and moves have changed on the screen, and neither time nor another visit.
  void PlayHalf() {
    Solve("1");
    Visit();
    const Sights before = Look();
    Solve("help");
    Solve("1");
    Visit();
    played_ = Differing(Look(), before);
    Visit();
    for (const auto& [sight, count] : Missing()) played_.erase(sight);
    ASSERT_GT(played_.size(), 2u) << testing::PrintToString(played_);
  }
  Sights Missing() {
    const Sights now = Look();
    Sights missing;
    for (const auto& [sight, count] : played_)
      if (const auto seen = now.find(sight); (seen == now.end() ? 0 : seen->second) != count)
        missing[sight] = count;
    return missing;
  }

  void GoHome() { Do({R"(link {"notification_type": "lobby"})", "wait 3"}); }
  void Visit() {
    GoHome();
    Enter();
  }
  void LoseTheDevice() {
    Do({"idle", "leave", "wait 1", "idle"});
    game.reset();
    std::filesystem::remove_all(data / GetParam());
    Restart();
    Do({"wait 2"});
  }
  // A level is begun there, too.
  void LookAtAnotherLanguage() {
    for (const std::string language : {"es", "en"}) {
      GoHome();
      Run({"tap Settings", "wait 1"});
      if (!Does("tap Language")) return;
      Run({"wait 1", "tap Languages/" + language, "tap Confirm", "wait 2"});
      Enter();
    }
  }
  void MeetAnEvent() {
    Do({"event " + Lines("events").at(0)["type"].Text(), "wait 2", "event none"});
    Visit();
  }
  void ADayAway() {
    Do({"leave +1d", "wait 2"});
    Enter();
  }
  void Begin() {
    WithoutDailyWindows(server());
    Restart();
    Do({"event none", R"(player {"level": 60, "credits": 5000, "gems": 500})"});
    Enter();
  }
  Json Saved(const char* key) {
    for (const Json& line : Lines("save"))
      if (line["key"].Text() == key) return line["value"];
    return {};
  }
  // Each may cost or bring something, as a new day its bonus.
  void WithTheSameMoney(const std::function<void()>& happen) {
    const Json before = Lines("player").at(0);
    happen();
    Do({Concat(R"(player {"credits": )", before["credits"], R"(, "gems": )", before["gems"], "}")});
  }

  Sights played_;
};

TEST_P(GameInPlayTest, IsThereAgain) {
  Begin();
  if (Contains(game->Do("solve help"), "sells no help")) GTEST_SKIP();
  PlayHalf();

  const std::pair<const char*, std::function<void()>> breaks[] = {
      {"a kill", [this] { Restart(); }},
      {"Back",
       [this] {
         Do({"key Back", "wait 2"}), GoHome();
       }},
      {"a day away", [this] { WithTheSameMoney([this] { ADayAway(); }); }},
      {"an event", [this] { WithTheSameMoney([this] { MeetAnEvent(); }); }},
      {"another language", [this] { WithTheSameMoney([this] { LookAtAnotherLanguage(); }); }},
      {"another device", [this] { LoseTheDevice(); }},
  };
  for (const auto& [name, happen] : breaks) {
    happen();
    Enter();
    Sights missing = Missing();
    for (int looks = 0; looks < 5 && !missing.empty(); ++looks, missing = Missing()) Does("wait 1");
    EXPECT_TRUE(missing.empty()) << name << ": " << testing::PrintToString(missing);
  }
}

// Else its price came back on another device, with what it had won him here. He may go there right
// after the last move.
TEST_P(GameInPlayTest, HelpIsUsedUpInAWonLevel) {
  Begin();
  if (Contains(game->Do("solve help"), "sells no help")) GTEST_SKIP();
  const auto paid = [this] { return Saved("paid_open").Text(); };
  for (int helps = 0; helps < 3 && !Contains(paid(), "|"); ++helps) Solve("help");  // free at first
  EXPECT_TRUE(Contains(paid(), "|"));
  Solve("", "idle");
  EXPECT_FALSE(Contains(paid(), "|")) << paid();
}

// Of two devices the one counts on which he has done more, and not looked around longer.
TEST_P(GameInPlayTest, CountsMovesAsDeedsAndNoTapsOnNothing) {
  Begin();
  Does("solve 1");
  Do({"wait 5", "leave", "wait 2"});
  const auto deeds = [this] { return Saved("save_deeds").Int(); };
  const int before = deeds();
  for (int taps = 0; taps < 5; ++taps)
    Do({"tap 2,2", "wait 2", taps % 2 ? "leave +6h" : "leave", "wait 6"});
  EXPECT_EQ(deeds(), before);
  Solve("1");
  EXPECT_GT(deeds(), before);
}

// Elsewhere it waits for his next arrival. The slot machine knows no other than a start.
using SlotMachineTest = PlayedTest;
TEST_F(SlotMachineTest, AResultThatComesDuringASpinIsToldAfterIt) {
  WithoutDailyWindows(server());
  Start("--game Larderlux");
  Do({"events", R"(restaurant {"taught": true, "level": 60, "spins": 100})", "wait 1"});
  Start("--game Larderlux");
  Run({"events", "wait 2", "event none", "event CrownClashPvP"});
  Run({R"(restaurant {"next": "Coin1"})", "tap Spin"});  // a rival would keep him longer
  Do({"clock +73h"});
  EXPECT_TRUE(Does("until \"You Lost.\""));
}

std::vector<std::string> GamesWithLevels() {
  std::vector<std::string> games;
  for (const GameId game : GameTypes::All())
    if (GameTypes::Of(game).metaGameBehavior) games.emplace_back(NameOf(game));
  return games;
}
INSTANTIATE_TEST_SUITE_P(Games, GameInPlayTest, testing::ValuesIn(GamesWithLevels()),
                         [](const auto& game) { return game.param; });

}  // namespace
