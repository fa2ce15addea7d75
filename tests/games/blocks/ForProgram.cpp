/*
 * Registers two cases that play level 8 of the block puzzle. One drops a paid bomb and checks that
 * the board and the price paid outlast the break in play, the other runs out of lives and goes for
 * the Buy button. The first counts the blocks before and after through the same helper, which
 * enters the level itself.
 */
#include "engine/scene/Scenes.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/pieces/ShapeInfo.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

#include <algorithm>
#include <cmath>

static std::string BlocksOnBoard(WonAndPaidTest& player) {
  player.EnterLevel();
  if (player.Sees("Start")) player.Tap("Start");
  player.Wait(1);
  int blocks = 0;
  for (const auto& cell : Tessarock::GamePlay::Instance()->cellGrid) blocks += cell->isFilled();
  return ToText(blocks);
}

// It goes on a free cell, above the finger, and only where it clears something.
static std::string FingerForBombBesideBlock() {
  const auto& cells = Tessarock::GamePlay::Instance()->cellGrid;
  // Cells lie row by row, so the row check keeps the end of one row from pairing with the start of
  // the next. The board needs blocks on it first, which is why two moves are solved before the
  // drag.
  const auto block = std::ranges::adjacent_find(cells, [](const auto& cell, const auto& next) {
    return cell->isFilled() && next->CanBeFilled() && cell->rowId == next->rowId;
  });
  const Vec2 place = (*std::next(block))->object()->worldPosition();
  const auto* const bomb = Scenes::FindObject("Bomb")->GetBelow<Tessarock::ShapeInfo>();
  return Concat(std::lround(place.x), ",", std::lround(place.y - bomb->RideHeight()));
}

static const WonPlace blocksWon({
    "games/blocks",
    GameId::Timberlyn,
    8,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) {
      // -1 sets every bit, so no tutorial step gets in the way.
      Tessarock::SlabwisePlayer::Instance()->tutorialCompleted = -1;
      BlocksOnBoard(player);
      player.Do("solve 2");
      player.Do("drag Bomb " + FingerForBombBesideBlock());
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
      // Five is the full number of lives, so Play now leads to the out of lives popup.
      Tessarock::SlabwisePlayer::Instance()->DebitLife(5);
      player.Tap("Play");
    },
});
