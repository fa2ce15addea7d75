#include "events/points/madness/AttackMadnessEventHandler.h"
#include "tests/debug/events/frame/EventRowsTest.h"

class ForestEventsPageTest : public EventRowsTest {
 protected:
  ForestEventsPageTest() : EventRowsTest(GameId::Groveline) {}

  void Run(std::string_view type) {
    BeginWithoutEvents();
    Do(R"(forest {"forest": 12})");
    Do(Concat("event ", type));
    Open("DebugOptions_GameEvents_GVQ");
  }
  void ComeBack() {
    Do("idle");
    Kill();
    StartOnTestDevice();
    Do("events");
    Open("DebugOptions_GameEvents_GVQ");
  }
  static PointEventHandler& attack() { return *AttackMadnessEventHandler::Instance; }
};

TEST_F(ForestEventsPageTest, SkipsStopAPointShortAndStepsAtZero) {
  Run("AttackMadness");
  EXPECT_EQ(Get("RaidMadnessCurrentRewData"), "-");
  EXPECT_FALSE(Does("debug press ResetRaidMadness"));
  const std::string first = Get("AtkMadnessCurrentRewData");

  Use("SkipToAlmostFinalRewardPtsReq");
  EXPECT_EQ(attack().ProgressLevel() + 1,
            attack().Econ().GetTotalCollectableRewards(attack().PlayerTier()));
  EXPECT_EQ(attack().PointsCollected() + 1, attack().GetFinalPrize()->pointsReq);
  EXPECT_NE(Get("AtkMadnessCurrentRewData"), first);

  for (int press = 0; press < 4; ++press) Use("AttackMadnessRewardsCollectDown10");
  Use("AtkMadnessPtsCollectDown100");
  EXPECT_EQ(Get("AtkMadnessRewardsCollected"), "<color=#00ff00>0</color>");
  EXPECT_EQ(attack().PointsCollected(), 0);
  EXPECT_EQ(Get("AtkMadnessCurrentRewData"), first);
}

TEST_F(ForestEventsPageTest, LowerProgressOutlivesAnEarlierAnswerAndAKill) {
  Run("AttackMadness");
  Use("AttackMadnessRewardsCollectUp10");
  Do("idle");
  Use("ResetAtkMadness");
  Use("AttackMadnessRewardsCollectUp1");
  attack().myEvent->eventData.Set("progress", JsonOf(R"({"rewards_collected": 10})"));
  attack().OnDataUpdated(attack().myEvent);
  EXPECT_EQ(attack().ProgressLevel(), 1);
  ComeBack();
  EXPECT_EQ(attack().ProgressLevel(), 1);
}

TEST_F(ForestEventsPageTest, TheIslandsStepsStopAtZeroAndOutliveAKill) {
  Run("IslandParadiseSymbol");
  for (const char* step : {"RewardsCollectUp10", "PtsCollectUp10", "RewardsCollectDown1",
                           "PtsCollectDown100", "PtsCollectUp1"}) {
    Use(Concat("IslandParadiseSymbols", step));
    Do("idle");
  }
  ComeBack();
  EXPECT_EQ(Get("IslandParadiseSymbolsRewardsCollected"), "9");
  EXPECT_EQ(Get("IslandParadiseSymbolsPtsCollected"), "1");
  Use("ResetIslandParadiseSymbols");
  EXPECT_EQ(Get("IslandParadiseSymbolsRewardsCollected"), "0");
}
