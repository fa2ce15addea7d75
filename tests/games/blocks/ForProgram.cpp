#include "games/blocks/board/GamePlay.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static std::string BlocksOnBoard(WonAndPaidTest& player) {
  player.EnterLevel();
  if (player.Sees("Start")) player.Tap("Start");
  player.Wait(1);
  int blocks = 0;
  for (const auto& cell : Tessarock::GamePlay::Instance()->cellGrid) blocks += cell->isFilled();
  return ToText(blocks);
}

static const WonPlace blocksWon({
    "games/blocks",
    GameId::Timberlyn,
    8,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) {
      Tessarock::SlabwisePlayer::Instance()->tutorialCompleted = -1;
      BlocksOnBoard(player);
      player.Do("solve 2");
      player.Do("drag Bomb Board");
      player.Wait(0.1);
      player.noted = BlocksOnBoard(player);
    },
    [](WonAndPaidTest& player) {
      return Concat(BlocksOnBoard(player) == player.noted, " ", player.Gain());
    },
    "True -60",
});

static const WayToStore blocksStore({
    "games/blocks",
    GameId::Timberlyn,
    8,
    "TKQOutOfLivesPopup/Card/Buy",
    StoreVisitor::End::kPending,
    [](StoreVisitor& player) {
      Tessarock::SlabwisePlayer::Instance()->tutorialCompleted = -1;
      Tessarock::SlabwisePlayer::Instance()->DebitLife(5);
      player.Tap("Play");
    },
});
