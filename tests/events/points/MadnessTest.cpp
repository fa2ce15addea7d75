// The two events as they run in word levels, with the game's windows for rewards left aside.

#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "common/Localization.h"
#include "events/points/GoalsManager.h"
#include "events/points/PointEventHooks.h"
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/RaidMadnessEventHandler.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/events/frame/KeptRecord.h"

class MadnessTest : public EventsTest {
 protected:
  MadnessTest() : EventsTest(GameId::Groveline) {}
  // The hook is shared by the whole process, so an answer left in place would still hand out
  // rewards in later tests.
  ~MadnessTest() override { PointEventHooks::Get().showReward.answer = nullptr; }

  // The forest is set before the event is raised, because the event checks its unlock level
  // against it on arrival.
  void Run(std::string_view event, int forest = 12) {
    Begin(60);
    Do(Format(R"(forest {"forest": {0}})", forest));
    Do(Concat("event ", event));
  }
  static AttackMadnessEventHandler& attack() { return *AttackMadnessEventHandler::Instance; }
  static RaidMadnessEventHandler& raid() { return *RaidMadnessEventHandler::Instance; }
  static void Attack() { GoalsManager::Instance()->NotifyAttackCompleted(false); }
  static void Raid() { GoalsManager::Instance()->NotifyRaidCompleted(false); }
  // Changes only the progress within the event data. The text must be valid JSON, as the result of
  // the parse is dereferenced unchecked.
  static void ServerSays(PointEventHandler& event, std::string_view progress) {
    event.myEvent->eventData.Set("progress", *Json::Parse(progress));
    event.OnDataUpdated(event.myEvent);
  }
};

TEST_F(MadnessTest, AttacksClimbTheLadderThroughAKillUntilANewRun) {
  // The points for an attack are read from text, while the unreadable average keeps its default.
  // One attack brings 3 points, the first step costs 1, and so 2/1 is left for the second.
  Run(R"(AttackMadness {"economy": {"pc": {"atk": "3"}, "avg_pps": {"t2": "abc"}}})");
  EXPECT_FLOAT_EQ(attack().econ.avgPointPerSpinTier2, 0.20832f);
  EXPECT_EQ(attack().GetMainMenuButtonText(), "ATTACK!");
  Attack();
  attack().OnCurrentRewardCollected();
  EXPECT_EQ(attack().GetMainMenuButtonText(), "2/1");
  Frame();
  ComeBack();
  EXPECT_EQ(attack().ProgressLevel(), 1);
  EXPECT_EQ(attack().PointsCollected(), 2);
  EXPECT_EQ(attack().GetGameButtonText(), "3");

  // The last step, with points to spare. Collecting it ends the ladder, after which another attack
  // adds nothing and the final prize stays on show.
  attack().SetProgressLevel(20);
  attack().SetPointsCollected(50);
  attack().OnCurrentRewardCollected();
  Attack();
  EXPECT_EQ(attack().PointsCollected(), 0);
  EXPECT_EQ(attack().GetGameButtonText(), "COMPLETE");
  EXPECT_EQ(attack().GetCurrentReward()->rewardQty, attack().GetFinalPrize()->rewardQty);

  Do("event AttackMadness");
  EXPECT_EQ(attack().ProgressLevel(), 0);
}

// Without the server, a start with the date ahead ends the run and hands over what was reached. It
// goes on all the same, and the third step of the ladder brings as much as the first.
TEST_F(MadnessTest, WhatADateAheadHasHandedOverIsWonAgainByAnotherStep) {
  // The clock and the network are changed while the game is closed, so that the new start already
  // meets them.
  const auto startAgain = [this](const char* device, const char* offline) {
    Do("reboot");
    Kill();
    Do(Concat("clock device ", device));
    Do(Concat("offline ", offline));
    Start();
    Wait(12);
    TakeWon();
  };
  Run("AttackMadness");
  // The run has 36000 seconds, or ten hours. A day ahead is past its end, and so are the twelve
  // hours that really pass later.
  Do(R"(server PUT /local/events/AttackMadness {"end": 36000})");
  Fetch();
  const Decimal before = App::Player()->stars();
  attack().SetPointsCollected(1);
  const Decimal prize = attack().GetCurrentReward()->rewardQty;
  startAgain("+1d", "on");
  EXPECT_EQ(App::Player()->stars(), before + prize);
  startAgain("-1d", "off");
  // The step handed over too early counts as climbed, and the run goes on from there.
  ASSERT_EQ(attack().ProgressLevel(), 1);

  // The third step, whose prize equals the first. It must be paid as well, although the same
  // amount has been handed over before.
  attack().SetProgressLevel(2);
  attack().SetPointsCollected(1);
  Do("clock +12h");
  Fetch();
  Wait(1);
  TakeWon();
  EXPECT_EQ(App::Player()->stars(), before + prize * 2);
}

TEST_F(MadnessTest, AStepThatHeHasHadElsewhereIsNotWonAgain) {
  Run("AttackMadness");
  // Marks the first step as had, as if another device had collected it. The ladder then moves past
  // it and nothing is owed.
  Ledger::NoteHad(attack().OnceInRun(0));
  ComeBack();
  EXPECT_EQ(attack().ProgressLevel(), 1);
  EXPECT_TRUE(attack().Owes().things.empty());
}

TEST_F(MadnessTest, OfDeviceAndServerTheFurtherOneCounts) {
  Run("AttackMadness");
  ServerSays(attack(), R"({"player_tier": "3", "rewards_collected": 8, "points_collected": 1})");
  EXPECT_EQ(attack().PlayerTier(), 1);  // the table has no other
  EXPECT_EQ(attack().PointsRequired(), attack().econ.GetEventReward(1, 8)->pointsReq);
  // A lower step does not count even with more points, nor do fewer points on the same step, nor a
  // value that cannot be read.
  for (const char* behind :
       {R"({"rewards_collected": 7, "points_collected": 90})",
        R"({"rewards_collected": 8, "points_collected": 0})", R"({"rewards_collected": "x"})"}) {
    ServerSays(attack(), behind);
    EXPECT_EQ(attack().ProgressLevel(), 8) << behind;
    EXPECT_EQ(attack().PointsCollected(), 1) << behind;
  }
}

TEST_F(MadnessTest, IsNotOfferedBelowItsLevelOrWithABrokenEconomy) {
  // The forest is at 12, one short of the 13 asked for.
  Run(R"(RaidMadness {"economy": {"unlock_lvl": 13}})");
  EXPECT_FALSE(RaidMadnessEventHandler::Instance);
  Do(R"(event RaidMadness {"economy": {"pc": 4}})");
  EXPECT_FALSE(RaidMadnessEventHandler::Instance);
  // A raid without a running event has to pass without harm.
  Raid();
}

TEST_F(MadnessTest, TheLobbyCallsAsThePlayersLanguageDoes) {
  Run("RaidMadness");
  Localization::instance()->SetCurrentLanguage("es");
  EXPECT_EQ(raid().GetMainMenuButtonText(), "¡ASALTO!");
}

TEST_F(MadnessTest, TheWindowTellsWhatIsMissing) {
  Run("RaidMadness");
  raid().SetProgressLevel(12);
  raid().SetPointsCollected(1);
  raid().OnGameButtonPressed(true);
  Wait(1);
  // The step asks for 4 points and one is there, so three raids of one point each are missing.
  EXPECT_EQ(Text("Body/Task"), "Raid 3 times to get 45 Coins");
  EXPECT_EQ(Text("Ladder/Bar/Label"), "1/4");
  raid().SetPointsCollected(1250);
  Wait(1);
  EXPECT_EQ(Text("Ladder/Bar/Label"), "1,250/4");
  // Beyond the last step of the ladder, so the task gives way to the congratulations.
  raid().SetProgressLevel(22);
  Wait(1);
  EXPECT_EQ(Text("Body/Task"), "Congratulations, you have collected all prizes!");
  EXPECT_EQ(Text("Ladder/Bar/Label"), "COMPLETED!");
  Tap("Go");
  Wait(1);
  EXPECT_FALSE(Sees("RaidMadnessPopup"));
}

TEST_F(MadnessTest, RaidsCountAtTheLevelsEndWhichHandsOutEachReward) {
  // Stands in for the game's reward window: it collects at once and returns a window that goes
  // away after half a second, so that the next reward can follow.
  PointEventHooks::Get().showReward.answer = [](const RewardOffer& offer) {
    offer.onCollect();
    SceneObject* const window = SceneObject::Make("Reward");
    window->DestroyAfter(0.5f);
    return window;
  };
  Run(R"(RaidMadness {"economy": {"pc": {"raid": 2}}})");
  // Keeps the event's own window from coming up in the level.
  raid().progressData.hasSeenPopup = true;
  EnterLevel();
  Raid();
  events().OnMysteryChestCollected();
  // Points won within a level are held back until it ends. The raid's 2 points then pay for two
  // steps of 1 each, which leaves none over and a total of 2.
  EXPECT_EQ(raid().PointsCollected(), 0);
  Do("solve");
  for (int seconds = 0; seconds < 60 && raid().ProgressLevel() < 2; ++seconds) Wait(1);
  EXPECT_EQ(raid().ProgressLevel(), 2);
  EXPECT_EQ(raid().PointsCollected(), 0);
  EXPECT_EQ(raid().progressData.totalPointsCollected, 2);
}

TEST(MadnessRecord, KeepsItsForm) {
  // The current reward may be missing or filled in, and both forms have to be read and written
  // unchanged.
  for (const char* reward :
       {"null", R"({"rewardType":1,"pointsReq":32,"rewardQty":1100000,"metaData":{"id":"C1"}})"})
    ExpectKept<RaidMadnessProgress>(
        Concat(R"({"eventId":4,"eventTimestamp":5,"playerTierAtEventStart":2,)",
               R"("rewardProgressLevel":3,"pointsCollected":6,"currentRewardData":)", reward,
               R"(,"totalPointsCollected":7,"totalSpinResourceSpent":8,"prevAvgPointPerSpin":0.5,)",
               R"("hasSeenPopup":true,"pointsCollectedDuringGameLevel":{"CategoryPacks":9}})"));
}
