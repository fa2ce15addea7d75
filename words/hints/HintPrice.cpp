#include "words/hints/HintPrice.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "common/AmountText.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "words/board/WordRegion.h"
#include "words/challenge/WGChallengeWordsManager.h"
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
  HintPrice price{.kind = kind, .coins = FullPrice(kind)};
  if (kind == HintKind::Mega) return price;
  if (kind == HintKind::Regular && PlaysChallengingLevel())
    price.Lower(App::getGameEcon()->difficultySettingHintDiscount);
  const HintHooks& hooks = HintHooks::Get();
  if (!PlayerHooks::Get().playingDailyChallenge()) hooks.discounts.Run(price);
  auto* const challenge = WGChallengeWordsManager::Instance();
  if (WGChallengeWordsManager::IsFeatureUnlocked() && challenge && challenge->IsPlaying())
    price.facts.Set("Challenge Level Hint", true);
  return price;
}

void HintPrice::Lower(const Decimal& discount, std::string_view reason) {
  if (discount <= 0) return;
  coins = std::max(Decimal(0), coins - discount);
  if (!reason.empty()) facts.Set(reason, discount);
}

std::string HintPrice::Text() const {
  return AmountText(coins);
}

bool HintPrice::Affordable() const {
  return CurrencyController::GetBalance() >= coins;
}

void HintPrice::Charge() const {
  static constexpr std::string_view kSources[] = {"Hint", "Picker Hint", "Mega Hint"};
  CurrencyController::DebitBalance(coins, kSources[static_cast<size_t>(kind)], facts);
  HintHooks::Get().paid.Run(*this);
}

static TrackerPurchasePoints PointOf(HintKind kind) {
  using enum TrackerPurchasePoints;
  if (kind == HintKind::Picker) return Game_HPK_OOC;
  if (kind == HintKind::Mega) return Game_HMG_OOC;
  return BehaviorHooks::Get().playingCategoryPack() ? Game_Hint_Categories_OOC : Game_Hint_OOC;
}

void HintPrice::OfferCoins() const {
  if (kind == HintKind::Mega)
    return WGStoreProxy::Open(PointOf(kind), {.outOf = CurrencyType::credits});
  WGStarterPackController::OfferCoins(PointOf(kind));
}
