// How the driver's `solve` plays the block puzzle: it turns and drags the piece that the planner
// chooses, does what a tutorial asks, and throws a piece away when none fits. `blunder` loses it.

#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "games/blocks/board/GameBoardGenerator.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/MovePlanner.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/pieces/GridPlaceableShapeInfo.h"
#include "games/blocks/powerups/TKQTrashShapeButton.h"
#include "games/blocks/screens/TKQGameplayUIController.h"
#include "games/blocks/tutorials/TKQFtuxData.h"

namespace Tessarock {
namespace {

using Obstacle = std::string;  // empty when all went well

// Polls for up to 40 × 0.05 = 2 seconds of waiting. Running out of time is no error in itself; the
// last check decides the result, and some callers go on regardless.
bool WaitFor(Driver& driver, auto holds) {
  for (int twentieths = 0; twentieths < 40 && !holds(); ++twentieths) driver.Wait(0.05);
  return holds();
}

BlockShapeSpawner& Tray() {
  return *BlockShapeSpawner::Instance();
}

// Used-up slots are null and count as resting. While the tray is still checking its pieces,
// nothing counts as resting.
bool TrayRests() {
  return !Tray().IsChecking() && std::ranges::all_of(Tray().spawnedShapes, [](ShapeInfo* piece) {
    return !piece || piece->IsAtRest();
  });
}

// A tap, or with `to` a drag.
Obstacle Touch(Driver& driver, const Ref<Component>& thing, std::optional<Vec2> to = {}) {
  // If the thing cannot be reached, the obstacle goes back to the caller and no touch is sent.
  const Sight::Reach reach = Sight().Touch(thing->object());
  if (reach.obstacle.empty())
    driver.Touch(to ? std::vector{reach.place, *to} : std::vector{reach.place});
  return reach.obstacle;
}

Obstacle Drop(Driver& driver, const Ref<ShapeInfo>& piece, const Ref<Component>& grip, Vec2 place) {
  // The piece rides above the finger, so the finger aims lower by that height: for a target at y
  // 300 and a height of 80 it goes to 220. A piece that is taken leaves the reference empty; one
  // that still stands was refused.
  const Obstacle obstacle = Touch(driver, grip, place - Vec2{0, piece->RideHeight()});
  return obstacle.empty() && piece ? "the piece was not taken" : obstacle;
}

TKQPowerupShapeButton* TaughtButton() {
  const auto* const screen = TKQGameplayUIController::Instance();
  if (!screen) return nullptr;
  // The bomb is asked about before the fill, so it goes first should both be free.
  for (TKQPowerupShapeButton* const button : {screen->buttonPowerupBomb, screen->buttonPowerupFill})
    if (TKQFtuxData::IsFreeTutorialPowerupAvailable(button->powerupType)) return button;
  return nullptr;
}

Obstacle TryOut(Driver& driver, TKQPowerupShapeButton* button) {
  // Takes the first free cell in the grid's order, since any free one will do for a lesson. The
  // button is the grip, while the shape below it shows whether the drop was taken.
  for (const GridCell* const cell : GamePlay::Instance()->cellGrid)
    if (cell->CanBeFilled())
      return Drop(driver, button->object()->GetBelow<ShapeInfo>(), button,
                  cell->object()->worldPosition());
  return "no cell is free";
}

Obstacle ThrowAway(Driver& driver, const SceneObject* piece) {
  const auto* const screen = TKQGameplayUIController::Instance();
  if (!screen || !piece || !GamePlay::Instance()->CanUsePowerup(PowerUpType::Trash))
    return "no more space";
  return Touch(driver, piece->Get<ShapeInfo>(),
               screen->buttonPowerupTrash->object()->worldPosition());
}

Obstacle Play(Driver& driver, const PlannedMove& move) {
  // The slot must hold a piece, as the plan promises; it is used without a check.
  const Ref<GridPlaceableShapeInfo> piece =
      Tray().spawnedShapes[size_t(move.slot)]->Get<GridPlaceableShapeInfo>();
  // Each tap may turn the piece, and the loop goes on until it can be dragged and has the planned
  // heading. After 8 taps it gives up, so a piece that will not turn cannot hold the driver
  // forever. Waiting for the tray lets one turn finish before the heading is read again.
  for (int taps = 0; !piece->draggable || piece->RotationHeading() != move.heading; ++taps) {
    if (taps == 8) return "the piece does not turn";
    if (const Obstacle obstacle = Touch(driver, piece); !obstacle.empty()) return obstacle;
    WaitFor(driver, TrayRests);
  }
  // The plan names a column and row, while the drag aims at the piece's middle. With column 3, row
  // 5 and a middle of (0.5, 1) the target is (3.5, 6); FromGrid takes such fractions.
  const Vec2 middle = Vec2{float(move.column), float(move.row)} + piece->Middle();
  return Drop(driver, piece, piece, GameBoardGenerator::Instance()->FromGrid(middle));
}

Obstacle Move(Driver& driver) {
  // A tutorial's free power-up goes before any planned move. Without a plan, a piece that cannot
  // be placed is thrown away.
  if (TKQPowerupShapeButton* const button = TaughtButton()) return TryOut(driver, button);
  const std::optional<PlannedMove> move = PlanMove();
  return move ? Play(driver, *move) : ThrowAway(driver, Tray().AnyUnplaceablePieces());
}

DriverAnswer Solve(Driver& driver, int moves) {
  constexpr int kZenMoves = 30, kMostMoves = 600;  // Zen has no end to play to
  const Ref<GamePlay> game = GamePlay::Instance();
  const auto over = [&] { return !game || !game->IsRunning(); };
  // A level may still be starting, so it gets about two seconds to run before this counts as over.
  if (!WaitFor(driver, [&] { return !over(); })) return DriverAnswer::Error("the game is over");
  const bool zen = game->CurrentGameMode() == GameMode::Zen;
  // Worked out before kAll is replaced by a number below. In Zen, using up the 30 moves is a
  // success; in a level, using up 600 without an end is an error.
  const bool toTheEnd = moves == DriverSolver::kAll && !zen;
  if (moves == DriverSolver::kAll) moves = zen ? kZenMoves : kMostMoves;

  for (; moves > 0 && !over(); --moves) {
    // A tutorial covers the screen for a moment before it lets the finger through.
    Obstacle obstacle;
    // Each try plans anew, because the tray or a tutorial may have changed in the meantime. The
    // last obstacle is reported once five tries have failed.
    for (int tries = 0; tries < 5; ++tries) {
      WaitFor(driver, [&] { return over() || TrayRests(); });
      obstacle = over() ? "" : Move(driver);
      if (obstacle.empty()) break;
      driver.Wait(0.3);
    }
    if (!obstacle.empty()) return DriverAnswer::Error(obstacle);
  }
  if (toTheEnd && !over()) return DriverAnswer::Error("the goals are out of reach");
  return DriverAnswer::Ok();
}

DriverAnswer Help(Driver& driver) {
  WaitFor(driver, TrayRests);
  // Goes through the slots in order and stops at the first piece that can be thrown away, so one
  // call removes at most one.
  for (const auto& piece : Tray().spawnedShapes)
    if (const Obstacle obstacle = piece ? ThrowAway(driver, piece->object()) : "no piece";
        obstacle.empty())
      return DriverAnswer::Ok();
  return DriverAnswer::Error("no piece can be thrown away");
}

const DriverSolver solver({.name = "block puzzle",
                           .present = [] { return !!GamePlay::Instance(); },
                           .solve = Solve,
                           .help = Help});

// Until nothing fits, or a tutorial steps in.
DriverAnswer Blunder(Driver& driver, const std::string&) {
  // Keeps a board that refuses to fill from running on forever. No plan left, or a move that meets
  // an obstacle, ends the command with success.
  constexpr int kMostMoves = 200;
  for (int moves = 0; moves < kMostMoves && GamePlay::Instance(); ++moves) {
    WaitFor(driver, TrayRests);
    const std::optional<PlannedMove> move = PlanBlunder();
    if (!move || !Play(driver, *move).empty()) return DriverAnswer::Ok();
  }
  return DriverAnswer::Error("the board does not fill");
}

const DriverCommand blunder("blunder", "", "loses the game of blocks, by filling the board badly",
                            Blunder);

}  // namespace
}  // namespace Tessarock
