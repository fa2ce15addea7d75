/*
 * Ties the game to the shared app through static objects: an entry that pairs each shared base
 * with the game's own class, the builder of the Game scene, and a step that adds to the server's
 * balances. No other line here names them.
 */
#include "games/rescue/Pawlexa.h"

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/econ/EconConfig.h"
#include "common/Localization.h"
#include "games/rescue/PWQBehaviors.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "net/ServerCommands.h"
#include "ui/stage/StageScenes.h"

namespace Pawlexa {

static const GameTypes::Entry pawlexa({
    .id = GameId::Pawlexa,
    .player = GameTypes::Make<Player, PWQPlayer>,
    .econ = GameTypes::Make<GameEcon, PWQGameEcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, PWQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, PWQMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, PWQHackBehavior>,
    .configure = [](AppConfigs& configs) { configs.econConfig->DefaultNoAdsPackagePrice = 2.99f; },
});

static const GameScene level(kPawlexa, "Game", [] { BuildStage(SceneType::Game, "Rescue"); });

// The balance is read when the step runs, not when it is constructed.
static const Step<Json&> pawlexaLives(kPawlexa, ServerCommands::Balances(), 0, [](Json& balances) {
  balances.Set("lives", PWQPlayer::Instance()->livesBalance);
});

// Just the count 1 takes the singular, so 0 gives "Pets" as 2 does.
std::string PetsWord(int count) {
  return count == 1 ? Localization::Localize("pwq_pet", "Pet")
                    : Localization::Localize("pwq_pets", "Pets");
}

}  // namespace Pawlexa
