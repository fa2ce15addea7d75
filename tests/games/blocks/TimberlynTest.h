#pragma once
// The block puzzle with its screens, in a test's own process.

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levels/LevelManager.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/save/GameProgressManager.h"
#include "tests/support/GameTest.h"

namespace Tessarock {

class TimberlynTest : public GameTest {
 protected:
  TimberlynTest() : GameTest(GameId::Timberlyn) {}

  static SlabwisePlayer& Me() { return *SlabwisePlayer::Instance(); }
  static SlabwiseGameEcon& Econ() { return *SlabwiseGameEcon::Instance(); }
  static GamePlay& Game() { return *GamePlay::Instance(); }

  // With every tutorial step done, but for one.
  static void BeAt(int level, FtuxId due = FtuxId::NONE) {
    Me().SetLevel(level);
    Me().tutorialCompleted = -1;
    Me().SetFtuxStatus(due, false);
    Me().SaveState();
  }
  void PlayLevel() {
    Enter(SceneType::Game);
    Tap("Start");
    Wait(1);
  }
  // A saved game on a chequered board, with three squares that fit nowhere. A smaller piece would.
  static void SaveDeadEnd(GameMode mode) {
    const std::shared_ptr<Level> level = LevelManager::Instance()->GetGameLevel(mode);
    PlayerGridLayout& board = level->gridLayout;
    for (int node = 0; node < std::ssize(board.gridData); ++node)
      if (node != 41 && (node / board.columnCount + node % board.columnCount) % 2)
        board.gridBlockData[size_t(node)].fillColorType = BlockColorType::Color1;
    for (int slot = 0; slot < 3; ++slot) level->SetUsableShapeData(slot, 9, BlockColorType::Color1);
    Prefs::SetString(GameProgressManager::GetPrefKeyForMode(mode), level->ToString());
  }
};

}  // namespace Tessarock
