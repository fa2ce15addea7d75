/*
 * Enters the base for kAllGames and tells solvers when to leave a step to the presses.
 */
#include "debug/bot/AutopilotGameplay.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Random.h"

namespace quorvale::Autopilot {

static const AutopilotGameplay::Entry<AutopilotGameplay> entry(kAllGames);

bool AutopilotGameplay::BeyondLevelsToTest() const {
  // LevelsToTest itself is still within the test: 130 makes 131 the first beyond.
  return App::Player()->level() > LevelsToTest;
}

bool AutopilotGameplay::Wanders() const {
  return BeyondLevelsToTest() && Random().Chance(0.3);
}

}  // namespace quorvale::Autopilot
