// The goals hear of what a tester grants on the player's page.

#include "app/behavior/MetaGameBehavior.h"
#include "debug/pages/DebugOptions_Player.h"
#include "features/goals/WGChallengeController.h"

// Passes the granted amount on to the goals. Without a controller there is nobody to tell, and the
// step does nothing.
static const Step apples(kWordGames, DebugOptions_Player::hooks().applesChanged, 20,
                         [](int amount) {
                           if (WGChallengeController::InstanceExists())
                             WGChallengeController::Instance()->OnSecondaryCurrencyGained(amount);
                         });

// Returns true once the goal is completed, and false with nothing done where the game has no
// challenges.
static const Answer extraWords(kWordGames, DebugOptions_Player::hooks().completeExtraWordsGoal, [] {
  if (!MetaGame().supportsChallenges()) return false;
  WGChallengeController::Instance()->CompleteChallenge(static_cast<int>(ChallengeType::ExtraWords));
  return true;
});
