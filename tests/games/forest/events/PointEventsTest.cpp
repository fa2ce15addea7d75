/*
 * Checks how flowers, attacks and raids become points of an event, and how the points become
 * rewards. What is earned in a level is held by the event, shown on the card once the level is
 * solved, then added to the progress, and each step that is passed opens a reward window. The
 * level's completion stays blocked meanwhile and must be freed at the end. Other tests break this
 * path by a kill or by the end of the event, and expect the prize to be paid once all the same, by
 * the window or through the abandoned winnings.
 */
#include "app/NotificationCenter.h"
#include "app/due/Winnings.h"
#include "events/frame/WordGameEventsController.h"
#include "events/points/GoalsManager.h"
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"
#include "games/forest/chests/GVQMysteryChestDisplay.h"
#include "games/forest/events/island/IslandParadiseEventHandler.h"
#include "games/forest/events/points/GVQEventPointGainAnimationV2.h"
#include "games/forest/events/points/GVQEventRewardPopup.h"
#include "tests/games/forest/events/ForestEventsTest.h"

using Island = IslandParadiseEventHandler;

class ForestPointsTest : public ForestEventsTest {
 protected:
  // Only posts the notice that the chests were collected; no chest is opened or tapped. Tests that
  // report an attack or a raid by hand call it before they solve the level.
  static void CloseChests() {
    NotificationCenter::DefaultCenter()->PostNotification(
        nullptr, Groveline::GVQMysteryChestManager::ON_MYSTERY_CHEST_COLLECTED);
  }
  // Gives the amount that the window showed.
  std::string Collect() {
    EXPECT_TRUE(Comes("GVQEventRewardPopup/Card/Collect"));
    const std::string amount = Text("GVQEventRewardPopup/Card/Prize/Amount");
    Tap("GVQEventRewardPopup/Card/Collect");
    // Waits for the window to go, so that a second Collect() right after this one finds the next
    // reward and not the same window again.
    Until([] { return !Sees("GVQEventRewardPopup/Card/Collect"); });
    return amount;
  }
  // The card takes taps again.
  void ExpectTheWayOn() {
    // The reference turns false when the board is gone, which is the sign that Continue has led
    // out of the level. The tap is repeated because the button may not take it at first, and after
    // 20 rounds the check fails.
    const Ref<WordRegion> board = &Board();
    for (int seconds = 0; seconds < 20 && board; ++seconds) {
      Does("tap Buttons/Continue");
      Wait(1);
    }
    EXPECT_FALSE(board);
  }
  void WinALevelWithARaid() {
    Begin();
    Do("event RaidMadness");
    EnterLevel("GVQRaidMadnessPopup");
    GoalsManager::Instance()->NotifyRaidCompleted(false);
    CloseChests();
    Solve();
  }
};

TEST_F(ForestPointsTest, IslandAcornsFollowTheForest) {
  // Forests 8 and 9 stand on the two sides of a step, 900 and 1100 acorns, so a boundary moved by
  // one forest is noticed.
  for (const auto& [forest, acorns] : {std::pair{1, 900}, {8, 900}, {9, 1100}, {60, 3600}})
    EXPECT_EQ(Island::Econ::GetAcornTierReward(forest, Island::Econ::A3), acorns) << forest;
}

TEST_F(ForestPointsTest, FlowersOfChestsClimbSeveralRewardsOnTheCard) {
  Begin();
  // A chest with two flowers is worth 4 points here, so the two chests opened below give the "+8".
  Do(R"(event IslandParadiseSymbol {"economy": {"pc": {"2s": 4}}})");
  EnterLevel("IslandParadiseProgressPopup");
  Chests().Hack_ForceIslandParadiseSymbolCount(2);
  std::vector<Groveline::GVQWordChestType> grades;
  // The unlock level is lowered just for this opening and raised again afterwards, so that the
  // solved level brings no chests of its own into the count.
  Econ().mysteryChestUnlockLevel = 4;
  Chests().OpenMysteryChest(2, grades);
  Econ().mysteryChestUnlockLevel = 99;
  CloseChests();
  Solve();
  Wait(1.2);
  EXPECT_EQ(Text("GVQEventPointGainAnimationV2/Count"), "+8");
  EXPECT_TRUE(Board().levelCompleteBlocked());
  // While the "+8" is on show, the points are not yet part of the event's total.
  EXPECT_EQ(Island::Instance->PointsCollected(), 0);

  ASSERT_TRUE(Comes("GVQEventRewardPopup/Card/Collect"));
  const Decimal coins = Me().credits();
  EXPECT_EQ(Collect(), "5");
  EXPECT_EQ(Collect(), "10");
  EXPECT_EQ(Me().credits(), coins + 15);
  Wait(5);
  // The first steps take 2 and 5 points, so 8 points pay both rewards and leave 8 - 2 - 5 = 1
  // towards the next step of 7.
  EXPECT_EQ(Text("PanelButton/Tag/Label"), "1/7");
  ExpectTheWayOn();
}

// Its chests open when no word is left to find, and the card comes a while later.
TEST_F(ForestPointsTest, WhatTheChestsHeldCountsThoughTheCardNeverComes) {
  Begin();
  Do(R"(event IslandParadiseSymbol {"economy": {"pc": {"2s": 4}}})");
  EnterLevel("IslandParadiseProgressPopup");
  Chests().Hack_ForceIslandParadiseSymbolCount(2);
  std::vector<Groveline::GVQWordChestType> grades;
  Econ().mysteryChestUnlockLevel = 4;
  Chests().OpenMysteryChest(1, grades);
  // The game is left before the level is solved, so the 4 points have to come from what was saved
  // when the chest opened.
  ComeBack();
  EXPECT_EQ(Island::Instance->PointsEarnedInLevel(), 4);
  Do("event none");
  ASSERT_EQ(Winnings::Abandoned().size(), 1u);
  // Four points pass the first step of 2 but not the next of 5, so only the first reward, 5 coins,
  // is owed when the event ends.
  EXPECT_EQ(Winnings::Abandoned()[0].AmountOf("credits"), 5);
}

TEST_F(ForestPointsTest, AnAttackCountsWithTheBlow) {
  Begin();
  Do("event AttackMadness");
  EnterLevel("GVQAttackMadnessPopup");
  MetaGame().ShowPanelryMonolith<Groveline::GVQMysteryChestDisplay>()->Setup(
      Groveline::GVQWordChestType::Bronze, {{Groveline::GVQRewardType::Attack, 1}}, 1, 1, nullptr);
  ASSERT_TRUE(Comes("Place/Chest"));
  Tap("Place/Chest");
  ASSERT_TRUE(Comes("Target"));
  Wait(2);
  Tap("Target");
  // One frame passes between the blow and the restart, too short for any animation, so the points
  // must be counted with the tap itself.
  Frame();
  ComeBack();
  const AttackMadnessEventHandler& event = *AttackMadnessEventHandler::Instance;
  EXPECT_EQ(event.progressData.pointsCollected, event.econ.pointsGainPerAttack);
}

TEST_F(ForestPointsTest, WhatAChestHasDealtCountsOnceThoughTheEventEndsBeforeItIsPlayed) {
  using enum Groveline::GVQRewardType;
  Begin();
  Econ().mysteryChestUnlockLevel = 4;
  for (const auto& [type, card] : {std::pair{"AttackMadness", Attack}, {"RaidMadness", Raid}}) {
    Do(Concat("event ", type));
    auto& event = dynamic_cast<PointEventHandler&>(*WordGameEventsController::HandlerOf(type));
    // One point short of a step, so the card that the chest deals is enough to owe a reward.
    event.SetPointsCollected(event.PointsRequired() - 1);
    Chests().Hack_ClearForcedReward();
    card == Raid ? Chests().Hack_ForceRewardRaid() : Chests().Hack_ForceRewardAttack();
    std::vector<Groveline::GVQWordChestType> grades;
    Chests().OpenMysteryChest(1, grades);
    // Taken when the chest has dealt the card but nobody has played it. Exactly this must turn up
    // in the abandoned winnings later.
    const WonPrize won = event.Owes();
    if (card == Raid)
      Frame(), Kill(), Do("clock +9d"), ComeBack();  // ends while the game is closed
    Do("event none");
    ASSERT_EQ(Winnings::Abandoned().size(), 1u) << type;
    EXPECT_EQ(Winnings::Abandoned()[0].things, won.things);
    // Paying it clears the list, on which the next round again expects a single entry.
    Winnings::Give(Winnings::Abandoned()[0].id);
    Do(Concat("event ", type));
    EXPECT_FALSE(Chests().CardPlayed(card)) << "the next run counts it, too";
    Do("event none");
    // This chest opens while no event runs, so nothing has been owed for its card, and the event
    // that starts next may count it.
    Chests().OpenMysteryChest(1, grades);
    Do(Concat("event ", type));
    EXPECT_TRUE(Chests().CardPlayed(card)) << "dealt before it began, and played now";
    Do("event none");
  }
}

TEST_F(ForestPointsTest, IslandRewardsLeftByAKillArePaidOnceThoughTheServerMissedIt) {
  Begin();
  Do("event IslandParadiseSymbol");
  Island::Instance->HackProgressLevel(1);
  // At level 1 the next steps take 5 and 7 points, so 13 points owe two rewards, 10 coins and 300
  // acorns, and leave 1 of 10.
  Island::Instance->HackPointsCollected(13);
  Wait(1);
  ComeBack();
  const int acorns = Me().acorns();
  ASSERT_TRUE(Comes("GVQEventRewardPopup/Card/Collect"));
  const Decimal coins = Me().credits();
  Wait(0.5);
  // Called directly and followed at once by the restart, with no time for the server to hear of
  // it. The 10 coins must neither be lost nor paid again, and the 300 acorns must still be
  // offered.
  Scenes::FindAll<GVQEventRewardPopup>().at(0)->OnCollectButtonClicked();
  Restart();
  Do("events");
  EXPECT_EQ(Collect(), "300");
  ASSERT_TRUE(Comes("IslandParadiseProgressPopup/Card/Body/Go"));
  Wait(2);
  EXPECT_EQ(Text("IslandParadiseProgressPopup/Card/Body/Ladder/Bar/Label"), "1/10");
  EXPECT_EQ(Me().credits(), coins + 10);
  EXPECT_EQ(Me().acorns(), acorns + 300);
}

TEST_F(ForestPointsTest, AttacksReachTheLastRewardAndTheCardGoesOn) {
  Begin();
  Do(R"(event AttackMadness {"economy": {"pc": {"atk": 25}}})");
  AttackMadnessEventHandler& event = *AttackMadnessEventHandler::Instance;
  // Two rewards are left, and the single attack below, worth 25 points, must reach both.
  event.SetProgressLevel(event.econ.GetTotalCollectableRewards(1) - 2);
  EnterLevel("GVQAttackMadnessPopup");
  GoalsManager::Instance()->NotifyAttackCompleted(true);
  CloseChests();
  Solve();
  ASSERT_TRUE(Comes("GVQEventRewardPopup/Card/Collect"));
  const int acorns = Me().acorns();
  Collect();
  Collect();
  EXPECT_EQ(Me().acorns(), acorns + event.GetFinalPrize()->rewardQty.ToInt());
  ASSERT_TRUE(Comes("GVQAttackMadnessPopup/Card/Body/Go"));
  EXPECT_EQ(Text("GVQAttackMadnessPopup/Card/Body/Ladder/Bar/Label"), "COMPLETED!");
  EXPECT_EQ(Text("GVQAttackMadnessPopup/Card/Body/Go/Label"), "OK");
  EXPECT_EQ(event.PointsCollectedInLevel(), 0);
  Tap("GVQAttackMadnessPopup/Card/Body/Go");
  ExpectTheWayOn();
}

TEST_F(ForestPointsTest, ARaidIsShownAfterItsChestAndPaidOnTheCard) {
  WinALevelWithARaid();
  ASSERT_TRUE(Comes("GVQEventPointGainAnimationV2/Count"));
  EXPECT_EQ(Collect(), "15");
  EXPECT_EQ(RaidMadnessEventHandler::Instance->ProgressLevel(), 1);
  ExpectTheWayOn();
}

TEST_F(ForestPointsTest, ARewardIsPaidOnceThoughItsEventEndsUnderTheWindow) {
  WinALevelWithARaid();
  ASSERT_TRUE(Comes("GVQEventRewardPopup/Card/Collect"));
  Do("event none");
  // Read after the event has ended. The open window still holds the prize, so the 15 coins must
  // come from its button, and no second copy may wait in the abandoned winnings.
  const Decimal coins = App::Player()->credits();
  Collect();
  EXPECT_EQ(App::Player()->credits(), coins + 15);
  EXPECT_TRUE(Winnings::Abandoned().empty());
}

TEST_F(ForestPointsTest, TheDroppingCardHoldsTheLevelAndLeadsToTheReward) {
  Begin();
  Do("event AttackMadness");
  EnterLevel("GVQAttackMadnessPopup");
  AttackMadnessEventHandler& event = *AttackMadnessEventHandler::Instance;
  event.AddPoints(event.PointsRequired());
  // The flow is started by hand in the middle of a level, with exactly the points of one step. It
  // blocks the level's completion until the reward has been collected.
  event.UpdatePointsFlow(event.PointsRequired(), event.PointsRequired(), false);
  Wait(2);
  EXPECT_TRUE(Board().levelCompleteBlocked());
  Collect();
  EXPECT_EQ(event.ProgressLevel(), 1);
  EXPECT_FALSE(Board().levelCompleteBlocked());
}

TEST_F(ForestPointsTest, WindowsWithNothingToShowOrPayLetThePlayerGo) {
  Begin();
  Do("event AttackMadness");
  EnterLevel("GVQAttackMadnessPopup");
  // Neither a gain of zero nor an animation with an empty reward list has anything to wait for, so
  // neither may leave the level blocked.
  AttackMadnessEventHandler::Instance->UpdatePointsFlow(0, 5, false);
  MetaGame().ShowPanelryMonolith<GVQEventPointGainAnimationV2>()->Setup(
      GVQEventPointType::ATTACK_MADNESS, 0, 0, {});
  Wait(1);
  EXPECT_FALSE(Board().levelCompleteBlocked());

  std::string heard;
  MetaGame().ShowPanelryFlyOut<GVQEventRewardPopup>()->InitReward(
      "X", {LDQEventRewardType::Spins, 5}, "X", [&] { heard += "collected "; },
      [&] { heard += "closed"; });
  Collect();
  Wait(0.5);
  // The first callback belongs to the tap and the second to the closing window; each must run
  // once, in this order.
  EXPECT_EQ(heard, "collected closed");
}
