#include "games/pairs/play/PSQGameplayController.h"
#include "tests/debug/panel/DebugTest.h"

class PairsPageTest : public DebugTest {
 protected:
  PairsPageTest() : DebugTest(GameId::Pairsnap) {}
};

TEST_F(PairsPageTest, ChestAndClockAreThereOnlyInALevel) {
  StartOnTestDevice();
  Open("");
  EXPECT_EQ(Get("ChestProgress"), "Nan");
  EXPECT_EQ(Get("ChestRewards"), "0");
  Enter(SceneType::Game);
  Use("AddStars");
  EXPECT_THAT(Get("ChestProgress"), testing::StartsWith("100/"));
  Use("CompleteCollection");
  Use("TimeRemaing5");
  const auto& game = *KVQ::Pairsnap::PSQGameplayController::Instance();
  EXPECT_EQ(game.CurrentLevel.timeRemaining, 5);
  Use("GrantExplosion");
  EXPECT_TRUE(game.HasFailed());
  EXPECT_FALSE(Does("debug press TimeRemaing5"));
}
