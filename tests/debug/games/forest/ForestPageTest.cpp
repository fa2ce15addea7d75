#include "games/forest/model/GVQPlayer.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "tests/debug/panel/DebugTest.h"

class ForestPageTest : public DebugTest {
 protected:
  ForestPageTest() : DebugTest(GameId::Groveline) {}

  void Synchronise() {
    for (int round = 0; round < 2; ++round) {
      Do("idle");
      Groveline::RaidAttackManager::Instance()->OnServerResponded();
      Frames(2);
    }
    Do("idle");
  }
  Json OnServer() { return Lines("server GET /local/forests").at(0)["forests"][size_t{0}]; }
};

TEST_F(ForestPageTest, LessonsAndForcedChests) {
  StartOnTestDevice();
  Open("");
  int& lessons = Groveline::GVQPlayer::Instance()->tutorialCompleted;
  lessons = 0b110'0000'0010;
  EXPECT_EQ(Get("EnableChestFtux"), "True");
  Use("EnableChestFtux");
  EXPECT_EQ(lessons, 0b111'0000'0010);
  Use("EnableChestFtux");
  EXPECT_EQ(lessons, 0b10);

  Set("ChestForceIslandParadise", "7");
  Use("ChestForceRewardRaid");
  EXPECT_THAT(Get("ChestHackStatus"), testing::StartsWith("Raid | Island 3"));
  Use("ChestForceRewardClear");
  EXPECT_EQ(Get("ChestHackStatus"), "None");
}

TEST_F(ForestPageTest, ALowerForestAndClearedShieldsReachTheRaidServer) {
  StartServer();
  StartOnTestDevice();
  Do(R"(forest {"forest": 9, "shields": 2})");
  Synchronise();
  ASSERT_EQ(OnServer()["shields"].Int(), 2);
  Open("");
  Set("ForestLevel", "5");
  Use("ResetShields");
  Do("idle");
  EXPECT_EQ(OnServer()["level"].Int(), 5);
  EXPECT_EQ(OnServer()["shields"].Int(), 0);

  Kill();
  StartOnTestDevice();
  Synchronise();
  Open("");
  EXPECT_EQ(Get("ForestLevel"), "5");
  EXPECT_THAT(Report("GetForestMyselfInfo"), testing::HasSubstr("Has raided others: False\n"));
}
