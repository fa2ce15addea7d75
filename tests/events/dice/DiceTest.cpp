/*
 * Tests the dice event from its board tables to its purchases. The table tests need no game; the
 * others start the event, set a position or an amount of dice, roll through the window and compare
 * the balance afterwards. A player starts with 20 dice unless the event's data say otherwise, and
 * most of the expected balances are counted from there. Restarts come between a roll, a payment
 * and its reward, because progress, gifts and dice are saved and must neither be lost nor granted
 * twice.
 */
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "events/board/CellThing.h"
#include "events/dice/SnakesAndLaddersEventHandler.h"
#include "events/frame/kit/Chances.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"

#include <algorithm>

using SnakesAndLaddersEvent::BoardSpace;
using SnakesAndLaddersEvent::Econ;
using Dice = SnakesAndLaddersEventHandler;

TEST(DiceBoardsTest, EveryConnectionEndsOnAPlainSpaceOfItsBoard) {
  // Each row holds the reward spaces, ladders and snakes of one board, in the order of the tuple
  // compared below.
  const int expected[][3] = {{17, 8, 7}, {23, 10, 8}, {28, 11, 11}, {33, 12, 12}, {35, 11, 11}};
  for (int i = 0; i < 5; ++i) {
    const auto& board = Econ::BoardDefinitions.at(i);
    int rewards = 0, ladders = 0, snakes = 0;
    for (const BoardSpace& space : board.BoardSpaces) {
      rewards += space.IsRewardSpace;
      // A value of -1 means that the space leads nowhere else.
      if (space.NumberConnected == -1) continue;
      ++(space.NumberConnected > space.Number ? ladders : snakes);
      // The target of a ladder or snake must have no connection itself, otherwise one roll would
      // set off a chain of moves.
      EXPECT_EQ(board.Space(space.NumberConnected).NumberConnected, -1) << space.Number;
    }
    EXPECT_EQ(std::tuple(rewards, ladders, snakes),
              std::tuple(expected[i][0], expected[i][1], expected[i][2]));
  }
}

TEST(DiceBoardsTest, SpacesPayByTheirWeights) {
  std::map<std::pair<GiftRewardType, int>, int> drawn;
  for (int i = 0; i < 20'000; ++i) {
    const auto reward = Dice::GetBoardSpaceReward();
    ++drawn[{reward.RewardType, reward.RewardValue}];
  }
  using enum GiftRewardType;
  const std::tuple<GiftRewardType, int, int> percents[] = {{COINS, 1, 15},
                                                           {COINS, 3, 20},
                                                           {COINS, 5, 10},
                                                           {DICE_ROLL, 1, 10},
                                                           {DICE_ROLL, 2, 5},
                                                           {GOLDEN_CURRENCY, 50, 15},
                                                           {GOLDEN_CURRENCY, 100, 25}};
  // Out of 20,000 draws, 200 make one percent. The seven weights add up to 100, and the margin of
  // 1.5 is nearly five standard deviations even for the 25 percent case, so chance alone hardly
  // fails the test.
  for (const auto& [type, amount, percent] : percents)
    EXPECT_NEAR((drawn[{type, amount}]) / 200.0, percent, 1.5);
}

class DiceTest : public GoalTest {
 protected:
  static Dice& event() { return *Dice::Instance; }
  void OpenBoard() {
    Dice::ShowBoardPopup();
    Wait(1);
  }
};

// The unreadable default_dice falls back to 20, and the die found in the word makes 21. The same
// word must carry the die after a restart, and once it is collected no die may lie on the board
// again. Later levels then decide whether a new one appears: 27 has none, 28 has one.
TEST_F(DiceTest, TheDieKeepsItsPlaceAndPaysOnceOnBothBoards) {
  Meet(R"(SnakesAndLadders {"economy": {"default_dice": "x", "mo_interval": 0}})",
       GameId::Pocketril);
  Play();
  ASSERT_TRUE(event().CurrentDiceRollWord());
  const std::string word = event().CurrentDiceRollWord()->answer;
  ComeBack();
  Play();
  ASSERT_EQ(event().CurrentDiceRollWord()->answer, word);
  board().CheckAnswer(word);
  Wait(2);
  ComeBack();
  Play();
  EXPECT_EQ(event().GetDiceBalance(), 21);
  EXPECT_TRUE(CellThing::AllOnBoard().empty());
  for (const int level : {27, 28}) {
    App::Player()->SetLevel(level);
    Play();
    EXPECT_EQ(event().CurrentDiceRollWord() != nullptr, level == 28);
  }
}

TEST_F(DiceTest, TheLastRollKeepsItsGiftThroughAKillAndAllBeginsAnew) {
  Meet("SnakesAndLadders");
  // Index 4 is the last of the five boards, and from space 143 a single roll finishes it. The
  // restart comes before the gift is opened, yet the player is already back at the start of the
  // first board with 19 dice.
  event().Hack_ShowBoard(4);
  event().GetCurrentBoard().CurrentNumberSpace = 143;
  OpenBoard();
  Tap("Roll");
  Wait(0.5);
  ComeBack();
  EXPECT_EQ(event().GetDiceBalance(), 19);
  EXPECT_EQ(event().GetCurrentBoardIndex(), 0);
  EXPECT_EQ(event().GetCurrentBoard().CurrentNumberSpace, 0);
  const Decimal before = Coins();
  // The gift is still owed after the restart, so opening the board brings the gift first. Once it
  // is taken, the board itself comes up.
  OpenBoard();
  Tap("WGGiftRewardPopup/GiftBox");
  Wait(0.5);
  ComeBack();
  EXPECT_GT(Coins(), before);
  OpenBoard();
  EXPECT_TRUE(Shows("WGSnakesAndLaddersBoardPopup"));
}

TEST_F(DiceTest, DiceThatWereUsedOnAnotherDeviceAreGone) {
  Meet("SnakesAndLadders");
  constexpr std::string_view kRecord = "snl_evt_prg", kDice = Dice::SNAKES_AND_LADDERS_EVENT_ID;
  // Both are read before the turns and put back after them, as if an older save had come in from
  // another device. The place on the board goes back to 0, but the three dice stay spent: 20 - 3 =
  // 17.
  const Json record = CKeystash::GetJson(kRecord), dice = Chances::Ids(kDice);
  for (int turns = 0; turns < 3; ++turns) event().TakeTurn();
  CKeystash::SetJson(kRecord, record);
  Chances::Take(kDice, dice);
  ComeBack();
  EXPECT_EQ(event().GetCurrentBoard().CurrentNumberSpace, 0);
  EXPECT_EQ(event().GetDiceBalance(), 17);
}

// The first roll without dice leads to the starter offer, whose time left must not grow when the
// time zone moves. Buying it gives 15 dice and ends the offer, so the next empty roll leads to the
// ordinary packs.
TEST_F(DiceTest, WithoutDiceComeTheStarterOfferAndThenThePacks) {
  Meet(R"(SnakesAndLadders {"economy": {"default_dice": 0}})");
  OpenBoard();
  Tap("Roll");
  Do("until WGStarterDicePackPopup");
  Do("zone -3h");
  EXPECT_LE(event().GetStarterPackTimeLeft(), TimeSpan::FromMinutes(15));
  Wait(1);
  Do("pay buy");
  Tap("Buy");
  Do("until Roll");
  EXPECT_EQ(event().GetDiceBalance(), 15);
  EXPECT_FALSE(event().IsStarterPackActive());
  // Takes away more than the 15 dice just bought, so that the next roll finds none.
  event().RewardDiceRolls(-100);
  Wait(1);
  Tap("Roll");
  Do("until WGStore_DicePacksPopup");
}

TEST_F(DiceTest, NoWindowSellsDiceOnceTheServerHasEndedIt) {
  Begin(25);
  for (const auto& [window, pack] :
       {std::pair("WGStarterDicePackPopup", "Buy"), {"WGStore_DicePacksPopup", "PackItem_20"}}) {
    Do("event SnakesAndLadders");
    event().IsEligibleToShowStarterPack();
    MetaGame().ShowWindow(window);
    Wait(1);
    // The server ends the event while the window is already open, so the check has to come at the
    // tap and before any payment.
    Do(R"(server PUT /local/events/SnakesAndLadders {"end": 0})");
    Do("pay buy");
    Tap(pack);
    Do("until WGMessagePopup");
    EXPECT_THAT(Text("WGMessagePopup"), testing::HasSubstr("OFFER ENDED"));
    Tap("First");
    Wait(1);
    EXPECT_FALSE(Shows("WGStarterDicePackPopup"));
  }
  EXPECT_EQ(App::Player()->num_purchase, 0);
}

// The payment settles only after the restart, when the window that sold the pack is gone. The 15
// dice must still arrive and close the offer.
TEST_F(DiceTest, AStarterPackThatArrivesAfterAKillIsNotOfferedAgain) {
  Meet(R"(SnakesAndLadders {"economy": {"default_dice": 0}})");
  OpenBoard();
  Tap("Roll");
  Do("until WGStarterDicePackPopup");
  Wait(1);
  Do("pay pending");
  Tap("Buy");
  Wait(1);
  Restart();
  Do("pay settle");
  Wait(1);
  Do("events");
  EXPECT_EQ(event().GetDiceBalance(), 15);
  EXPECT_FALSE(event().IsStarterPackActive());
}

// Seven dice given before the event wait for it and join the usual 20, and one more during it
// makes 28. The three given after its end are held back until the event comes again: 20 + 8 + 3 =
// 31.
TEST_F(DiceTest, GiftsHoldDiceWhileItRunsAndGivenOnesWaitForTheNextRun) {
  const auto holdsDice = [] {
    return std::ranges::count(
        LXQGiftRewardManager::Instance().GetRewards(GiftRewardSource::DailyBonusRegular),
        GiftRewardType::DICE_ROLL, &GiftReward::Type);
  };
  Begin(25);
  EXPECT_FALSE(holdsDice());
  Rewards::Give("dice_rolls", 7, "test");
  Do("event SnakesAndLadders");
  EXPECT_TRUE(holdsDice());
  EXPECT_EQ(event().GetDiceBalance(), 27);
  Rewards::Give("dice_rolls", 1, "test");  // as for a video
  Do("event SnakesAndLadders");
  EXPECT_EQ(event().GetDiceBalance(), 28);

  event().myEvent->timeEnd = {};  // its last prizes may still be taken
  Rewards::Give("dice_rolls", 3, "test");
  Do("event none");
  Do("event SnakesAndLadders");
  EXPECT_EQ(event().GetDiceBalance(), 20 + 8 + 3);
}

// A run with unreadable data must not inherit the 500 dice set by the run before it.
TEST_F(DiceTest, UnreadableDataGiveTheUsualDiceNotTheLastRuns) {
  Meet(R"(SnakesAndLadders {"economy": {"default_dice": 500}})");
  Do(R"(event SnakesAndLadders {"economy": {"default_dice": "x"}})");
  EXPECT_EQ(event().GetDiceBalance(), 20);
}

using DicePlayedTest = PlayedEventTest;

TEST_F(DicePlayedTest, ARollSurvivesAKill) {
  const auto openBoard = [&] {
    Run({"tap Play", "wait 3", "tap StripEvents/EventButton", "until Roll", "wait 1"});
  };
  Meet("SnakesAndLadders", 25);
  openBoard();
  Do({"tap Roll", "wait 1", "leave"});
  Start();
  openBoard();
  EXPECT_NE(game->Text("Step1/Current/Label"), "0%");
}

TEST_F(DiceTest, AFinishedBoardOpensItsGiftAndComesBackWithTheNext) {
  Meet("SnakesAndLadders");
  event().GetCurrentBoard().CurrentNumberSpace = 95;
  OpenBoard();
  Tap("Roll");
  Do("until WGGiftRewardPopup");
  // The number of presses is limited, so a gift window that does not close fails the test instead
  // of hanging it.
  for (int taps = 0; taps < 20 && !Shows("WGSnakesAndLaddersBoardPopup"); ++taps) {
    Does("on");
    Wait(1);
  }
  Wait(1);
  EXPECT_EQ(Text("Step2/Current/Label"), "0%");
  // The roll left 19 dice, so a higher balance shows that the gift for the finished board held
  // dice.
  EXPECT_GT(event().GetDiceBalance(), 19);
}

// Boards, starter pack and dice progress are saved as texts that hold JSON of their own, and each
// board is a further text inside the list. That nesting is part of the form: writing them as plain
// objects would make older saves unreadable.
TEST(DiceRecord, KeepsItsForm) {
  ExpectKept<SnakesAndLaddersEvent::EventProgress>(
      R"({"dice_balance":7,"dice_rolled":9,"dice_bought":2,"gift_due":1,"timestamp":5,)"
      R"("last_prg_timestamp":6,"boards":"[\"{\\\"num\\\":4,\\\"seen\\\":true}\",)"
      R"(\"{\\\"num\\\":3,\\\"seen\\\":true}\",\"{\\\"num\\\":2,\\\"seen\\\":false}\",)"
      R"(\"{\\\"num\\\":1,\\\"seen\\\":false}\",\"{\\\"num\\\":0,\\\"seen\\\":true}\"]",)"
      R"("starter_pack_status":"{\"shown\":true,\"purchased\":true,)"
      R"(\"time\":\"2027-03-10T10:00:00Z\"}","dice_progress":"{\"word_index\":1,)"
      R"(\"cell_index\":2,\"last_level\":30,\"collected\":true,\"missed\":true}"})");
}
