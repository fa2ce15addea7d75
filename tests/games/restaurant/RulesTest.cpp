/*
 * Checks the rules of the restaurant game by calling its objects directly instead of tapping
 * through windows. A test sets the player's state as JSON, changes it by spinning, building or
 * moving the clock, and often reads it back after a kill. Only what was saved is left then, so a
 * reward that is lost or paid twice shows in the sums. The last tests check tables and formulas
 * over many levels.
 */
#include "app/Rewards.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "economy/catalogue/PackageDefinitions.h"
#include "engine/data/Clock.h"
#include "tests/games/restaurant/LarderluxTest.h"

namespace Larderlux {

using Helper = LDQGameEconHelper;

class RulesTest : public LarderluxTest {
 protected:
  RulesTest() { StartRules(); }

  void Set(std::string_view state) { Do(Concat("restaurant ", state)); }
  // Ends the run and starts the rules anew, so later checks see only what was saved.
  void KillAndComeBack() {
    Kill();
    StartRules();
  }
};

TEST_F(RulesTest, TheOpeningTakesExactlyItsSpinsAndEndsWithTheBonusDue) {
  ASSERT_TRUE(Restaurant().AddGrowth());
  int spins = 0;
  for (; Slot().AvailableSpin(); ++spins) {
    EXPECT_FALSE(LDQManager::IsGameStartFtuxFinished());
    PlaySpin();
  }
  EXPECT_EQ(spins, 18);
  EXPECT_EQ(Coins(), 597'000);
  EXPECT_EQ(Me().shields, 1);
  EXPECT_TRUE(LDQManager::IsGameStartFtuxFinished());
  EXPECT_TRUE(LDQManager::IsWelcomeBonusDue());

  // The second call must pay nothing: 597,000 + 1,000,000 = 1,597,000, and the same after a kill.
  Slot().AwardWelcomeBonus();
  Slot().AwardWelcomeBonus();
  KillAndComeBack();
  EXPECT_EQ(Coins(), 1'597'000);
  EXPECT_EQ(Me().spins, 50);
  EXPECT_FALSE(LDQManager::IsWelcomeBonusDue());
}

TEST_F(RulesTest, StartingTheOpeningAgainKeepsWhatWasBoughtAndForeignSettings) {
  Prefs::SetInt("consent", 1);
  const std::string device = Me().uuid;
  Restaurant().AddGrowth();
  for (int i = 0; i < 10; ++i) PlaySpin();
  Rewards::Give("spins", 25, "");
  Me().AddCredits(800'000, "Purchase");
  Me().properties->SetCreditsPurchased(800'000);
  // Leaves a spin begun but not paid, which the restart must drop rather than pay out later.
  Slot().SpinPressed();

  // The second restart finds a fresh player and must neither lose the purchases nor hand them out
  // again: 8 + 25 spins and 75,000 + 800,000 coins both times.
  for (int twice = 0; twice < 2; ++twice) {
    Slot().RestPlayerDataOnIncompletedFTUX();
    KillAndComeBack();
    EXPECT_EQ(Me().spins, 8 + 25);
    EXPECT_EQ(Coins(), 75'000 + 800'000);
  }
  EXPECT_EQ(Me().totalSpinned, 0);
  EXPECT_EQ(Me().shields + Me().stars() + Restaurant().CurrentRestaurantStage(), 0);
  EXPECT_THAT(Me().playerName, testing::StartsWith("Guest_"));
  EXPECT_EQ(Prefs::GetInt("consent"), 1);
  EXPECT_EQ(Me().uuid, device);
}

// Keeps its own count of coins and spins beside the game's and compares them after every spin,
// whether that was finished or cut off by a kill.
TEST_F(RulesTest, TwoThousandSpinsPayWhatTheyShowWhateverKillsTheGame) {
  Set(R"({"taught": true, "level": 20, "spins": 30000})");
  int64_t coins = Coins();
  int spins = Me().spins;
  StableRandom chance(7);
  for (int i = 0; i < 2000; ++i) {
    if (chance.Chance(0.2)) Slot().IncreaseSpinBet();
    const int bet = Slot().SpinBet();
    Slot().SpinPressed();
    const LDQPayout payout = Slot().SpinResult->payout;
    int64_t won = Slot().SpinResult->coinGain.ToLong();
    const bool rival = payout == LDQPayout::Raid || payout == LDQPayout::Attack;
    const bool killed = chance.Chance(rival ? 0.04 : 0.005);
    // A raid pays what is reported here. Of the raids that are killed, about half die before the
    // report, and then the gain rolled with the spin is paid instead.
    if (payout == LDQPayout::Raid && (!killed || chance.Chance(0.5)))
      Slot().SetRaidAttackResults(won = 777 * bet);
    if (payout == LDQPayout::Attack) {
      const auto& level = Helper::GetLDQLevelDef(Me().level());
      // Before a kill no attack is carried out, so hit or block is told from the rolled gain;
      // otherwise the action says which it was.
      const bool hits =
          killed ? won == int64_t{level.attackHitPayout} * bet : Slot().DoAttackAction();
      ASSERT_EQ(won, int64_t{hits ? level.attackHitPayout : level.attackBlockPayout} * bet);
    }
    const int shieldsBefore = Me().shields;
    killed ? KillAndComeBack() : Slot().EndSpin();

    coins += won;
    // At a bet of 5, the spins prize gives 50 - 5 = 45, a gained shield 4 - 5 = -1, and a shield
    // that finds no room 5 - 5 = 0.
    spins += (payout == LDQPayout::Spins    ? 10 * bet
              : payout == LDQPayout::Shield ? bet - (Me().shields - shieldsBefore)
                                            : 0) -
             bet;
    // The cost is read first, as building moves on to the next item with another price. Coins are
    // taken off only when something was really built.
    if (const Decimal cost = Restaurant().CurrentGrowthCost();
        chance.Chance(0.02) && Restaurant().AddGrowth())
      coins -= cost.ToLong();
    ASSERT_EQ(Coins(), coins) << i;
    ASSERT_EQ(Me().spins, spins) << i;
  }
  KillAndComeBack();
  EXPECT_EQ(Coins(), coins);
  EXPECT_EQ(Me().totalSpinned, 90 + 2000);
}

TEST_F(RulesTest, TheBetClimbsWrapsAndFalls) {
  Set(R"({"taught": true, "level": 12, "spins": 60, "bet": 3})");
  Slot().IncreaseSpinBet();
  EXPECT_EQ(Slot().SpinBet(), 5);
  Slot().IncreaseSpinBet();
  EXPECT_EQ(Slot().SpinBet(), 1);

  Slot().SetSpinBet(3);
  // Leaves 4 spins, which still pay a bet of 3, so nothing is lowered.
  Slot().DebitSpins(56);
  Slot().DecreaseSpinBet();
  EXPECT_EQ(Slot().SpinBet(), 3);
  Slot().CheckCanShowHighstakesReadyTip();
  EXPECT_FALSE(Slot().CanShowHighstakesReadyTip);
  Slot().AwardSpins(50);
  EXPECT_TRUE(Slot().CanShowHighstakesReadyTip);
  EXPECT_EQ(Slot().CurrentHighBetOption, 5);
}

TEST_F(RulesTest, AttacksRollAgainOnceTheScriptIsOver) {
  Set(R"({"taught": true, "spun": 72})");
  EXPECT_TRUE(Slot().DoAttackAction());
  Me().totalSpinned = 90;
  // Past the script the chance depends on the recent results. In 10,000 rolls, 20 percent means
  // 2000 hits with a standard deviation of 40, so 200 either way is five of them.
  for (const auto& [recent, percent] : {std::pair{16, 20}, {0, 80}}) {
    Me().lastFiveAttackResults = recent;
    int hits = 0;
    for (int i = 0; i < 10'000; ++i) hits += Slot().RollAttackResult();
    EXPECT_NEAR(hits, percent * 100, 200);
  }
}

// Holds are counted by owner: at first the second object has none to give back, so two remain
// after its own. The hold of a destroyed owner is gone by the next frame.
TEST_F(RulesTest, AHoldGoesWithItsOwner) {
  SceneObject *const first = SceneObject::Make("A", root_), *const second =
                                                                SceneObject::Make("B", root_);
  Slot().IncrementInterruptCounterPostSpin1(first);
  Slot().DecrementInterruptCounterPostSpin1(second);
  Slot().IncrementInterruptCounterPostSpin1(second);
  EXPECT_EQ(Slot().InterruptCounterPostSpin1(), 2);
  Slot().DecrementInterruptCounterPostSpin1(first);
  second->Destroy();
  Frame();
  EXPECT_EQ(Slot().InterruptCounterPostSpin1(), 0);
}

TEST_F(RulesTest, SpinsRechargeByWholeHoursUpToTheCap) {
  Slot().RechargeSpins();
  Clock::Advance(TimeSpan::FromHours(2.1));
  Slot().RechargeSpins();
  EXPECT_EQ(Me().spins, 8) << "not in the opening";

  Set(R"({"taught": true, "spins": 20})");
  // Three whole hours at 5 spins make 20 + 15 = 35. The 40 minutes over are not carried on: twenty
  // minutes later the timer shows just under 40 minutes instead of a fourth recharge.
  Clock::Advance(TimeSpan::FromMinutes(220));
  KillAndComeBack();
  Frames(2);
  EXPECT_EQ(Me().spins, 35);
  Clock::Advance(TimeSpan::FromMinutes(20));
  EXPECT_THAT(Slot().GetRechargeableSpinTimer(), testing::StartsWith("39:5"));
  Clock::Advance(TimeSpan::FromDays(9));
  EXPECT_EQ(Slot().GetRechargeableSpinTimer(), "");
  EXPECT_EQ(Me().spins, 50);
  Slot().DebitSpins(1);
  EXPECT_EQ(Slot().GetRechargeableSpinTimer(), "59:59") << "not 00:00";
}

TEST_F(RulesTest, DamageIsRepairedFirstAndAtHalfThePrice) {
  // Ten built less two damaged is stage 8. The coins are one short of the repair at 50,500, and
  // item 3 is repaired before item 6.
  Set(R"({"level": 1, "built": 10, "damaged": [3, 6], "coins": 50499})");
  EXPECT_EQ(Restaurant().CurrentRestaurantStage(), 8);
  EXPECT_FALSE(Restaurant().AddGrowth());
  Me().SetCredits(50'500);
  EXPECT_TRUE(Restaurant().AddGrowth());
  KillAndComeBack();
  EXPECT_EQ(Coins(), 0);
  EXPECT_EQ(Me().stars(), 1);
  EXPECT_EQ(Restaurant().FirstDamagedItemId(), 6);

  Set(R"({"built": 0, "coins": 134000})");
  EXPECT_EQ(Restaurant().GetNumOfCanBuyRestaurantItems(), 1) << "the second would take every coin";
}

TEST_F(RulesTest, AFinishedRestaurantOpensTheNextWithOneChest) {
  Set(R"({"level": 4, "built": 19, "spins": 0, "coins": 9000000})");
  EXPECT_FALSE(Restaurant().ContinueNextRestaurant());
  EXPECT_TRUE(Restaurant().AddGrowth());
  EXPECT_FALSE(Restaurant().AddGrowth());
  EXPECT_TRUE(Restaurant().ContinueNextRestaurant());
  EXPECT_EQ(Me().restaurantMapData, Helper::CreateMap(5, false));
  // Collected before and after a kill, yet the 25 spins come once.
  Restaurant().CollectForestChest();
  KillAndComeBack();
  Restaurant().CollectForestChest();
  EXPECT_EQ(Me().spins, 25);

  Set(R"({"level": 60, "built": 25})");
  EXPECT_FALSE(Restaurant().ContinueNextRestaurant());
}

TEST_F(RulesTest, ADamagedSaveCostsOnlyItself) {
  Set(R"({"taught": true, "level": 7, "built": 3, "coins": 1234, "spins": 9})");
  // Both strings are cut-off JSON. The map starts afresh and loses its three items, while coins
  // and spins stay.
  Prefs::SetString("ldq_frst_mapdata", "{\"area\": 5");
  Prefs::SetString("ldq_pending_payout", "[");
  Me().Load();
  SceneDictator::Instance()->OnSceneLoaded(SceneType::Game);
  EXPECT_EQ(Me().restaurantMapData, Helper::CreateMap(7, false));
  EXPECT_EQ(Coins(), 1234);
  EXPECT_EQ(Me().spins, 9);
}

TEST_F(RulesTest, TheServersCopyIsTakenOnlyWhenItIsAhead) {
  const auto answer = [](int level, int spun, int steps) {
    Me().UpdateData(Json()
                        .Set("level", level)
                        .Set("total_spinned", spun)
                        .Set("spins", 77)
                        .Set("tutorial_completed", steps));
  };
  answer(1, 10, 254);
  EXPECT_EQ(Me().spins, 8) << "an opening that was broken off";

  // The local game stands at level 3 after 400 spins. A lower level is refused in spite of more
  // spins, and so is an equal state; only the third answer is ahead and replaces spins and map.
  Set(R"({"taught": true, "level": 3, "built": 4, "spins": 5, "spun": 400})");
  answer(2, 900, 1022);
  answer(3, 400, 1022);
  EXPECT_EQ(Me().spins, 5);
  answer(6, 900, 1022);
  EXPECT_EQ(Me().spins, 77);
  EXPECT_EQ(Me().restaurantMapData, Helper::CreateMap(6, false));
}

TEST_F(RulesTest, TheRaidServersValuesAreCheckedOneByOne) {
  // A word leaves the default, a number in quotes is read, 0 actions a day become 1, and a minimum
  // of 90 needs a maximum above it. One bad value does not spoil the others.
  Econ().ParseServerJsonKnobs(
      JsonOf(R"({"R_Spin_Amt": "many", "L_O_S": 4, "Ul": {"5th_Shield": "80"},
      "As_N_Rs": {"sch": {"oapd": 0, "omin_oi": 90}, "atk": {"lsr": 33.5}}})"));
  EXPECT_EQ(Econ().defaultRechargeableSpinAmount, 50);
  EXPECT_EQ(Econ().lowOnSpins, 4);
  EXPECT_EQ(Econ().unlockLevel5thShield, 80);
  EXPECT_EQ(Econ().offensiveActionsPerDay, 1);
  EXPECT_GT(Econ().onlineMaxOffensiveInterval, 90);
  EXPECT_EQ(Econ().attackLowSuccessRate, 33.5f);

  Econ().ParseServerJsonKnobs(JsonOf(R"({"L_O_S": 6, "Ul": 3, "Dly_Bn_Min": 1})"));
  EXPECT_EQ(Econ().lowOnSpins, 6);
  EXPECT_EQ(Econ().dailyBonusMinRewardPercentage, 50);
}

TEST_F(RulesTest, ALongerAbsenceNeverPaysLess) {
  const auto gift = [](int level, float hours) {
    const auto reward = Econ().GetReturnReward(level, hours).value();
    return Concat(reward.tier, " ", reward.coins, " ", reward.spins);
  };
  EXPECT_EQ(gift(3, 20), "1 1500000 0");
  EXPECT_EQ(gift(10, 47.9f), "2 2000000 20");
  EXPECT_EQ(gift(10, 48), "3 4000000 30");
  EXPECT_EQ(gift(11, 200), "4 25000000 100");
  for (int level = 1; level <= 250; ++level)
    EXPECT_GE(Econ().GetReturnReward(level, 168)->coins, Econ().GetReturnReward(level, 167)->coins)
        << level;
}

TEST_F(RulesTest, EveryRestaurantCanBeBuiltRaidedAndAttacked) {
  ASSERT_EQ(LDQGameEcon::LevelDefs().size(), 60u);
  int number = 0;
  for (const LDQLevelDef& level : LDQGameEcon::LevelDefs()) {
    SCOPED_TRACE(++number);
    EXPECT_EQ(level.levelNumber, number);
    Decimal sum, before;
    // The exchange hands back the last cost and keeps the present one, so costs must rise
    // strictly, starting above 0. The sum grows in the loop's step: costs of 10 and 20 would make
    // it 10, then 30.
    for (int stage = 0; stage < level.stages(); sum += before, ++stage)
      EXPECT_GT(level.getBuildCost(stage), std::exchange(before, level.getBuildCost(stage)));
    EXPECT_EQ(sum, level.TotalBuildCost());

    const Decimal base = Helper::GetBaseRaidCoinsValue(number);
    for (int i = 0; i < 20; ++i) {
      const Decimal treasure = Helper::GetRaidTreasureAmount(number, 0);
      EXPECT_TRUE(treasure > base && treasure <= base * 100) << ToText(treasure);
      Decimal found;
      for (const Decimal& prize : Helper::GeneratePickerOptions(treasure)) found += prize;
      // The picks together are whole coins, between a third of the treasure and all of it: 300,000
      // to 900,000 out of 900,000.
      EXPECT_TRUE(found.IsWhole() && found * 3 >= treasure && found <= treasure);
      EXPECT_TRUE(Helper::CreateDummyMap(number, 0, true).ContainsAttackableObjects());
    }
  }
}

// The unit is chosen before rounding, so 999,999 reads 1000K and not 1M.
TEST_F(RulesTest, SumsAreWrittenShort) {
  for (const auto& [sum, text] : {std::pair<int64_t, const char*>{500, "500"},
                                  {12'000, "12K"},
                                  {999'999, "1000K"},
                                  {1'234'567, "1.23M"},
                                  {45'670'000'000, "45.7B"}})
    EXPECT_EQ(Helper::GetAbbreviatedFormat(sum), text);
  EXPECT_EQ(Helper::FormatNumberWithLimit(5000, 9999), "5,000");
  EXPECT_EQ(Gameplay().StoreBonusAmountText(Decimal("0.125")), "12% MORE");
}

TEST_F(RulesTest, PacksGrowWithTheRestaurant) {
  // Fetched once, before the level changes, so the packs must follow the player's level at the
  // time they are read.
  const auto packs = MetaGame().getDefinitions();
  for (const auto& [level, smallest, offer] :
       {std::array{4, 25, 80}, {29, 25, 105}, {30, 30, 150}, {99, 30, 150}}) {
    Me().SetLevel(level);
    EXPECT_EQ(packs->SpinPackages()[1]["spins"].Int(), smallest);
    EXPECT_EQ(packs->SpecialPackages()[1]["spins"].Int(), offer);
  }
  EXPECT_FALSE(MetaGame().ListsCreditPackAt(0.99f)) << "a single coin";
}

}  // namespace Larderlux
