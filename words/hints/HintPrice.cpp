/*
 * Works out a hint's price and carries it through to payment. Of starts from the full price in the
 * economy settings, then takes off what applies to this kind of hint at this moment, noting facts
 * for tracking on the way. The result is a snapshot: Text, Affords and Charge on the same object
 * use the same amount, while a new call of Of may give another one.
 */
#include "words/hints/HintPrice.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "economy/store/WGStoreProxy.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "words/board/WordRegion.h"
#include "words/challenge/WGChallengeWordsManager.h"
#include "words/flow/LevelCounters.h"
#include "words/hints/HintHooks.h"
#include "words/levels/GameLevel.h"

#include <algorithm>

static Decimal FullPrice(HintKind kind) {
  const GameEcon& econ = *App::getGameEcon();
  switch (kind) {
    case HintKind::Picker:
      return econ.HintPickerCost;
    case HintKind::Mega:
      return econ.HintMEGACost;
    default:
      return econ.HintCost;
  }
}

// By the level in play: the player's choice counts from the next level on.
static bool PlaysChallengingLevel() {
  const WordRegion* const board = WordRegion::instance();
  return board && board->gameLevel && board->gameLevel->isChallengingLevel;
}

HintPrice HintPrice::Of(HintKind kind) {
  // Indexed by the value of HintKind, so the order must match the enum: Regular, Picker, Mega.
  static constexpr const char* kSources[] = {"Hint", "Picker Hint", "Mega Hint"};
  HintPrice hint{kind,
                 {FullPrice(kind), CurrencyType::credits, kSources[static_cast<size_t>(kind)]}};
  hint.price.helpsIn = LevelCounters::Key();
  // A mega hint keeps its full price: neither the level discount nor the hooks below reach it. The
  // level key is set before this, as it applies to all three kinds.
  if (kind == HintKind::Mega) return hint;
  if (kind == HintKind::Regular && PlaysChallengingLevel())
    hint.Lower(App::getGameEcon()->difficultySettingHintDiscount);
  const HintHooks& hooks = HintHooks::Get();
  // The discounts of other features do not count in the daily challenge. The one for challenging
  // levels, above, is independent of that.
  if (!PlayerHooks::Get().playingDailyChallenge()) hooks.discounts.Run(hint);
  auto* const challenge = WGChallengeWordsManager::Instance();
  if (WGChallengeWordsManager::IsFeatureUnlocked() && challenge && challenge->IsPlaying())
    hint.price.facts.Set("Challenge Level Hint", true);
  return hint;
}

void HintPrice::Lower(const Decimal& discount, std::string_view reason) {
  // A negative discount would raise the price, and a zero one would leave a meaningless fact.
  if (discount <= 0) return;
  // With a price of 100, a discount of 25 leaves 75, and a further one of 90 leaves 0, not -15.
  price.amount = std::max(Decimal(0), price.amount - discount);
  if (!reason.empty()) price.facts.Set(reason, discount);
}

std::string HintPrice::Text() const {
  return AmountText(price.amount);
}

void HintPrice::Charge() const {
  price.Charge();
  // After the charge, so that the listeners hear of a hint whose price has already been charged.
  HintHooks::Get().paid.Run(*this);
}

static TrackerPurchasePoints PointOf(HintKind kind) {
  using enum TrackerPurchasePoints;
  if (kind == HintKind::Picker) return Game_HPK_OOC;
  if (kind == HintKind::Mega) return Game_HMG_OOC;
  // Only the regular hint distinguishes category packs.
  return BehaviorHooks::Get().playingCategoryPack() ? Game_Hint_Categories_OOC : Game_Hint_OOC;
}

bool HintPrice::Affords() const {
  return WGStoreProxy::Affords(price, PointOf(kind), {.starterPackFirst = kind != HintKind::Mega});
}
