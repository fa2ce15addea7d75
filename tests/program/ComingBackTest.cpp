// A player who installs anew, loses his save or goes on on another device has all that he had, and
// has it once. `tools/life --moves 3` tries the same with a player who has seen everything.

#include "engine/data/Files.h"
#include "tests/support/PlayedTest.h"

#include <filesystem>
#include <map>
#include <regex>
#include <set>

class ComingBackTest : public PlayedTest, public testing::WithParamInterface<const char*> {
 protected:
  using Things = std::map<std::string, std::string>;

  void StartOn(const TestFolder& device) {
    game.emplace(device.path(), Concat("--server ", server().Url(), " --game ", GetParam()));
    for (const char* command : {"until Play", "idle", "wait 1", "idle", "leave", "wait 1", "idle"})
      Does(command);
  }
  // But for the end of what is offered, which follows the server's clock to a second.
  Things Owned() {
    static const std::regex end("offered_until[^,]*");
    Things things;
    for (const Json& line : Lines("save"))
      things[line["key"].Text()] = std::regex_replace(line["value"].Write(), end, "");
    return things;
  }
  static std::set<std::string> Differing(const Things& one, const Things& other) {
    std::set<std::string> keys;
    for (const auto& [a, b] : {std::pair(&one, &other), std::pair(&other, &one)})
      for (const auto& [key, value] : *a)
        if (const auto found = b->find(key); found == b->end() || found->second != value)
          keys.insert(key);
    return keys;
  }
  void ExpectAll(std::string_view when) {
    Things now = Owned();
    std::set<std::string> changed = Differing(before_, now);
    for (const std::string& key : withEachStart_) changed.erase(key);
    for (const std::string& key : changed)
      ADD_FAILURE() << key << " " << when << "\n" << before_[key] << "\n" << now[key];
    game->Do("errors");  // a damaged save is one
  }
  std::string Save() const { return Concat(GetParam(), "/settings.db"); }
  void Lose(const char* left) {
    game.reset();
    std::filesystem::remove_all(data / GetParam());
    if (*left) data.Write(Save(), left);
  }

  Things before_;
  std::set<std::string> withEachStart_;
};

TEST_P(ComingBackTest, BringsEverythingOnce) {
  StartOn(data);
  Do({R"(player {"level": 40, "credits": 7777, "gems": 55})", "idle"});
  for (int move = 0; move < 5; ++move)
    if (!Does("solve 1")) Does("on") || Does("tap Play");
  ASSERT_TRUE(Does("account ann@mail.example"));
  StartOn(data);
  before_ = Owned();
  StartOn(data);
  withEachStart_ = Differing(before_, Owned());
  for (const char* time : {"lbd_LastProgressTimestamp", "player_last_login"})
    withEachStart_.insert(time);  // quick starts may share its second
  EXPECT_LT(withEachStart_.size(), 12u);
  ASSERT_GT(before_.size(), 100u);

  Lose("");
  StartOn(data);
  ExpectAll("after a new installation");
  Lose("no save at all");
  StartOn(data);
  ExpectAll("after damage");

  const TestFolder tablet;
  StartOn(tablet);
  EXPECT_NE(game->Ask("player")["level"].Int(), 40);
  ASSERT_TRUE(Does("account ann@mail.example"));
  for (const char* sign : {"imported_user", "old_support_id", "iap_buyers", "times_told"})
    withEachStart_.insert(sign);
  StartOn(tablet);
  ExpectAll("on the second device");
  Do({R"(player {"credits": 5000})", "leave", "wait 1", "idle"});
  before_ = Owned();
  StartOn(data);
  ExpectAll("on the first, when it comes back");
}

INSTANTIATE_TEST_SUITE_P(Games, ComingBackTest,
                         testing::Values("Lexomire", "Groveline", "Saywheel"),
                         [](const auto& game) { return std::string(game.param); });

using NewInstallationTest = PlayedTest;

TEST_F(NewInstallationTest, IsSignedInThoughHePlaysBeforeTheServerAnswers) {
  Start();
  Do({"until Play", "idle", R"(player {"level": 60})", "account ann@mail.example", "leave",
      "wait 1", "idle"});
  game.reset();
  std::filesystem::remove_all(data / "Lexomire");
  server().Next(R"({"path": "/api/users", "wait": 1000})");
  Start();
  Do({"until Play", "tap Play", "wait 3", "solve 1"});
  server().LetGo();
  Do({"idle"});
  const size_t asked = server().Requests().size();
  Do({"wait 50"});
  EXPECT_LT(server().Requests().size(), asked + 3) << "the answer holds his whole save";
  Do({"solve", "wait 5"});
  for (int taps = 0; taps < 4; ++taps) Does("on"), Does("wait 2");  // to the next level
  EXPECT_EQ(game->Ask("player")["level"].Int(), 60);
  EXPECT_THAT(game->Do("save"), testing::HasSubstr(R"("value":"ann@mail.example")"));
}

using AnotherDeviceTest = PlayedTest;

TEST_F(AnotherDeviceTest, ShowsTheClubOfThePlayer) {
  const auto openClubs = [this](const std::string& page) {
    Do({"event none", "until Play"});
    Run({"tap Dock/Club", "until " + page});
  };
  WithoutDailyWindows(server());
  Start();
  Do({"until Play", "idle", R"(player {"level": 60, "credits": 5000})"});
  openClubs("OpenClubs/Rows/Club");
  Do({"wait 1", "tap \"Tea and Tiles\"", "idle", "wait 1", "tap Join", "idle",
      "account ann@mail.example", "leave", "wait 1", "idle"});

  const TestFolder tablet;
  game.emplace(tablet.path(), "--server " + server().Url());
  Do({"until Play", "idle", "account ann@mail.example"});
  openClubs("MyClub");
  EXPECT_TRUE(Sees("\"Tea and Tiles\"") || Sees("\"TEA AND TILES\""));
}
