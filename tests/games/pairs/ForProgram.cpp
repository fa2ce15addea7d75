/*
 * Adds picture pairs to tests that run over the whole program: two things a player can win or buy
 * there and one way into the store. Each entry is a static object, so it exists before a test
 * runs. The first function of a WonPlace does the deed; the second enters again and gives what is
 * left of it as text, in the form of the entry's last argument.
 */
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/data/PSQDataController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static KVQ::Pairsnap::PSQBoardController& PairsBoard(WonAndPaidTest& player) {
  using Board = KVQ::Pairsnap::PSQBoardController;
  player.EnterLevel();
  // There is no instance before the board is made, and a board that has not opened takes no taps
  // yet.
  player.Until([] { return Board::Instance() && Board::Instance()->opened(); });
  return *Board::Instance();
}

static const WonPlace pairsWon({
    "games/pairs",
    GameId::Pairsnap,
    5,
    WonAndPaidTest::Break::kOfflineStart,
    [](WonAndPaidTest& player) {
      PairsBoard(player);
      player.Tap("Hint");
    },
    [](WonAndPaidTest& player) {
      auto& board = PairsBoard(player);
      // "True -40" means that the hint is still lit and was paid for once.
      return Concat(board.TileAt(board.validPair->first)->IsAHint(), " ", player.Gain());
    },
    "True -40",
});

static const WonPlace chestWon({
    "games/pairs",
    GameId::Pairsnap,
    4,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      PairsBoard(player);
      KVQ::Pairsnap::Chest().AddStarProgress(1000, false);
    },
    [](WonAndPaidTest& player) {
      PairsBoard(player);
      // One possible reward is left, so the gain does not depend on a draw.
      KVQ::Pairsnap::PairsEcon().ChestRewards.resize(1);
      KVQ::Pairsnap::PSQGameplayController::Instance()->OnLevelCompleted();
      player.Tap("Collect");
      player.Until([&] { return player.Sees("GiftBox"); });
      return player.Gain();
    },
    "10",
});

static const WayToStore pairsStore({
    "games/pairs",
    GameId::Pairsnap,
    10,
    "ExtraTime",
    StoreVisitor::End::kOffline,
    [](StoreVisitor& player) {
      player.EnterLevel();
      player.Until([] {
        const auto* const board = KVQ::Pairsnap::PSQBoardController::Instance();
        return board && board->opened();
      });
      player.PassOtherWindows();
      // With a second left the level soon fails, and its popup has the ExtraTime button.
      KVQ::Pairsnap::PSQGameplayController::Instance()->QA_HACK_SetTime(1);
    },
});
