/*
 * Checks the debug rows of the restaurant game against the player's spins, the slot, rival strikes
 * and an event ladder. Most tests enter through Begin, which puts the restaurant into a state
 * given as JSON and opens the panel. Rows then change the one shared LDQPlayer, so later steps in
 * a test build on what earlier ones left.
 */
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "tests/debug/panel/DebugTest.h"

namespace Larderlux {
namespace {

class RestaurantPagesTest : public DebugTest {
 protected:
  RestaurantPagesTest() : DebugTest(GameId::Larderlux) {}

  static LDQPlayer& Me() { return *LDQPlayer::Instance(); }
  // The tutorial is completed before the start, then the state is applied to the running game, and
  // the panel opens last. The state must be a JSON object, because it is passed on as the argument
  // of the restaurant command.
  void Begin(std::string_view state) {
    Me().CompleteFTUX(LDQFTUXType::complete_ftux_9);
    StartOnTestDevice();
    Do(R"(restaurant {"taught": true})");
    Do(Concat("restaurant ", state));
    Do("debug open");
  }
  // Plays one whole spin without waiting for reels. The payout is copied before EndSpin, so the
  // result does not depend on what that call does to SpinResult.
  static LDQPayout Spin() {
    LDQManager& slot = *LDQManager::Instance();
    slot.SpinPressed();
    const LDQPayout payout = slot.SpinResult->payout;
    slot.EndSpin();
    return payout;
  }
};

TEST_F(RestaurantPagesTest, AForcedPayoutStaysAndTheLogKeepsTheLastSpins) {
  Begin(R"({"spins": 100})");
  EXPECT_EQ(Report("GetSlotResultLog"), "");
  Use("Bag3");
  EXPECT_TRUE(Logged("Bag3"));
  Does("debug press EventSymbol");  // no event runs
  // The forced payout must hold for thirty spins in a row, not just for the next one.
  for (int spin = 0; spin < 30; ++spin) ASSERT_EQ(Spin(), LDQPayout::Bag3);
  std::string log;
  // Thirty spins leave only 23 lines in the log. The lines are identical, so this proves how many
  // are kept, not which.
  for (int line = 0; line < 23; ++line) log += "bag|bag|bag\n";
  EXPECT_EQ(Report("GetSlotResultLog"), log);

  Use("AttackFailed");
  EXPECT_TRUE(Logged("HackAttackResult: BLOCKED"));
  EXPECT_TRUE(Logged("Attack"));
  EXPECT_EQ(Spin(), LDQPayout::Attack);
  // AttackFailed fixes the outcome of the attack as well as the payout, so the roll must fail.
  EXPECT_FALSE(LDQManager::Instance()->RollAttackResult());
}

TEST_F(RestaurantPagesTest, SpinsAndTheirCountNeverFallBelowZero) {
  Begin(R"({"spins": 7, "spun": 3})");
  // Each row works on what the row before it left: 7 spins halve to 4, double to 8, and taking 100
  // away stops at 0. The total goes from 3 to 6, and taking 10 away stops at 0 too.
  for (const auto& [row, shown, value] : {std::tuple{"HalfSpins", "SpinAmount", "4"},
                                          {"DoubleSpins", "SpinAmount", "8"},
                                          {"Debit100Spins", "SpinAmount", "0"},
                                          {"DoubleTotalSpinned", "TotalSpinned", "6"},
                                          {"Debit10TotalSpinned", "TotalSpinned", "0"}}) {
    Use(row);
    EXPECT_EQ(Get(shown), value) << row;
  }
}

TEST_F(RestaurantPagesTest, SkippingTheOpeningLeadsToTheWelcomeBonusOnce) {
  // Begin is not used here, because it would complete the opening that this test wants to skip.
  StartOnTestDevice();
  Do("until Welcome");
  Do("debug open");
  Use("SkipFTUX");
  Do("debug close");
  Do("until WelcomeBonusPopup");
  EXPECT_FALSE(Sees("Speech"));
  // A marker value: if a second SkipFTUX paid the bonus again, the 5 would change. Whether the row
  // refuses or does nothing is left open, so the result of Does is ignored.
  Me().spins = 5;
  Do("debug open");
  Does("debug press SkipFTUX");
  EXPECT_EQ(Me().spins, 5);
}

TEST_F(RestaurantPagesTest, RivalsStrikeOrTheRowsRefuse) {
  Begin(R"({"level": 1, "shields": 0})");
  // At level 1 both strikes are refused. The state set below, with a higher level, buildings and
  // coins, lets them through.
  EXPECT_FALSE(Does("debug press AttackOnPlayer"));
  EXPECT_FALSE(Does("debug press RaidOnPlayer"));
  Do(R"(restaurant {"level": 5, "built": 9, "coins": 50000000})");
  Use("AttackOnPlayer");
  Use("RaidOnPlayer");
  EXPECT_EQ(Me().attacksReceived, 1);
  EXPECT_EQ(Me().raidsReceived, 1);
}

TEST_F(RestaurantPagesTest, ThePeppersLadderIsMoved) {
  StartServer();
  Begin(R"({"level": 8})");
  Do("event HotNSpicy");
  Do("debug open");
  Use("ShowEventHacks");
  Use("HotNSpicyPtsCollectUp1");
  Use("HotNSpicyRewardsCollectUp10");
  Do("idle");
  // The value carries the colour markup of the row, so the comparison includes the tags.
  EXPECT_EQ(Get("HotNSpicyPtsCollected"), "<color=#00ff00>1</color>");
  EXPECT_EQ(Get("HotNSpicyRewardsCollected"), "<color=#00ff00>10</color>");
  Use("ResetHotNSpicy");
  Do("idle");
  EXPECT_EQ(Get("HotNSpicyRewardsCollected"), "<color=#00ff00>0</color>");
}

}  // namespace
}  // namespace Larderlux
