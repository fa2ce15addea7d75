/*
 * Settles the end of a chapter as a step of level completion: Pay checks whether one ended, grants
 * a gift or draws coins, and then tries the event's bonus. The outcome stays in `paid`, so that
 * the popup shows the amounts that were drawn. A bonus can also follow later, when the player
 * joins from the popup or by a purchase; awaitsBonus and chapterWithBonus keep the chapter for
 * that, and both ways end in PayOnce.
 */
#include "words/completion/ChapterReward.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SettledIds.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/econ/GiftRewardData.h"
#include "app/player/Ledger.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "economy/purchases/PurchaseExtra.h"
#include "engine/scene/World.h"
#include "words/completion/CompletionHooks.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/levels/ChapterBookLogic.h"
#include "words/levels/GameLevel.h"
#include "words/levels/GameplayMode.h"
#include "words/levels/LevelHooks.h"
#include "words/levels/PlayingLevel.h"

static ChapterReward& paid = PerWorld();
static Ref<MainController> awaitsBonus;  // the level that ended the chapter, until that is paid
static std::string chapterWithBonus;     // an id for it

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
  // The pack hook needs no null check here: in this mode ChapterEnded is true only if it exists.
  if (PlayingLevel::CurrentGameplayMode() == GameplayMode::CategoryPacks)
    return LevelHooks::Get().categoryPacks()->packComplete();
  // Without a library there is no book to win, so the last chapter of one pays like the others.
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
  // Fractions are dropped: 25 coins at a factor of 1.5 give 37.
  return (factor * coins).Truncate();
}

static void Pay(MainController& level) {
  paid = {};
  if (!ChapterReward::ChapterEnded()) return;
  chapterWithBonus = level.gameLevel->IdOfPrizes();
  const CompletionHooks& hooks = CompletionHooks::Get();
  // Read before anything is paid, as the counter is set back to it below.
  const Decimal before = CurrencyController::GetBalance();
  const bool hasOwn = ChapterReward::HasOwnReward();  // but events add to every chapter
  // A gift replaces the coins, and paid.coins then stays 0. A chapter with a reward of its own
  // gets coins only if the factor is not 1: at 1 it gets nothing here, at 2 it gets a doubled
  // draw.
  if (!hasOwn && hooks.gifts()) {
    hooks.gifts()->grant();
  } else if (!hasOwn || App::getGameEcon()->ChapterClearedRewardMulitplier != 1) {
    paid.coins = DrawCoins();
    if (paid.coins > 0) Rewards::Give("credits", paid.coins, {"Chapter Complete"});
  }
  // Must be set before PayBonus, which does nothing without it.
  awaitsBonus = &level;
  ChapterReward::PayBonus();
  // The level's counter grows when the player collects what he has won; beside a book he does not.
  auto* const counter = level.coinStatViewAnim();
  if (!hasOwn && counter) counter->Set(before);
}

static const Step pay(kWordGames, FlowHooks::Get().levelCompleted, 40, &Pay);

// ---- the share of an event ----

static const SettledIds chaptersWithPaidBonus("chapter_bonuses_paid", 20);

// Holds the chapter, the amount and the tracking name, so PayOnce needs neither the event nor the
// level when a purchase arrives late.
static Json BonusOf(const CompletionHooks::ChapterBonus& event) {
  return Json()
      .Set("chapter", chapterWithBonus)
      .Set("coins", event.coins())
      .Set("tracked_as", event.trackedAs());
}

static void PayOnce(const Json& bonus) {
  // A purchase and PayBonus can both bring the same chapter; the second finds its id taken and
  // pays nothing.
  if (!chaptersWithPaidBonus.Add(bonus["chapter"].Text())) return;
  const Decimal coins = bonus["coins"].Decimal();
  const Ledger::Once once(Concat("bonus of ", bonus["chapter"].Text()));
  Rewards::Give("credits", coins,
                {"Chapter Complete", {}, Json().Set(bonus["tracked_as"].Text(), coins)});
}

void ChapterReward::PayBonus() {
  const auto* const event = CompletionHooks::Get().RunningBonus();
  // Leaves awaitsBonus set while the player has not joined, so a later call can still pay.
  if (!awaitsBonus || !event || !event->joined()) return;
  // Noted even if PayOnce then declines because a purchase has paid already: the panel needs the
  // amount to show and count it.
  paid.bonus = event->coins();
  PayOnce(BonusOf(*event));
  awaitsBonus = nullptr;
}

// Who joins by a purchase from the chapter's card gets it whenever that arrives.
static Json BonusFor(const PurchaseModel& purchase) {
  const auto* const event = CompletionHooks::Get().RunningBonus();
  return awaitsBonus && event && event->isJoinedBy(purchase) ? BonusOf(*event) : Json();
}
static const PurchaseExtra chapterBonus(kWordGames, "chapter_bonus", {BonusFor, PayOnce});

const ChapterReward& ChapterReward::Paid() {
  return paid;
}
