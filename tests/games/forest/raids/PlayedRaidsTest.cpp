/*
 * Lets two complete games play against each other on one local server. Bob raids and attacks Ann,
 * and Ann starts again, finds her losses, takes revenge and regrows a tree. The expected figures
 * come from the other player's side: what Bob gained is what Ann must have lost.
 */
#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gmock/gmock.h>

namespace {

struct Neighbour {
  Neighbour(const LocalServer& server, std::string_view forest)
      : options("--game Groveline --server " + server.Url()) {
    Start();
    Does({R"(player {"level": 6})"});
    game->Do(Concat("forest ", forest));
    Does({"idle"});
  }
  void Start() {
    game = std::make_unique<PlayedGame>(data.path(), options);
    Does({"until Play", "idle", "wait 2", "idle"});
  }
  void Does(std::initializer_list<std::string> commands) {
    for (const std::string& command : commands) ASSERT_TRUE(game->GetPast(command)) << command;
  }
  Json Forest() { return game->Ask("forest"); }
  void Visit(const std::string& kind) {
    Does({"leave", "idle", "wait 3"});
    while (game->Does("on")) game->Do("wait 1");
    Does({"rival " + kind, "wait 4", "idle"});
  }
  void Leave() { Does({"until Leave", "wait 1", "tap Leave", "wait 3", "idle"}); }
  void Raid() {
    Visit("raid");
    Does({"tap Spot0", "wait 1", "tap Spot1", "wait 1", "tap Spot2"});
    Leave();
  }
  std::string Strike() {
    Does({"tap Target", "until Leave"});
    const std::string outcome = game->Text("Outcome");
    Leave();
    return outcome;
  }
  std::string Attack() {
    Visit("attack");
    return Strike();
  }

  // Members are destroyed in reverse order, so the game goes first, while its folder and options
  // still exist.
  const TestFolder data;
  const std::string options;
  std::unique_ptr<PlayedGame> game;
};

TEST(PlayedRaidsTest, TwoGamesOnOneServerRaidAttackAndAvenge) {
  const LocalServer server;
  WithoutDailyWindows(server);
  Neighbour ann(server, R"({"forest": 5, "trees": 19, "acorns": 2000, "shields": 1})");
  Neighbour bob(server, R"({"forest": 5, "trees": 19, "acorns": 500})");
  // These attacks, and Bob's first raid after them, cost Ann nothing: her figures below allow for
  // only one raid, one spent shield and one felled tree.
  for (Neighbour* pupil : {&ann, &bob}) {
    pupil->Attack();
    pupil->Attack();
  }
  bob.Raid();

  const int before = bob.Forest()["level_acorns"].Int();
  bob.Raid();
  const int stolen = bob.Forest()["level_acorns"].Int() - before;
  EXPECT_THAT(bob.Attack(), testing::HasSubstr("blocked"));
  bob.Does({"clock +61m"});
  EXPECT_THAT(bob.Attack(), testing::HasSubstr("You attacked"));
  bob.Does({"clock +10m"});

  // Start builds the new game before the pointer lets go of the old one, and both use the same
  // folder, so the old one is killed first.
  ann.game->Do("kill");
  ann.Start();
  EXPECT_EQ(ann.Forest()["acorns"].Int(), 2000 - stolen);
  EXPECT_EQ(ann.Forest()["shields"].Int(), 0);
  EXPECT_EQ(ann.Forest()["trees"].Int(), 18);
  ann.Visit("attack");
  ann.Does({"tap FirstRevenge", "until Avenge", "wait 1", "tap Avenge", "wait 3"});
  EXPECT_THAT(ann.Strike(), testing::HasSubstr("You attacked"));

  ann.Does({"tap Dock/Forest", "until Grow", "wait 1", "tap News", "until Rows"});
  EXPECT_THAT(ann.game->Text("Rows"), testing::HasSubstr(Concat("stole ", stolen, " acorns")));
  ann.Does({"wait 1", "tap Close", "wait 1", "tap Grow", "wait 3"});
  // The tree grows back at half price: with 18 trees standing that is (1720 + 450) / 2 = 1085
  // acorns.
  EXPECT_EQ(ann.Forest()["acorns"].Int(), 2000 - stolen - (1720 + 18 * 25) / 2);
  bob.Does({"leave", "idle"});
  EXPECT_EQ(bob.Forest()["trees"].Int(), 18);
  for (Neighbour* each : {&ann, &bob})
    EXPECT_EQ(each->game->Do("errors").find("error"), std::string::npos);
}

}  // namespace
