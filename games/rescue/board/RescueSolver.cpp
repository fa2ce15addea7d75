// How the driver's `solve` plays pet rescue: it taps the word that LevelSolver likes best, and
// submits it. It follows the tutorial and puts its bubbles away.

#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "engine/ui/controls/Button.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/levels/LevelSolver.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/tutorial/PawlexaFTUXDemoWindow.h"

namespace Pawlexa {

// Waits a while for it to come into reach. Gives what is in the way, if anything stays there.
static std::string Tap(Driver& driver, const Ref<SceneObject>& target) {
  std::string obstacle = "the board is gone";
  // A blocked round waits 0.1 and one that touched a bubble 0.5, so 30 rounds take about 3 to 15
  // seconds of waiting. The target is tested each round because it may go away meanwhile.
  for (int tenths = 0; tenths < 30 && target; ++tenths) {
    const auto* const tutorial = PawlexaFTUXDemoWindow::Current();
    // A bubble that is up is touched in place of the target, and the loop goes on. An empty
    // answer, which means success, takes a touch on the target itself.
    const bool bubble = tutorial && tutorial->bubbleObject->activeInTree();
    const Sight::Reach reach =
        Sight().Touch(bubble ? tutorial->bubbleButton->object() : target.get());
    obstacle = reach.obstacle;
    if (obstacle.empty()) driver.Touch({reach.place});
    if (obstacle.empty() && !bubble) return {};
    driver.Wait(obstacle.empty() ? 0.5 : 0.1);
  }
  return obstacle.empty() ? "the tutorial does not go on" : obstacle;
}

static bool ComesToRest(Driver& driver, const Ref<PWQGameUIController>& board) {
  const auto rests = [&] {
    // A board that is gone or a level that has ended counts as rest too, so callers have to look
    // at both afterwards. The wait gives up after 400 steps of 0.1.
    return !board || (!board->initilizing && (!board->isPlaying || board->AllowUserInput()));
  };
  for (int tenths = 0; tenths < 400 && !rests(); ++tenths) driver.Wait(0.1);
  return rests();
}

static LevelSolver::Move NextMove(const PWQGameUIController& board) {
  const PWQLevelData& level = *board.currentData;
  if (board.inFTUX) {
    // Places are column and row. The first move takes row 1 of column 0 and so needs two letters
    // there; once one is left, the second starts from row 0.
    const LevelSolver::Move cat = {{0, 1}, {2, 1}, {2, 0}}, dog = {{0, 0}, {2, 0}, {2, 1}};
    return level.colData[0]->letterData.size() > 1 ? cat : dog;
  }
  const int rescued = PawlexaController::Instance()->currentGame()->PetsCaptured();
  // The solver is told how many pets are still missing: with 3 required and 1 captured, 2.
  return LevelSolver(ShippedWords()).BestMove(level, level.petsRequired() - rescued);
}

static std::string Play(Driver& driver, PWQGameUIController& board) {
  // Tapping the first selected letter takes back all that follow it, so one tap clears a leftover
  // word. In the tutorial such a tap would merely shake the tile.
  if (!board.inFTUX && !board.currentSelectedTiles.empty()) {
    if (auto obstacle = Tap(driver, board.currentSelectedTiles[0]->object()); !obstacle.empty())
      return obstacle;
    ComesToRest(driver, &board);
  }
  const LevelSolver::Move move = NextMove(board);
  if (move.empty()) return "there is no word";
  for (const auto [column, row] : move) {
    const Ref<PWQLetterTile> tile = board.currentColumns[column]->LetterAt(row);
    // Selected is looked at before each tap, since tapping a selected tile would take it back.
    for (int tries = 0; tries < 10 && !tile->Selected; ++tries) {
      if (board.inFTUX) driver.Wait(0.7);  // for the hand
      if (auto obstacle = Tap(driver, tile->object()); !obstacle.empty()) return obstacle;
      if (!tile->Selected) driver.Wait(0.1);  // the tap before it put something away there
    }
  }
  if (board.inFTUX) driver.Wait(0.2);
  return board.isValidWordSelected ? Tap(driver, board.submitButton) : "the word was not taken";
}

static DriverAnswer Solve(Driver& driver, int moves) {
  const Ref<PWQGameUIController> board = PWQGameUIController::Instance();
  if (!ComesToRest(driver, board) || !board || !board->isPlaying)
    return DriverAnswer::Error("no level is being played");
  for (; moves > 0 && board && board->isPlaying; --moves) {
    if (const std::string obstacle = Play(driver, *board); !obstacle.empty())
      return DriverAnswer::Error(obstacle);
    if (!ComesToRest(driver, board)) return DriverAnswer::Error("the board does not come to rest");
  }
  // Running out of moves in a level that goes on is no error, and neither is a board that has gone
  // away.
  if (board && !board->isPlaying && !board->won()) return DriverAnswer::Error("the level is lost");
  return DriverAnswer::Ok();
}

static const DriverSolver solver({.name = "pet rescue",
                                  .present = [] { return !!PWQGameUIController::Instance(); },
                                  .solve = Solve,
                                  .help = [](Driver& driver) { return driver.Run("tap Hint"); }});

}  // namespace Pawlexa
