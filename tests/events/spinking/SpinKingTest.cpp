#include "events/spinking/SpinKingEventHandler.h"
#include "events/spinking/SpinKingReelsController.h"
#include "tests/events/board/GoalTest.h"

using Machine = SpinKingSlotMachine;

class SpinKingTest : public GoalTest {
 protected:
  static SpinKingEventHandler& king() { return *SpinKingEventHandler::Instance; }
  void Join(GameId game) {
    if (App::Game() != game) Choose(game);
    Begin(41);
    Do("event SpinKing");
  }
};

TEST_F(SpinKingTest, ThePiecesWordBanksASpinOnTheCrossword) {
  Join(GameId::Pocketril);
  Play();
  ASSERT_GE(king().GetMovingWordIndex(), 0);
  board().CheckAnswer(board().lines[king().GetMovingWordIndex()]->answer);
  Wait(0.1);
  ComeBack();
  EXPECT_EQ(king().BankedSpins(), 6);
}

TEST_F(SpinKingTest, ASpinShowsItsPrizeAndPaysOnceAlsoThroughAKill) {
  Join(GameId::Lexomire);
  const Decimal before = Coins();
  king().OnMainMenuButtonPressed(true);
  Wait(1);
  Machine::hackSpinType = Machine::BigCoin3;
  Tap("Spin");
  Wait(4);
  EXPECT_EQ(Coins(), before + 20);
  for (const auto& reel :
       WGWindowManager::Instance()->CurrentWindow()->GetBelow<SpinKingReelsController>()->reels)
    for (const auto& item : reel->ScrollingItems)
      if (std::abs(item->object()->position().y) < 50) {
        EXPECT_EQ(item->Get<SpinKingReelSymbolItem>()->SymbolType, Machine::BIG_COIN);
      }
  Tap("Spin");
  Wait(0.2);
  ComeBack();
  ComeBack();
  EXPECT_EQ(Coins(), before + 40);
  EXPECT_EQ(king().BankedSpins(), 3);
}
