/*
 * Enters the block puzzle into the shared frame through static objects whose constructors do the
 * registering. They name the game's own classes, the builder of each scene, a part of the lobby's
 * stage and a step that works on the server's balances. Nothing here calls them by name; the
 * lambdas run when the frame asks for them.
 */
#include "games/blocks/Timberlyn.h"

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "games/blocks/GYQBehaviors.h"
#include "games/blocks/econ/SlabwiseEconConfig.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "net/ServerCommands.h"
#include "ui/audio/WGMusicController.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/StageScenes.h"

namespace Tessarock {

static const GameTypes::Entry timberlyn({
    .id = GameId::Timberlyn,
    .player = GameTypes::Make<Player, SlabwisePlayer>,
    .econ = GameTypes::Make<GameEcon, SlabwiseGameEcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, GYQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, GYQMetaGameBeavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, GYQHackBehavior>,
    .configure =
        [](AppConfigs& configs) {
          // The new config is built from the one in place, which must therefore exist. It is read
          // before the assignment replaces it.
          configs.econConfig = std::make_shared<SlabwiseEconConfig>(*configs.econConfig);
        },
});

static void BuildGame(std::string_view stage) {
  // Challenge and Zen differ just in the stage they name. The lobby builds its stage directly and
  // so does not start the level music.
  BuildStage(SceneType::Game, stage);
  WGMusicController::PlayForLevel();
}

static const GameScene lobby(kTimberlyn, kLobbyScene,
                             [] { BuildStage(SceneType::Lobby, "BlocksLobby"); });
static const GameScene challenge(kTimberlyn, kChallengeScene, [] { BuildGame("BlocksChallenge"); });
static const GameScene zen(kTimberlyn, kZenScene, [] { BuildGame("BlocksZen"); });
static const StagePart motto(kTimberlyn, StagePart::Motto, 0, "games/blocks/lobby/Motto");

static const Step<Json&> lives(kTimberlyn, ServerCommands::Balances(), 0, [](Json& balances) {
  // Read when the step runs, so the reply carries the balance of that moment.
  balances.Set("lives", SlabwisePlayer::Instance()->livesBalance);
});

}  // namespace Tessarock
