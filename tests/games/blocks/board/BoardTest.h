/*
 * Lets a test draw a board as rows of signs, play it through the real scenes with simulated
 * touches, and read it back in the same signs. LevelOf turns the picture into a Level, Play writes
 * that level where a saved game would be, and Resume enters the scene, which loads it. From then
 * on the helpers work on the game's singletons, so they need the scene that Resume opens. Lay and
 * LayPowerup turn a grid position into finger positions, and Row gives the board as it stands
 * afterwards.
 */
#pragma once
// The block puzzle's board in a test's own process, set up from a picture.

#include "app/App.h"
#include "app/player/Prefs.h"
#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/pieces/GridPlaceableShapeInfo.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/save/GameProgressManager.h"
#include "tests/support/GameTest.h"

namespace Tessarock {

class BoardTest : public GameTest {
 protected:
  using Rows = std::vector<std::string>;
  using enum Goal::GoalType;
  // Row shows these four as b, g, p and R, in this order.
  static constexpr auto Color1 = BlockColorType::Color1, Color2 = BlockColorType::Color2,
                        Color3 = BlockColorType::Color3, Color4 = BlockColorType::Color4;
  // The values are shape ids as a level stores them, so the enum is unscoped and converts to int.
  // kNone leaves its slot of the tray empty.
  enum Shape { kNone = -1, kSingle, kRow2, kRow3, kRow4, kRow5, kSquare = 9, kLyingL = 15 };

  BoardTest() : GameTest(GameId::Timberlyn) {}

  static GamePlay& Game() { return *GamePlay::Instance(); }
  static BlockShapeSpawner& Tray() { return *BlockShapeSpawner::Instance(); }
  static SlabwisePlayer& Me() { return *SlabwisePlayer::Instance(); }
  static SlabwiseGameEcon& Econ() { return *SlabwiseGameEcon::Instance(); }
  // Slots count from 0 here, while the scene's objects are called Slot1 or Piece2. The result is
  // null once the piece has been laid or thrown away.
  static ShapeInfo* Piece(size_t slot) { return Tray().spawnedShapes[slot]; }
  static int Progress(size_t goal) { return Game().currentLevel->goals.at(goal).currentValue; }
  static Vec2 PlaceOf(std::string_view name) { return Scenes::FindObject(name)->worldPosition(); }

  // `.` free, `_` hole, `o` dot, `b` blue, `g` green, `*` rainbow, `S` stone, `s` cracked stone,
  // `D` stone on a dot. The rows that are left out are free.
  static Level LevelOf(Rows rows, std::vector<int> shapes,
                       std::vector<Goal> goals = {{ClearRows, 9}}, int size = 9) {
    Level level{.levelId = 1, .goals = goals};
    // Each cell starts as 1, which is free, so a picture may stop after its last interesting row.
    level.gridLayout = {size, std::vector(size_t(size * size), 1)};
    size_t node = 0;
    for (const char sign : Join(rows, "")) {
      const bool stone = Contains("SsD", {&sign, 1});
      // The value is a sum: free is 1, a dot adds 2 and a stone adds 4. So 'o' gives 3, 'S' gives
      // 5 and 'D' gives 7, while a hole is 0.
      level.gridLayout.gridData[node] =
          sign == '_' ? 0 : 1 + 2 * (sign == 'o' || sign == 'D') + 4 * stone;
      // The index moves on here, so the cell's type has to be written before this line. The rows
      // were joined without a separator, so a row that is too short would shift all that follow
      // it.
      BlockData& block = level.gridLayout.gridBlockData[node++];
      block.breaksRequired = stone ? (sign == 's' ? 1 : 2) : 0;
      if (sign == 'b' || sign == 'g') block.fillColorType = sign == 'b' ? Color1 : Color2;
      if (sign == '*') block.fillColorType = BlockColorType::ColorRainbow;
    }
    // Every piece of the tray is Color1, which is why a piece that was laid reads as 'b'.
    for (const int shape : shapes) level.usableShapeIds.push_back({shape, Color1});
    return level;
  }

  // Reads one row back in the signs of LevelOf. A hole wins over everything and a stone over what
  // lies below it, so a stone on a dot comes back as 'S', not 'D'. The dot shows just where no
  // block covers it.
  static std::string Row(int row) {
    std::string signs;
    for (const GridCell* const cell : Game().cellGrid) {
      if (cell->rowId != row) continue;
      const int breaks = cell->blockData->breaksRequired;
      signs += !cell->isOn  ? '_'
               : breaks > 0 ? "sS"[breaks - 1]
                            : (cell->hasDot() ? "o*bgpRty"
                                              : ".*bgpRty")[int(cell->blockData->fillColorType)];
    }
    return signs;
  }

  // As the saved game of a player who knows all; no window stands before the first level.
  void Play(const Level& level, int coins = 100) {
    // Sets every bit, so each tutorial counts as done.
    Me().tutorialCompleted = ~0;
    Me().SetCredits(Decimal(coins));
    // The level goes through its text form, so each test that starts here also passes through
    // saving and loading.
    Prefs::SetString(GameProgressManager::GetPrefKeyForMode(level.gameMode), level.ToString());
    Resume(level.gameMode);
  }
  // Also used alone, to enter the scene again with whatever is saved. The tutorial levels of the
  // two power-ups are set first, before the scene starts.
  void Resume(GameMode mode = GameMode::Challenge) {
    Econ().powerupBombTutorialLevel = Econ().powerupFillTutorialLevel = 1;
    Enter(mode == GameMode::Zen ? SceneType::GameMode02 : SceneType::Game);
    Wait(0.5);
  }

  // Where the finger is when the piece's upper left corner lies on that cell.
  static Vec2 FingerFor(const ShapeInfo* piece, float row, float column) {
    // x is the column and y the row. Fractions are allowed, so a test can let a piece go between
    // two cells.
    const Vec2 middle = Vec2{column, row} + piece->Get<GridPlaceableShapeInfo>()->Middle();
    return GameBoardGenerator::Instance()->FromGrid(middle) - Vec2{0, piece->RideHeight()};
  }
  void Drag(Vec2 from, Vec2 to) {
    Swipe(from, to);
    Wait(0.4);
  }
  // Both ends are worked out before the touch begins, while the piece still lies in the tray.
  void Lay(size_t slot, float row, float column) {
    Drag(Piece(slot)->object()->worldPosition(), FingerFor(Piece(slot), row, column));
  }
  // The piece that is dragged hangs below the button in the scene, so its own size and ride height
  // decide where the finger goes.
  void LayPowerup(std::string_view button, float row, float column) {
    Drag(PlaceOf(button),
         FingerFor(Scenes::FindObject(button)->GetBelow<ShapeInfo>(), row, column));
  }
};

}  // namespace Tessarock
