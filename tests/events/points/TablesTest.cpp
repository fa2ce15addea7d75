/*
 * Checks how tab-separated tables become rewards. A line goes through a parser into a reward list,
 * the level picks the amount a code such as C3 stands for, and the lookups are asked for rows that
 * are there, past the end or missing. Small tables written by the tests pin down the edge cases,
 * then the tables of one game are parsed whole. The last test is about the goal listeners and uses
 * no table.
 */
#include "app/player/Player.h"
#include "events/points/GoalsManager.h"
#include "events/points/madness/AttackMadnessEcon.h"
#include "events/points/madness/RaidMadnessEcon.h"
#include "events/points/tables/RestaurantMasterEconDataHelper.h"
#include "tests/support/GameTest.h"

using Common = CommonEventEconDataHelper;
using enum LDQEventRewardType;
using PointTablesTest = GameTest;

TEST_F(PointTablesTest, AmountsFollowTheLevel) {
  CoinLists coins(3);
  // The two rows meet between levels 10 and 11, where C3 goes from 500 to 1900. The comma in 1,900
  // is dropped in reading.
  Common::ParseCoinValueTierList("3\t10\t\t1\t2\t500", 3, 5, 0, coins);
  Common::ParseCoinValueTierList("11\t0\t\t1\t2\t1,900", 3, 5, 1, coins);
  const struct {
    const char* line;
    int level;
    LDQEventRewardType type;
    int amount;
  } cases[] = {{"5\tC3\tcoins", 10, LDQEventRewardType::Coins, 500},
               {"5\tC3\tcoins", 11, LDQEventRewardType::Coins, 1900},
               {"5\tC3\tcoins", 1, LDQEventRewardType::Coins, 500},  // below every group
               {"5\tA3\tAcorns \r", 400, GoldenCurrency, 1900},
               {"5\tA3\tcoins", 10, LDQEventRewardType::Coins, -1},
               {"5\tC12\tcoins", 10, LDQEventRewardType::Coins, -1},
               {"5\t0\tgems", 10, Spins, 0},
               {"5\t 2,000 \tfood", 10, Food, 2000}};
  for (const auto& c : cases) {
    App::Player()->SetLevel(c.level);
    RewardList list;
    Common::ParseRewardTierList(c.line, 0, 1, 2, 0, list);
    const auto reward = Common::GetDynamicEventReward(list, coins, 0);
    EXPECT_EQ(reward->rewardType, c.type) << c.line;
    EXPECT_EQ(reward->rewardQty, c.amount) << c.line;
    // The list holds one reward, so index 1 gives nothing at all, while a code that cannot be
    // resolved still gives a reward, with amount -1.
    EXPECT_FALSE(Common::GetDynamicEventReward(list, coins, 1));
  }
}

TEST_F(PointTablesTest, LeavesOutRewardsThatAreFreeOrHaveNoAmount) {
  // Two rows survive: 2 points for 10 coins, and 4 points for C1, which is 70. The row at 0
  // points, the blank one and C7, which has no amount, are left out.
  WriteResource("game/Lexomire/Ladder.txt",
                "head\n\n2\t10\tcoins\n0\t10\tcoins\n\n3\tC7\tcoins\n4\tC1\tcoins\n1\t0\t\t70\n");
  const Common::TierLayout tier[] = {{2, 6, 0, 7, 9, 1}};
  const RewardList ladder = Common::ReadTable("Ladder", tier).rewardListTier.at(0);
  ASSERT_EQ(ladder.size(), 2u);
  EXPECT_EQ(ladder[1].pointsReq, 4);
  EXPECT_EQ(ladder[1].rewardQty, 70);

  RaidMadnessEcon withoutTable;
  withoutTable.Build({});
  EXPECT_FALSE(withoutTable.usable());
}

TEST_F(PointTablesTest, MasterRowsReachBeyondTheLastButNotIntoGaps) {
  // Row 1 stands in the head and does not count. Rows 3 and 4 fall out for their amounts x and -1,
  // which leaves 2 and 40. Asking for 55 gets row 40, but 4 lies in a gap and finds nothing.
  WriteResource("game/Lexomire/GameEvents/RestaurantMaster/RestaurantMasterEcon.txt",
                "1\t1\t1\n\n\n\n\n\n2\t100\t7\n3\tx\t7\n4\t-1\t7\n40\t900\t30");
  const RestaurantMasterRewardData table = RestaurantMasterEconDataHelper::ParseCSV();
  EXPECT_EQ(table.rewardList.size(), 2u);
  EXPECT_EQ(table.AmountOf(LDQEventRewardType::Coins, 2), 100);
  EXPECT_EQ(table.AmountOf(Spins, 55), 30);
  EXPECT_FALSE(table.Find(4));
}

TEST_F(PointTablesTest, TheForestShipsWholeTables) {
  Choose(GameId::Groveline);
  const RewardList attack = AttackMadnessEconDataHelper::ParseCSV().rewardListTier.at(0);
  const RewardList raid = RaidMadnessEconDataHelper::ParseCSV().rewardListTier.at(0);
  EXPECT_EQ(attack.size(), 21u);
  EXPECT_EQ(raid.size(), 22u);
  for (const RewardList& ladder : {attack, raid})
    for (const LDQEventRewardData& reward : ladder)
      EXPECT_TRUE(reward.rewardType != Spins && reward.rewardQty >= 1);
  const RestaurantMasterRewardData master = RestaurantMasterEconDataHelper::ParseCSV();
  for (int forest = 1; forest <= 51; ++forest)
    EXPECT_GT(master.AmountOf(GoldenCurrency, forest), 0) << forest;
}

TEST_F(PointTablesTest, OneRemovalOfAGoalListenerUndoesOneAddition) {
  auto* const goals = SceneObject::Make("Goals")->Add<GoalsManager>();
  int heard = 0;
  const GoalsManager::AmountListener listener([&heard](int amount) { heard += amount; });
  // Removing a listener that was not added must do nothing. After two additions 10 is heard twice,
  // after one removal 1 is heard once: 21.
  goals->RemoveEventIconCollectedListener(listener);
  goals->AddEventIconCollectedListener(listener);
  goals->AddEventIconCollectedListener(listener);
  goals->NotifyEventIconCollected(10);
  goals->RemoveEventIconCollectedListener(listener);
  goals->NotifyEventIconCollected(1);
  EXPECT_EQ(heard, 21);
}
