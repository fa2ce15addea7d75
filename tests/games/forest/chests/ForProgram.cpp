/*
 * Registers one prize for the shared test that breaks off the game after a win: a forced raid card
 * is drawn from a chest and must still be among the cards left, which Concat writes as "True".
 */
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace forestWon({
    "games/forest",
    GameId::Groveline,
    60,
    WonAndPaidTest::Break::kBack,
    [](WonAndPaidTest& player) {
      player.Do(R"(forest {"forest": 6})");
      auto& chests = *Groveline::GVQMysteryChestManager::Instance();
      chests.Hack_ForceRewardRaid();
      chests.GetRandomRewardForChest({Groveline::GVQWordChestType::Bronze}, true);
    },
    [](WonAndPaidTest&) {
      const auto left = Groveline::GVQMysteryChestManager::CardsLeft();
      return Concat(Groveline::HasReward(left, Groveline::GVQRewardType::Raid));
    },
    "True",
});
