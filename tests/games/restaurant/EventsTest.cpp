// The four events at the real slot screen, with the shipped tables.

#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/listeners/SlotListener.h"
#include "events/points/GoalsManager.h"
#include "games/restaurant/events/LDQMadnessEventHandlers.h"
#include "games/restaurant/events/master/RestaurantMasterEventHandler.h"
#include "games/restaurant/events/spicy/HotNSpicyEventHandler.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/games/restaurant/LarderluxTest.h"
#include "ui/windows/WGWindowManager.h"

namespace Larderlux {

using Odds = OutcomeTable::Id;

// Begin ends on the slot screen with no window open and a bet of 3, so a spin costs 3 and the
// points an event gives for it are tripled. Spin returns while the spin is still under way, which
// lets a test collect rewards, end the event or kill the game in the middle; Settles waits for the
// end.
class RestaurantEventsTest : public LarderluxTest {
 protected:
  void Begin(int spins = 100) {
    StartServer();
    // The server's own calendar is stopped before the game starts, so that the events running are
    // those a test sets off.
    server().Ask("POST", "/games/Larderlux/local/calendar", R"({"running": false})");
    Start();
    Wait(1);
    Do(Format(R"(restaurant {"taught": true, "level": 8, "spins": {0}, "bet": 3})", spins));
    Enter(SceneType::Game);
    CloseWindows();
  }
  void ComeBack() {
    Restart();
    Do("events");
    Wait(1);
  }
  // Up to the window of that name, or until there is none.
  static void CloseWindows(std::string_view until = {}) {
    // The wait before each look lets the next queued window open. The limit of 20 ends the loop if
    // windows keep coming.
    for (int windows = 0; windows < 20; ++windows) {
      Wait(1);
      const SceneObject* const window = WGWindowManager::Instance()->CurrentWindow();
      if (!window || window->name() == until) return;
      WGWindowManager::Instance()->CloseCurrentWindow();
    }
  }
  void Spin(std::string_view payout) {
    Do(Format(R"(restaurant {"next": "{0}"})", payout));
    Tap("Spin");
    ASSERT_TRUE(Until([] { return Slot().SpinResult.has_value(); }));
  }
  // Two things must be over: the result is cleared and no event still holds the spin. Each event
  // with a reward to collect adds one to the counter.
  bool Settles() {
    return Until([] { return !Slot().SpinResult && Slot().InterruptCounterPostSpin1() == 0; });
  }
  // Until the handler has collected so many.
  void Collect(PointEventHandler& event, int rewards) {
    // A tap that fails would leave the level where it is and the loop without an end, so a failure
    // stops it.
    while (event.ProgressLevel() < rewards && !HasFailure()) {
      Tap("LDQEventPointCollectionRewardPopup/Collect");
      ASSERT_TRUE(Until([] { return !Sees("LDQEventPointCollectionRewardPopup"); }));
    }
  }
  static HotNSpicyEventHandler& spicy() { return *HotNSpicyEventHandler::Instance; }
  static AttackMadnessEventHandler& attack() { return *AttackMadnessEventHandler::Instance; }
  static RaidMadnessEventHandler& raid() { return *RaidMadnessEventHandler::Instance; }
  static Odds OddsNow() { return LDQSpin::currentPackedResultsId(); }
};

TEST_F(RestaurantEventsTest, TheShippedTablesAreWhole) {
  const auto steps = [](const TieredRewardData& table) {
    // Only entries that pay at least one count as steps, with one total for each tier. The 24 of
    // the first HotNSpicy tier is also the level at which the odds test takes the ladder as
    // finished.
    std::vector<size_t> counts;
    for (const RewardList& ladder : table.rewardListTier)
      counts.push_back(std::ranges::count_if(ladder, [](auto& r) { return r.rewardQty >= 1; }));
    return counts;
  };
  EXPECT_EQ(steps(AttackMadnessEconDataHelper::ParseCSV()), (std::vector<size_t>{23, 17, 15}));
  EXPECT_EQ(steps(RaidMadnessEconDataHelper::ParseCSV()), (std::vector<size_t>{22, 22, 18}));
  EXPECT_EQ(steps(HotNSpicyEconDataHelper::ParseCSV()), (std::vector<size_t>{24, 22, 18}));
  const RestaurantMasterRewardData master = RestaurantMasterEconDataHelper::ParseCSV();
  for (int level = 1; level <= 61; ++level) EXPECT_TRUE(master.Find(level)) << level;
}

TEST_F(RestaurantEventsTest, TheTierIsFixedByTheSpinsAtTheStart) {
  Begin();
  for (const auto& [spins, tier] : {std::pair{9999, 1}, {10000, 2}, {24999, 2}, {25000, 3}}) {
    Slot().SetSpins(spins);
    Do("event AttackMadness");
    Do("event HotNSpicy");
    // The tier was taken when the event began, so dropping to 5 spins and asking for the events
    // again must not lower it. The rows above stand on both sides of the limits 10000 and 25000.
    Slot().SetSpins(5);
    Do("events");
    EXPECT_EQ(attack().PlayerTier(), tier) << spins;
    EXPECT_EQ(spicy().PlayerTier(), tier) << spins;
  }
}

TEST_F(RestaurantEventsTest, SymbolsPayEachRewardOnceWhileTheSpinWaits) {
  Begin();
  Do(R"(event HotNSpicy {"economy": {"pc": {"hit_3": 28}}})");
  const int64_t coins = Coins();
  const int64_t prize = spicy().econ.GetEventReward(1, 0)->rewardQty.ToLong();
  Spin("EventSymbol");  // 84 points: 32 for coins, 48 for 20 spins, 4 left over
  ASSERT_TRUE(Until([] { return Sees("LDQEventPointCollectionRewardPopup"); }));
  EXPECT_EQ(Slot().InterruptCounterPostSpin1(), 1);
  Do("event RestaurantMaster");  // an answer of the server meanwhile
  Collect(spicy(), 2);
  EXPECT_TRUE(Settles());
  EXPECT_EQ(Coins(), coins + prize);
  EXPECT_EQ(Me().spins, 100 - 3 + 20);
  Wait(2);
  EXPECT_EQ(Text("Meter/Count"), "4/48");
}

TEST_F(RestaurantEventsTest, NoWindowOpensWhereAnAttackMayComeAtAnyMoment) {
  Begin();
  Do("event AttackMadness");
  CloseWindows();
  // Each button is tapped during the spin and again after it. The second tap shows that the first
  // was held back by the spin and not by a dead button.
  for (const std::string_view button : {"Column/AttackMadness/Face", "Meter/Touch"}) {
    Spin("None");
    Do(Concat("tap ", button));
    Wait(0.5);
    EXPECT_FALSE(Sees("AttackMadnessPopup")) << button;
    ASSERT_TRUE(Settles());
    Wait(0.5);
    Do(Concat("tap ", button));
    EXPECT_TRUE(Until([] { return Sees("AttackMadnessPopup"); })) << button;
    Tap("AttackMadnessPopup/Card/Close");
    Wait(1);
  }
}

TEST_F(RestaurantEventsTest, AnEventThatEndsUnderItsRewardPaysItOnce) {
  Begin();
  // 11 x 3 = 33 points, just over the 32 that the first reward takes.
  Do(R"(event HotNSpicy {"economy": {"pc": {"hit_3": 11}}})");
  const int64_t coins = Coins();
  const int64_t prize = spicy().econ.GetEventReward(1, 0)->rewardQty.ToLong();
  Spin("EventSymbol");
  ASSERT_TRUE(Until([] { return Sees("LDQEventPointCollectionRewardPopup"); }));
  Do("event none");
  Tap("LDQEventPointCollectionRewardPopup/Collect");
  EXPECT_TRUE(Settles());
  EXPECT_EQ(Coins(), coins + prize);
  // The window has paid the prize, so it must not be listed here as well, to be paid a second
  // time.
  EXPECT_TRUE(Winnings::Abandoned().empty());
}

TEST_F(RestaurantEventsTest, TwoEventsCountOneRaidAndTakeTurns) {
  Begin();
  Do("event RaidMadness");
  // A perfect raid gives 33 points here; the first reward takes 32, which leaves the 1 checked
  // below. The total keeps counting all that was earned, while PointsCollected is what remains
  // after rewards.
  Do(R"(event HotNSpicy {"economy": {"pc": {"pfct_raid": 11}}})");
  GoalsManager::Instance()->NotifyRaidCompleted(true);
  EXPECT_EQ(Slot().InterruptCounterPostSpin1(), 2);
  Collect(raid(), 1);
  Collect(spicy(), 1);
  EXPECT_TRUE(Settles());
  EXPECT_EQ(raid().progressData.totalPointsCollected, 3);
  EXPECT_EQ(spicy().PointsCollected(), 1);

  const int points = raid().PointsCollected();
  WordGameEventsController::Instance()->OnLevelComplete(1);
  EXPECT_EQ(raid().PointsCollected(), points);
}

TEST_F(RestaurantEventsTest, AKillDuringTheSpinCostsNeitherPointsNorReward) {
  Begin();
  Do("event AttackMadness");
  attack().progressData.hasSeenPopup = true;
  attack().progressData.SaveToJSON();
  // The game is ended three times: one frame after the result, with the reward window open, and
  // one frame after Collect. Points and reward must be saved by then, and the reward paid once.
  Spin("Attack");
  Frame();
  ComeBack();
  CloseWindows("LDQEventPointCollectionRewardPopup");
  ComeBack();
  CloseWindows("LDQEventPointCollectionRewardPopup");
  const int spins = Me().spins;
  Tap("LDQEventPointCollectionRewardPopup/Collect");
  Frame();
  ComeBack();
  EXPECT_EQ(Me().spins, spins + 15);
  EXPECT_EQ(attack().ProgressLevel(), 1);
  EXPECT_EQ(attack().PointsCollected(), 1);
}

TEST_F(RestaurantEventsTest, AnAttackOrRaidThatAKillCutsShortCountsAsItWouldHaveEnded) {
  Begin();
  Do("event HotNSpicy");
  for (const bool best : {true, false})
    for (const std::string_view payout : {"Attack", "Raid"}) {
      Do(R"(restaurant {"bet": 3})");
      // With 100 the attack succeeds and with -1 it is blocked, whichever of the two rates
      // applies, so the points expected after the restart are known beforehand.
      Econ().attackLowSuccessRate = Econ().attackHighSuccessRate = best ? 100 : -1;
      LDQRaidAttackManager::Instance()->currentRaidPickerOptions = {1000, best ? 1000 : 0, 4000};
      const int before = spicy().progressData.totalPointsCollected;
      Spin(payout);
      Frame();
      ComeBack();
      const HotNSpicyEcon& econ = spicy().econ;
      const int points = payout == "Raid"
                             ? best ? econ.pointsGainPerRaidPerfect : econ.pointsGainPerRaid
                         : best ? econ.pointsGainPerAttack
                                : econ.pointsGainPerAttackBlocked;
      EXPECT_EQ(spicy().progressData.totalPointsCollected - before, 3 * points) << payout << best;
      CloseWindows();
    }
}

TEST_F(RestaurantEventsTest, TheOddsFollowTheAverageAndComeBackAtTheEnd) {
  Begin();
  Do(R"(event AttackMadness {"economy": {"avg_pps": {"t1": 0.5}}})");
  // One press keeps a spin of bet 3 open, so each stop of the reels below counts three more spins.
  // The points set by hand are divided by that: 4 of 6 is 0.67 and 5 of 9 is 0.56, both above the
  // 0.5 of avg_pps, while 6 of 12 only equals it and gets the default odds.
  Slot().SpinPressed();
  for (const auto& [points, odds] : {std::pair{1, Odds::Default},  // of 3 spins
                                     {4, Odds::AttackMadness},     // of 6
                                     {5, Odds::AttackMadness},
                                     {6, Odds::Default},  // exactly half
                                     {15, Odds::AttackMadness}}) {
    attack().progressData.totalPointsCollected = points;
    As<SlotListener>(&attack())->OnAllReelsStopped();
    EXPECT_EQ(OddsNow(), odds) << points;
  }
  Slot().EndSpin();
  Do("event none");
  EXPECT_EQ(OddsNow(), Odds::Default);

  // The player is at level 8, one short of this unlock level.
  Do(R"(event HotNSpicy {"economy": {"unlock_lvl": 9}})");
  EXPECT_EQ(OddsNow(), Odds::Default);
  Do("event HotNSpicy");
  EXPECT_EQ(OddsNow(), Odds::HotNSpicyDefault);
  Wait(2);
  EXPECT_TRUE(Sees("Column/HotNSpicy") && Sees("Meter"));
  spicy().myEvent->timeEnd = spicy().myEvent->timeStart;  // and the server has not said so yet
  Wait(2);
  EXPECT_EQ(OddsNow(), Odds::Default);
  EXPECT_FALSE(Sees("Column/HotNSpicy") || Sees("Meter"));

  Do("event none");
  Do("event HotNSpicy");
  EXPECT_EQ(OddsNow(), Odds::HotNSpicyDefault);
  spicy().progressData.rewardProgressLevel = 24;  // the last reward is collected
  Wait(2);
  EXPECT_EQ(OddsNow(), Odds::Default) << "three peppers would pay nothing";
}

TEST_F(RestaurantEventsTest, TheMasterPaysOnceHoweverItsWindowGoes) {
  Begin();
  Do("event RestaurantMaster");
  Tap("Column/RestaurantMaster/Face");
  ASSERT_TRUE(Until([] { return Sees("Next/Spins/Amount"); }));
  EXPECT_EQ(Text("Next/Spins/Amount"), "35");
  Tap("GotIt");

  const RestaurantMasterRewardData table = RestaurantMasterEconDataHelper::ParseCSV();
  // The window is left by collecting with a second tap, by closing it, by a restart while it is
  // open and by the event ending under it. Each way must bring the coins exactly once.
  const std::function<void()> ways[] = {
      [&] { Tap("Won/Collect"), Does("tap Won/Collect"); },
      [&] { Tap("RestaurantMasterPopup/Card/Close"); },
      [&] { ComeBack(), CloseWindows("RestaurantMasterPopup"), Tap("Won/Collect"); },
      [&] { Do("event none"), Tap("Won/Collect"); }};
  for (const auto& leave : ways) {
    ASSERT_TRUE(Until([] { return !Sees("RestaurantMasterPopup"); }));
    CloseWindows();
    // Taken after other windows are closed, so that the difference at the end is the master's
    // prize alone.
    const int64_t coins = Coins();
    Me().MoveTo(Me().level() + 1);
    Me().currentChestID = Me().level();
    WordGameEventsController::Instance()->OnLevelComplete(1);
    Me().SaveState();
    Wait(1);
    leave();
    Wait(1);
    ASSERT_TRUE(Until([] { return !Sees("RestaurantMasterPopup"); }));
    EXPECT_EQ(Coins() - coins, table.AmountOf(LDQEventRewardType::Coins, Me().level()).ToLong());
  }
}

TEST_F(RestaurantEventsTest, TheMastersPrizeIsWonWithTheLastObject) {
  Begin();
  Do("event RestaurantMaster");
  // Enough coins for AddGrowth to go on up to the last object; the assertion after the loop tells
  // that end from a lack of money.
  Me().SetCredits(Decimal(10'000'000'000));
  while (LDQRestaurantManager::Instance()->AddGrowth()) continue;
  ASSERT_TRUE(LDQRestaurantManager::Instance()->IsAtMaxGrowth());
  EXPECT_FALSE(RestaurantMasterEventHandler::Instance->IsRewardReadyToCollect()) << "there";
  // With the event gone, its unpaid prize turns up among the abandoned winnings. From then on it
  // counts as given, so nothing is owed at the end, even without the saved last level.
  Do("event none");
  ASSERT_EQ(Winnings::Abandoned().size(), 1u);
  EXPECT_EQ(Winnings::Abandoned()[0].AmountOf("spins"), 35);
  Prefs::DeleteKey("evt_resmas_last_level");  // the save is that of another device
  Do("event RestaurantMaster");
  ASSERT_TRUE(LDQRestaurantManager::Instance()->ContinueNextRestaurant());
  EXPECT_TRUE(RestaurantMasterEventHandler::Instance->Owes().things.empty()) << "each pays once";
}

TEST_F(RestaurantEventsTest, AMastersPrizeThatWasNotTakenIsHandedOverWhenTheNextIsWon) {
  Begin();
  Do("event RestaurantMaster");
  Me().SetCredits(Decimal(10'000'000'000));
  while (Restaurant().AddGrowth()) continue;
  const WonPrize first = RestaurantMasterEventHandler::Instance->Owes();
  Me().MoveTo(Me().level() + 1);  // on another device
  // Moving on elsewhere does not hand the prize over yet; that happens when finishing the next
  // restaurant brings a new one.
  EXPECT_TRUE(Winnings::Abandoned().empty());
  while (Restaurant().AddGrowth()) continue;
  ASSERT_EQ(Winnings::Abandoned().size(), 1u);
  EXPECT_EQ(Winnings::Abandoned()[0].things, first.things);
  EXPECT_NE(RestaurantMasterEventHandler::Instance->Owes().once, first.once);
}

TEST_F(RestaurantEventsTest, ASpinThatBeganInTimeCountsThoughItsEventEndsMeanwhile) {
  Begin();
  Do("event AttackMadness");
  // One point short, so the attack under way is what wins the reward. It must be kept although the
  // event ends before the spin does.
  attack().SetPointsCollected(attack().PointsRequired() - 1);
  Spin("Attack");
  Do("event none");
  EXPECT_EQ(Winnings::Abandoned().size(), 1u);
}

}  // namespace Larderlux

// The JSON is the form in which the progress is kept, so a renamed or dropped field fails here.
TEST(RestaurantMasterRecord, KeepsItsForm) {
  ExpectKept<RestaurantMasterProgress>(R"({"eventId":2,"eventTimestamp":3,"unpaidLevel":4})");
}
