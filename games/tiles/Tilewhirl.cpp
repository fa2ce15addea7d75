// The letter-tile game: words are traced over a grid, and tiles leave when no word needs them.

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/econ/EconConfig.h"
#include "games/tiles/ZVTBehaviors.h"
#include "games/tiles/ZVTGameEcon.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/StageScenes.h"

namespace KVQ::Tilewhirl {

static constexpr Games kTiles{GameId::Tilewhirl};

static const GameTypes::Entry tilewhirl({
    .id = GameId::Tilewhirl,
    .econ = GameTypes::Make<GameEcon, ZVTGameEcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, ZVTGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, ZVTMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, ZVTHackBehavior>,
    .configure = [](AppConfigs& configs) { configs.econConfig->DefaultNoAdsPackagePrice = 2.99f; },
});

static const GameScene level(kTiles, "Game", [] { BuildStage(SceneType::Game, "Tiles"); });
static const StagePart motto(kTiles, StagePart::Motto, 0, "games/tiles/Motto");

}  // namespace KVQ::Tilewhirl
