#include "words/completion/ChapterReward.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "words/completion/CompletionHooks.h"
#include "words/flow/FlowHooks.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/GameplayMode.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

static ChapterReward paid;
static const ResetWith reset([] { paid = {}; });

// The richer the player, the fewer.
static const Step usualCoins(kWordGames, AppConfigs::Defaults(), 0, [](AppConfigs& configs) {
  configs.econConfig->GiftRewardCoinRewardTiers[GiftRewardSource::ChapterReward] = {
      {0, {30, 35, 40}},   {30, {20, 25, 30}}, {60, {15, 20, 25}},
      {120, {10, 15, 20}}, {350, {5, 10, 15}}, {500, {3, 5, 7}},
  };
});

// ---- what has ended ----

static int PlayerLevel() {
  return MetaGame().PlayerLevel();
}

bool ChapterReward::ChapterEnded() {
  switch (PlayingLevel::CurrentGameplayMode()) {
    case GameplayMode::NormalProgression:
      return ChapterBookLogic::ShowChapterComplete(PlayerLevel());
    case GameplayMode::CategoryPacks: {
      const auto* const packs = LevelHooks::Get().categoryPacks();
      return packs && packs->chapterComplete();
    }
    default:  // a challenge leaves the player where he was
      return false;
  }
}

bool ChapterReward::HasOwnReward() {
  if (!ChapterEnded()) return false;
  if (PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks)
    return LevelHooks::Get().categoryPacks()->packComplete();
  return CompletionHooks::Get().library() && ChapterBookLogic::ShowBookComplete(PlayerLevel());
}

// ---- paying ----

static Decimal DrawCoins() {
  const GiftTable<GiftRewardTier>& table = App::getGameEcon()->GiftRewardCoinRewardTiers();
  const auto tiers = table.find(GiftRewardSource::ChapterReward);
  if (tiers == table.end() || tiers->second.empty()) return 0;
  const GiftRewardTier* reached = nullptr;
  for (const GiftRewardTier& tier : tiers->second)
    if (tier.threshold <= CurrencyController::GetBalance()) reached = &tier;
  const std::vector<int>& amounts = (reached ? *reached : tiers->second.back()).rewards;
  if (amounts.empty()) return 0;
  const Decimal factor(App::getGameEcon()->ChapterClearedRewardMulitplier);
  return (factor * Random().Pick(amounts)).Truncate();
}

static void Credit(const Decimal& coins, std::string_view source) {
  if (coins > 0) CurrencyController::CreditBalance(coins, source);
}

static void Pay() {
  paid = {};
  if (!ChapterReward::ChapterEnded() || ChapterReward::HasOwnReward()) return;
  const CompletionHooks& hooks = CompletionHooks::Get();
  if (hooks.gifts()) {
    hooks.gifts()->grant();
  } else {
    Credit(paid.coins = DrawCoins(), "Chapter Complete");
  }
  if (const auto* const event = hooks.RunningBonus(); event && event->joined())
    Credit(paid.bonus = event->coins(), event->source());
}

static const Step pay(kWordGames, FlowHooks::Get().levelCompleted, FlowHooks::kGifts,
                      [](MainController&) { Pay(); });

const ChapterReward& ChapterReward::Paid() {
  return paid;
}
