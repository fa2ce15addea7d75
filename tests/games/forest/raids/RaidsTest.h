/*
 * Puts a raid test into a forest that the test server holds and lets it change that server's side
 * of the story. A change reaches the game only when the game asks again, so a test alters the
 * server first, then syncs and lets the frames settle before it looks.
 */
#pragma once

#include "games/forest/raids/RaidAttackDataController.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "games/forest/raids/RaidAttackServerController.h"
#include "tests/games/forest/ForestTest.h"

class RaidsTest : public ForestTest {
 protected:
  static Groveline::RaidAttackManager& Raids() { return *Groveline::RaidAttackManager::Instance(); }

  // In forest 5, which the server knows.
  void Online(SceneType scene = SceneType::Lobby) {
    WithoutDailyWindows(StartServer());
    Arrive(scene, 6, R"({"forest": 5, "trees": 19, "acorns": 900, "shields": 1})");
    Sync();
    while (Does("on")) Wait(1);
  }
  void Settle() {
    for (int round = 0; round < 3; ++round) {
      Frames(2);
      Do("idle");
    }
  }
  void Sync() {
    Raids().OnServerResponded();
    Settle();
  }
  void Suffer(std::string_view what) { Do(Concat("server POST /local/forests/me/", what)); }
  Json OnServer() { return Lines("server GET /local/forests").at(0)["forests"][size_t{0}]; }
  // The next request of the game gets this for an answer.
  void Reply(const Json& reply) {
    server().Next(Json().Set("path", "/api/words/forests").Set("body", reply.Write()).Write());
  }
  void Hear(const Json& myself) {
    // Has to be queued before the request goes out, or that request would get the server's
    // ordinary answer.
    Reply(Json().Set("myself", myself));
    Raids().ServerAPI()->GetForestProfile({});
    Settle();
  }
};
