/*
 * Makes the picture-pair game known to the app through static objects, set up without any call
 * from elsewhere: the entry with factories for its econ and behaviors, its level scene and its
 * motto.
 */
#include "games/pairs/Pairsnap.h"

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/econ/EconConfig.h"
#include "games/pairs/PSQBehaviors.h"
#include "games/pairs/data/PSQEcon.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/StageScenes.h"

namespace KVQ::Pairsnap {

static const GameTypes::Entry pairsnap({
    .id = GameId::Pairsnap,
    .econ = GameTypes::Make<GameEcon, PSQGameEcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, PSQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, PSQMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, PSQHackBehavior>,
    .configure =
        [](AppConfigs& configs) {
          configs.econConfig->CreditPackMultiplier = 5;
          // The same price stands at id_removeAds1 in PSQPackageDefinitions; changing one does not
          // change the other.
          configs.econConfig->DefaultNoAdsPackagePrice = 2.99f;
        },
});

static const GameScene level(kPairsnap, "Game", [] { BuildStage(SceneType::Game, "Pairs"); });
static const StagePart motto(kPairsnap, StagePart::Motto, 0, "games/pairs/Motto");

}  // namespace KVQ::Pairsnap
