// The forest game: a word game whose letters pay acorns, and whose acorns grow fifty forests.

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/econ/EconConfig.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "common/Localization.h"
#include "economy/golden/GoldenHooks.h"
#include "features/gifts/GiftHooks.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/GVQBehaviors.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/model/GVQGameEcon.h"
#include "games/forest/model/GVQPlayer.h"
#include "ui/stage/StagePart.h"
#include "ui/stage/StageScenes.h"
#include "words/streak/RewardHooks.h"

namespace Groveline {

// Pairs each shared base type with the forest class that takes its place. Only factories and a
// function are handed over, so no player or economy is made while statics are being built. What
// configure changes lies in the configs it is given.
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
          // Elsewhere these gifts are mostly pets, which are not here.
          using enum GiftRewardSource;
          EconConfig& econ = *configs.econConfig;
          econ.GiftRewardCoinRewardTiers[DailyChallenge_WeeklyReward] = {{0, {100, 125, 150}}};
          econ.GiftRewardCoinRewardTiers[DailyChallenge_MonthlyReward] = {{0, {400, 500, 600}}};
          // Chapters and weekly rewards give 2, monthly ones 5. The two settings differ in kind:
          // the reward type is added to those already listed, while the amounts are replaced by a
          // list of one, which leaves nothing else to draw. Running this twice on the same config
          // would add the type twice.
          for (const auto& [gift, trees] : {std::pair(ChapterReward, 2),
                                            {DailyChallenge_WeeklyReward, 2},
                                            {DailyChallenge_MonthlyReward, 5}}) {
            econ.GiftRewardTypeChances[gift].push_back({GiftRewardType::GOLDEN_CURRENCY, 100});
            // The amount is in trees; the price of a tree is the answer to goldenUnit below.
            econ.GiftRewardGoldenCurrencyAmountChances[gift] = {{trees, 1}};
          }
        },
});

// The larger number wins: told 40 while the player has 55, it answers 55, and told 60 it answers
// 60. A count that lags behind thus never lowers what is shown.
static const Answer acorns(kForestGame, PlayerHooks::Get().starsTold, [](int told) {
  return std::optional(std::max(told, App::Player()->stars()));
});
// The streak does not multiply what a ticket adds: it doubles only what there is without one.
static const Answer ticket(kForestGame, GoldenHooks::Get().ticketCounts, [] {
  return Localization::Localize("gvq_ticket_counts", "acorns for letters");
});
static const Answer tree(kForestGame, GiftHooks::Get().goldenUnit, [] {
  // The price follows the forest being grown, so it changes with the next one. Stages count from
  // 0: with 5 stages the last is number 4. The manager must exist and the forest must have at
  // least one stage.
  const GVQForestData& forest = GVQForestManager::Instance()->CurrentForestData();
  return forest.GetGrowthCost(forest.stages - 1);  // the dearest
});
static const Answer letters(kForestGame, RewardHooks::Get().lettersPay, [] { return true; });
static const StagePart motto(kForestGame, StagePart::Motto, 0, "games/forest/Motto");
// The name must be the one GVQMetaGameBehavior gives for SceneType::Special, or loading the forest
// would ask for a scene that is not registered under it.
static const GameScene forest(kForestGame, "ForestScene",
                              [] { BuildStage(SceneType::Special, "Forest"); });

}  // namespace Groveline
