// What the stand-ins of outside services build on.

#include "engine/play/KeptState.h"
#include "engine/play/Options.h"
#include "engine/play/WorldServer.h"
#include "tests/support/GameTest.h"

using StandInTest = GameTest;

// Status 0 is the reply when no server can be reached, as before StartServer. The second request
// gets 200 although the game has been put offline, so that switch does not apply here.
TEST_F(StandInTest, ReachesTheServerWhileTheGameIsOffline) {
  std::vector<int> statuses;
  const auto send = [&] {
    WorldServer::Send("GET", "/ping", {},
                      [&](const WorldServer::Reply& reply) { statuses.push_back(reply.status); });
    Do("idle");
  };
  send();
  StartServer();
  Do("offline on");
  send();
  EXPECT_THAT(statuses, testing::ElementsAre(0, 200));
}

TEST_F(StandInTest, KeepsItsStateForTheDeviceOrForAGame) {
  const KeptState shared("till", KeptState::Of::Device), own("till", KeptState::Of::Game);
  shared.Write("of all");
  own.Write("of one");
  Kill();
  EXPECT_EQ(own.Read().Text(), "of one");
  // The state for the device is found under another game's name too; the state for a game belongs
  // to that name, so here it is null.
  Options::current().game = "Pocketril";
  EXPECT_EQ(shared.Read().Text(), "of all");
  EXPECT_TRUE(own.Read().IsNull());
}
