// How the driver's `solve` plays picture pairs: it taps the two tiles that a hint would show.

#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/play/PSQGameplayController.h"

namespace KVQ::Pairsnap {

// Waits at most 50 times 0.1, about five seconds, and asks once more at the end, so a condition
// met during the last wait still counts.
static bool WaitFor(Driver& driver, auto holds) {
  for (int tenths = 0; tenths < 50 && !holds(); ++tenths) driver.Wait(0.1);
  return holds();
}

// Gives what is in the way, if anything is.
static std::string Tap(Driver& driver, const PSQGridTile* tile) {
  const Sight::Reach reach = Sight().Touch(tile->face);
  if (reach.obstacle.empty()) driver.Touch({reach.place});
  return reach.obstacle;
}

static DriverAnswer Solve(Driver& driver, int moves) {
  const Ref<PSQBoardController> board = PSQBoardController::Instance();
  const Ref<PSQGameplayController> game = PSQGameplayController::Instance();
  const auto over = [&] { return !game || !game->IsPlaying(); };
  if (over()) return DriverAnswer::Error("the level is over");

  for (; moves > 0; --moves) {
    // A level that ends also ends the wait, so it has to be told apart from a board at rest before
    // the hint is read.
    if (!WaitFor(driver, [&] { return over() || board->IsReady(); }))
      return DriverAnswer::Error("the board does not come to rest");
    if (over()) break;
    const int points = game->CurrentPoints();
    // The hint is used as it stands, without a search: a board that is ready is taken to have one.
    std::vector<Ref<PSQGridTile>> taps = {board->TileAt(board->validPair->first),
                                          board->TileAt(board->validPair->second)};
    if (board->selected()) taps.insert(taps.begin(), board->selected());  // lets go of it
    for (const auto& tile : taps)
      if (const std::string obstacle = Tap(driver, tile); !obstacle.empty())
        return DriverAnswer::Error(obstacle);
    // A match has to change the points. If they are the same after the taps, going on would only
    // repeat a refused pair.
    if (game->CurrentPoints() == points) return DriverAnswer::Error("the pair was not taken");
  }
  // Once the board is cleared the game may take a moment to end; waiting lets the question after
  // it see the final state.
  if (board && board->isLevelCompleted) WaitFor(driver, over);
  if (game && game->HasFailed()) return DriverAnswer::Error("the level is lost");
  return DriverAnswer::Ok();
}

static const DriverSolver solver({.name = "picture pairs",
                                  .present = [] { return !!PSQBoardController::Instance(); },
                                  .solve = Solve,
                                  .help = [](Driver& driver) { return driver.Run("tap Hint"); }});

}  // namespace KVQ::Pairsnap
