// The forest game: a word game whose letters pay acorns, and whose acorns grow fifty forests.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/econ/EconConfig.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/GVQBehaviors.h"
#include "games/forest/model/GVQGameEcon.h"
#include "games/forest/model/GVQPlayer.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/StageScenes.h"
#include "words/streak/RewardHooks.h"

namespace Groveline {

static const GameTypes::Entry groveline({
    .id = GameId::Groveline,
    .families = {kWordGames},
    .player = GameTypes::Make<Player, GVQPlayer>,
    .econ = GameTypes::Make<GameEcon, GVQGameEcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, GVQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, GVQMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, GVQHackBehavior>,
    .configure =
        [](AppConfigs& configs) {
          configs.appConfig->gameName = "Groveline";
          configs.appConfig->deeplinkScheme = "groveline";
          configs.appConfig->Free_Android.appName = "Groveline";
          configs.appConfig->Free_Android.packageName = "games.groveline";
          // Elsewhere the gifts for a full week and month are mostly pets, which are not here.
          auto& coins = configs.econConfig->GiftRewardCoinRewardTiers;
          coins[GiftRewardSource::DailyChallenge_WeeklyReward] = {{0, {200, 250, 300}}};
          coins[GiftRewardSource::DailyChallenge_MonthlyReward] = {{0, {800, 1000, 1200}}};
        },
});

static const Answer acorns(kForestGame, PlayerHooks::Get().starsTold, [](int told) {
  return std::optional(std::max(told, App::Player()->stars()));
});
static const Answer letters(kForestGame, RewardHooks::Get().lettersPay, [] { return true; });
static const StagePart motto(kForestGame, StagePart::Motto, 0, "games/forest/Motto");
static const GameScene forest(kForestGame, "ForestScene",
                              [] { BuildStage(SceneType::Special, "Forest"); });

}  // namespace Groveline
