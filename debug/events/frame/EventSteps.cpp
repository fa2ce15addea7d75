// Events count the levels that a tester adds on the player's page.

#include "debug/pages/DebugOptions_Player.h"
#include "events/frame/WordGameEventsController.h"

static const Step levels(kAllGames, DebugOptions_Player::hooks().levelsAdded, 0, [](int levels) {
  if (auto* const events = WordGameEventsController::Instance()) events->HackAddLevels(levels);
});
