#include "events/dice/SnakesAndLaddersEventHandler.h"
#include "events/piggy/PiggyBankV2Handler.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "events/puzzle/PuzzleCollectionHandler.h"
#include "events/spinking/SpinKingSlotMachine.h"
#include "events/streaks/WildWeekendHandler.h"
#include "tests/debug/events/frame/EventRowsTest.h"

using testing::HasSubstr;

class EventsPageTest : public EventRowsTest {
 protected:
  void Run(std::initializer_list<const char*> types) {
    BeginWithoutEvents();
    for (const char* type : types) Do(Concat("event ", type));
    Open("DebugOptions_GameEvents");
  }
};

TEST_F(EventsPageTest, WithoutEventsRowsReadTheirDefaultsAndOnlyStaticOnesWork) {
  Run({});
  EXPECT_EQ(Get("CurrentEventType"), "none");
  EXPECT_EQ(Get("KeyToRichesKeyCount"), "-1");
  EXPECT_EQ(Get("DiceRolls"), "0");
  EXPECT_THAT(Report("GetCurrentEventInfo"), HasSubstr("n/a</color>\nEvent Info: null"));
  EXPECT_FALSE(Does("debug press DiceRollsUp1"));
  Use("SetPiggyBankV2Ready");
  EXPECT_TRUE(Logged("Piggy Bank needs to be initialized to use this hack"));

  Use("ResetLastPurchaseCooldownV2");
  EXPECT_TRUE(PiggyBankV2Handler::hackIgnoreLastPurchase);
  Use("Bag1");
  EXPECT_EQ(SpinKingSlotMachine::CreateSpinOutCome().SType, SpinKingSlotMachine::Food);
  Use("None");
  EXPECT_EQ(SpinKingSlotMachine::hackSpinType, SpinKingSlotMachine::NoReward);
}

TEST_F(EventsPageTest, TheFocusGoesRoundAndCountersStayInTheirBounds) {
  Run({"SnakesAndLadders", "KeyToRiches"});
  EXPECT_THAT(Report("GetCurrentEventsInfo"), HasSubstr("\nKeyToRiches\nNo Event Data Set"));
  for (const bool all : {false, false, true}) {
    Use("ToggleHackedSingleEvent");
    EXPECT_EQ(Get("CurrentSingleEvent") == "ALL EVENTS", all);
  }

  for (const char* row : {"DiceRollsDown10", "DiceRollsDown10", "DiceRollsUp1"}) Use(row);
  EXPECT_EQ(Get("DiceRolls"), "1");
  Use("SetBoard3");
  Use("SetBoardProgress80Percent");
  const auto& board = SnakesAndLaddersEventHandler::Instance->GetCurrentBoard();
  EXPECT_EQ(board.GetIndex(), 2);
  EXPECT_NEAR(board.WholePercent(), 79, 2);

  Set("KeyToRichesKeyCount", "12");
  EXPECT_EQ(Get("KeyToRichesKeyCount"), "9");
  Set("KeyToRichesLevelsCounter", "4");
  Use("KeyToRichesLevelMinus10");
  EXPECT_EQ(Get("KeyToRichesLevelsCounter"), "0");
}

TEST_F(EventsPageTest, TheRaidsReportIsASnapshot) {
  Run({"PiggyBankRaid"});
  Use("SetPiggyBankAlmostFull");
  Use("ShowMyselfHUD");
  PiggyBankRaidEventHandler::Instance->SetPiggyBankCoins(1);
  Wait(0.5);
  EXPECT_THAT(Text("HUD"), HasSubstr("Piggy Bank Coins: 599/600"));
}

TEST_F(EventsPageTest, APuzzleIsCompletedOnlyInALevel) {
  Run({"PuzzleCollection"});
  EXPECT_FALSE(Does("debug press CompletePuzzle"));
  Enter(SceneType::Game);
  Use("CompletePuzzle");
  EXPECT_EQ(PuzzleCollectionHandler::LifetimePuzzlesCompleted(), 1);
}

TEST_F(EventsPageTest, LevelsAreAddedOnlyWhileAnEventCountsThem) {
  Run({"SnakesAndLadders"});
  EXPECT_FALSE(Does("debug press PlayerLevelUp10"));
  Do("event WildWordWeekend");
  Use("PlayerLevelUp10");
  EXPECT_EQ(WildWeekendHandler::GetLevelsComplete(), 5);
}
