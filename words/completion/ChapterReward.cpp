#include "words/completion/ChapterReward.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/econ/GiftRewardData.h"
#include "app/player/Player.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "engine/scene/World.h"
#include "words/completion/CompletionHooks.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/GameplayMode.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

static ChapterReward paid;
static Ref<MainController> awaitsBonus;  // the level that ended the chapter, until that is paid
static const ResetWith resetChapterReward([] { paid = {}; });

// ---- what has ended ----

bool ChapterReward::ChapterEnded() {
  switch (PlayingLevel::CurrentGameplayMode()) {
    case GameplayMode::NormalProgression:
      return ChapterBookLogic::ShowChapterComplete(MetaGame().PlayerLevel());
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
  return CompletionHooks::Get().library() &&
         ChapterBookLogic::ShowBookComplete(MetaGame().PlayerLevel());
}

// ---- paying ----

static Decimal DrawCoins() {
  const GiftTable<GiftRewardTier>& table = App::getGameEcon()->GiftRewardCoinRewardTiers();
  const auto tiers = table.find(GiftRewardSource::ChapterReward);
  if (tiers == table.end()) return 0;
  const int coins = GiftRewardData::DrawFromTiers(tiers->second, CurrencyController::GetBalance());
  const Decimal factor(App::getGameEcon()->ChapterClearedRewardMulitplier);
  return (factor * coins).Truncate();
}

static void Credit(const Decimal& coins, std::string_view source) {
  if (coins > 0) CurrencyController::CreditBalance(coins, source);
}

static void Pay(MainController& level) {
  paid = {};
  if (!ChapterReward::ChapterEnded()) return;
  const CompletionHooks& hooks = CompletionHooks::Get();
  const Decimal before = CurrencyController::GetBalance();
  const bool hasOwn = ChapterReward::HasOwnReward();  // but events add to every chapter
  if (!hasOwn && hooks.gifts()) {
    hooks.gifts()->grant();
  } else if (!hasOwn) {
    Credit(paid.coins = DrawCoins(), "Chapter Complete");
  }
  awaitsBonus = &level;
  ChapterReward::PayBonus();
  // The level's counter grows when the player collects what he has won.
  if (auto* const counter = hasOwn ? nullptr : level.coinStatViewAnim()) counter->Set(before);
}

bool ChapterReward::AwaitsBonus() {
  return awaitsBonus;
}

void ChapterReward::PayBonus() {
  const auto* const event = CompletionHooks::Get().RunningBonus();
  if (!awaitsBonus || !event || !event->joined()) return;
  awaitsBonus = nullptr;
  paid.bonus = event->coins();
  event->pay();
  App::Player()->SaveState();
}

static const Step pay(kWordGames, FlowHooks::Get().levelCompleted, 40, &Pay);

const ChapterReward& ChapterReward::Paid() {
  return paid;
}
