/*
 * Checks the bingo event from the card to the payout: which called numbers win, how balls won in a
 * level become numbers, and what outlasts a restart or the end of the event. Tests either write
 * the progression directly or win balls by answering words, then collect through the popup. Places
 * on the card run row by row from 0 to 24.
 */
#include "events/bingo/BingoEventHandler.h"
#include "events/board/CellThing.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"

#include <set>

using Bingo = BingoEventHandler;

class BingoTest : public GoalTest {
 protected:
  static Bingo& event() { return *Bingo::Instance; }
  // Turns places into the numbers this card holds there, so the cases need not know them.
  static Bingo::Numbers At(const std::vector<int>& places) {
    Bingo::Numbers numbers;
    for (const int place : places) numbers.push_back(event().progression.currentCard[place]);
    return numbers;
  }
};

TEST_F(BingoTest, TheFirstFullPatternWins) {
  Meet("WordBingo");
  const auto& card = event().progression.currentCard;
  EXPECT_EQ(std::set(card.begin(), card.end()).size(), 25u);
  // Each column has its own fifteen numbers: 16 and 30 both give (n - 1) / 15 = 1, the second
  // column. The middle, place 12, holds 0, and 0 + 2 is its column.
  for (int place = 0; place < 25; ++place)
    EXPECT_EQ(place == 12 ? card[place] + 2 : (card[place] - 1) / 15, place % 5);
  // The middle needs no call, so four numbers fill its row. In the third case a row and a column
  // are both full, and the column is reported. The order of the places counts, too.
  const std::pair<std::vector<int>, std::vector<int>> cases[] = {
      {{0, 1, 2, 3}, {}},
      {{10, 11, 13, 14}, {10, 11, 13, 14}},
      {{0, 1, 2, 3, 4, 5, 10, 15, 20}, {0, 5, 10, 15, 20}},
      {{4, 8, 16, 20}, {20, 16, 8, 4}},
      {{0, 4, 20, 24}, {0, 24, 4, 20}}};
  for (const auto& [called, winning] : cases) {
    event().progression.balls = At(called);
    EXPECT_EQ(event().BingoCombinationCompleted(), At(winning));
  }
}

TEST_F(BingoTest, BallsOutliveAKillAndBecomeNumbersAtTheEndOfTheLevel) {
  Meet(R"(WordBingo {"economy": {"bb_cl_pl": 2, "bb_li": 0}})", GameId::Pocketril);
  for (int ball = 0; ball < 2; ++ball) {
    ComeBack();
    Play();
    ASSERT_EQ(CellThing::AllOnBoard().size(), 1u);
    board().CheckAnswer(CellThing::AllOnBoard()[0]->line()->answer);
    Wait(2);
    EXPECT_EQ(CellThing::AllOnBoard().size(), ball == 0 ? 1u : 0u);
  }
  EXPECT_TRUE(event().progression.balls.empty());
  Finish();
  Do("until BingoEventPopup/Card/Body/CardView/Continue");
  EXPECT_EQ(Text("Prize/Amount"), "7");
  Do("gone BingoEventPopup");
}

TEST_F(BingoTest, ABingoWaitsThroughAKillAndPaysOnce) {
  Meet(R"(WordBingo {"economy": {"b_c": 1}})");
  event().progression.balls = At({0, 4, 20, 24});
  event().progression.SaveToJSON();
  Wait(0.1);
  ComeBack();
  const Decimal before = Coins();
  event().OnMainMenuButtonPressed(true);
  Do("until Collect");
  // The second tap may find no button, so its result is ignored; what matters is that 9 is paid
  // once.
  Tap("Collect");
  Does("tap Collect");
  ComeBack();
  EXPECT_EQ(Coins(), before + 9);
  EXPECT_TRUE(event().EventCompleted());
}

TEST_F(BingoTest, ABingoOnShowOutlastsTheEndButNoBall) {
  Meet(R"(WordBingo {"economy": {}})");
  Play();
  EXPECT_EQ(CellThing::AllOnBoard().size(), 1u);
  const Decimal before = Coins();
  event().HACKGrantBingo();
  // Read while the event still runs, since the clock then moves past its end.
  const int prize = event().GetCurrentPrize();
  Do("until Collect");
  Do("clock +8d");
  Fetch();
  Wait(2);
  EXPECT_TRUE(CellThing::AllOnBoard().empty());
  Tap("Collect");
  Do("gone BingoEventPopup");
  EXPECT_EQ(Coins(), before + prize);
}

using BingoPlayedTest = PlayedEventTest;

TEST_F(BingoPlayedTest, CalledNumbersOutliveAKill) {
  Meet("WordBingo", 25);
  PlayUntil("BingoEventPopup", "solve 1");  // a level may end without a ball; the next has another
  Do({"leave"});
  Start();
  Run({"tap Play", "wait 3", "tap StripEvents/EventButton", "until View", "wait 1", "tap View",
       "until BingoEventPopup", "wait 1"});
  EXPECT_GT(game->Number("Prize/Amount"), 5);
}

TEST(BingoRecord, KeepsItsForm) {
  ExpectKept<BingoEventProgression>(R"({"event":7,"card":[3,0,5],"balls":[3],"ballsCount":2,)"
                                    R"("bingoCalls":4,"lastProgression":9})");
}
