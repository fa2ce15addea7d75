// Commands of the driver for a letter-tile level. They drag and tap as a player would; only the
// answers are known to them.

#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "games/tiles/grid/ZVTLetterTile.h"
#include "games/tiles/grid/ZVTTextPreview.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/level/ZVTSolver.h"
#include "games/tiles/play/ZVTMainController.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

// Gives a level that has just come the time to lay out its tiles.
static bool GridIsInReach(Driver& driver) {
  // Looks ten times with a wait of 0.05 after each failed look, so 0.5 in all before giving up. A
  // grid that is in reach at once costs no wait. The instance is fetched anew each time, as the
  // scene may change during a wait.
  for (int step = 0; step < 10; ++step) {
    const ZVTUIGrid* const grid = ZVTUIGrid::Instance();
    if (grid && grid->IsInReach()) return true;
    driver.Wait(0.05);
  }
  return false;
}

// Picks one of the ways to spell the word at random, then turns its tiles into places on the
// screen before the first touch, so that nothing needs to be asked of the grid once the touches
// begin.
static DriverAnswer Trace(Driver& driver, const std::string& word, bool byTaps) {
  if (!GridIsInReach(driver)) return DriverAnswer::Error("no grid of tiles is in reach");
  const std::vector<TilePath> ways =
      WaysToSpell(*ZVTMainController::Instance()->CurrentLevel(), word);
  // Random().Pick below needs at least one way to choose from.
  if (word.empty() || ways.empty()) return DriverAnswer::Error("the tiles cannot spell " + word);
  std::vector<Vec2> places;
  for (const Tile* const tile : Random().Pick(ways))
    places.push_back(ZVTUIGrid::Instance()->TileAt(tile->x, tile->y)->object()->worldPosition());
  if (!byTaps) {
    driver.Touch(places);
    return DriverAnswer::Ok();
  }
  const Ref<SceneObject> submit = ZVTTextPreview::Instance()->submitButton;
  // One touch for each tile makes separate taps, while the drag above hands over the whole path as
  // a single touch. Taps alone submit nothing, hence the button at the end.
  for (const Vec2 place : places) driver.Touch({place});
  if (submit) driver.Touch({submit->worldPosition()});
  return DriverAnswer::Ok();
}

// Drags answers, in any order, until `count` more are found, or all.
static DriverAnswer Solve(Driver& driver, int count) {
  if (!GridIsInReach(driver)) return DriverAnswer::Error("no grid of tiles is in reach");
  const Ref<ZVTMainController> game = ZVTMainController::Instance();
  if (game->availableWords.empty()) return DriverAnswer::Error("no word is left to find");
  // The game is tested again in each round because the waits inside let the scene go on, and it
  // may be gone by then.
  for (int found = 0; found < count && game && !game->availableWords.empty(); ++found) {
    // A copy, since taking the answer erases it from availableWords, and the word is still needed
    // for the check below.
    const std::string word = Random().Pick(game->availableWords);
    if (const DriverAnswer answer = Trace(driver, word, false); !answer.ok) return answer;
    driver.Wait(0.3);
    // TakeAnswer erases an accepted word from availableWords, so one that is still listed was
    // refused.
    if (game && std::ranges::count(game->availableWords, word))
      return DriverAnswer::Error(word + " was not taken");
  }
  return DriverAnswer::Ok();
}

static const DriverCommand trace(
    "trace", "WORD [taps]", "drags the word over the letter tiles, or taps them and submits it",
    [](Driver& driver, const std::string& rest) {
      // "cat taps" gives CAT and taps; "cat" has no space, so the whole of it is the word, and it
      // is dragged. A lone "taps" is itself a word to drag, as the ending must include the space.
      return Trace(driver, ToUpper(rest.substr(0, rest.find(' '))), rest.ends_with(" taps"));
    });
static const DriverSolver solver({.name = "letter tiles",
                                  .present = [] { return ZVTUIGrid::Instance() != nullptr; },
                                  .solve = Solve,
                                  .help = [](Driver& driver) { return driver.Run("tap Hint"); }});

}  // namespace KVQ::Tilewhirl
