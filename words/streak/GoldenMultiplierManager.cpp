/*
 * Keeps the multiplier for streak apples, sells the next step of it and pays the multiplied apples
 * at the end of a level. When a game scene loads, the manager hooks itself to the board, whose
 * level events reset the invitation and trigger the payment. A purchase takes its price from a
 * table built when first needed, stores the new multiplier with the player and posts
 * MULTI_UPDATED, so that views read the value again.
 */
#include "words/streak/GoldenMultiplierManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/scenes/SceneDictator.h"
#include "economy/golden/GoldenHooks.h"
#include "engine/data/Log.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "words/board/WordRegion.h"
#include "words/difficulty/DifficultySettingManager.h"
#include "words/levels/GameLevel.h"
#include "words/streak/GoldenMultiplierEcon.h"
#include "words/streak/WGGoldenMultiplierFlyout.h"

#include <algorithm>
#include <cmath>

static const GameManager<GoldenMultiplierManager> goldenMultiplierManager(kWordGames,
                                                                          "GoldenMultiplier", 35);
static const Answer inForce(kWordGames, GoldenHooks::Get().multiplierInForce,
                            &GoldenMultiplierManager::InThisGame);

static const Step goldenMultiplierTold(
    kWordGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
      const GoldenMultiplierManager* const now = GoldenMultiplierManager::Instance();
      if (!now || !GoldenMultiplierManager::InThisGame()) return;
      // The first fact is the base multiplier alone, the second includes the bonuses of ticket and
      // difficulty.
      facts.Set("Golden Multiplier", now->GetCurrentBaseMultiplier());
      facts.Set("Total Multiplier", now->GetCurrentGoldenMultiplier());
    });

// Multipliers have one decimal place.
static int Tenths(float multiplier) {
  // Whole tenths can serve as map keys and be compared exactly, which sums of floats can't: 1.1 +
  // 0.1 may miss 1.2 slightly but still gives 12.
  return static_cast<int>(std::nearbyint(multiplier * 10));
}
static float Rounded(float multiplier) {
  return static_cast<float>(Tenths(multiplier)) / 10;
}

static void TellViews(Component* sender) {
  NotificationCenter::DefaultCenter()->PostNotification(sender,
                                                        GoldenMultiplierManager::MULTI_UPDATED);
}

// More than a question: in a game that doesn't support the multiplier it destroys the manager's
// object. True also means that Instance() isn't null, and callers use it without checking.
bool GoldenMultiplierManager::IsAvaialable() {
  GoldenMultiplierManager* const now = Instance();
  if (!now) return false;
  if (MetaGame().SupportsGoldenMultiplierManager()) return GoldenMultiplierEcon::Get().gm_enabled;
  now->object()->Destroy();
  return false;
}

bool GoldenMultiplierManager::InThisGame() {
  return MetaGame().SupportsGoldenMultiplierManager() && GoldenMultiplierEcon::Get().gm_enabled;
}

// ---- with the level ----

void GoldenMultiplierManager::InitKestrelSingleton() {
  if (SceneDictator* const scenes = SceneDictator::Instance())
    scenes->OnSceneLoaded.Add(this, &GoldenMultiplierManager::OnSceneLoaded);
}

void GoldenMultiplierManager::OnSceneLoaded(SceneType type) {
  WordRegion* const board = WordRegion::instance();
  // The level actions need a board, so other scenes are passed over.
  if (type != SceneType::Game || !board || !IsAvaialable()) return;
  board->addOnLevelLoadedAction(this, &GoldenMultiplierManager::OnLevelLoaded);
  board->addOnLevelCompleteAction(this, &GoldenMultiplierManager::OnLevelComplete);
}

void GoldenMultiplierManager::OnLevelLoaded(const std::shared_ptr<GameLevel>&) {
  hasShownTooltipThisLevel = false;
  TellViews(nullptr);
}

void GoldenMultiplierManager::CurrentLevelWordStreaked(int currentStreak) {
  // Compared in tenths, so that a rounding error in the float doesn't count as a purchase.
  const bool boughtNone = Tenths(GetCurrentBaseMultiplier()) ==
                          Tenths(GoldenMultiplierEcon::Get().gm_defaultMultiplier);
  if (currentStreak < STREAK_TOOLIP || !boughtNone || hasShownTooltipThisLevel) return;
  MetaGameBehavior& game = MetaGame();
  auto* const invitation = game.ShowPanelryMonolith<WGGoldenMultiplierFlyout>();
  if (!invitation) return;
  invitation->PlayCompleteFlyout();
  // Set only once the panel has opened, so a failed attempt is repeated with the next streak.
  hasShownTooltipThisLevel = true;
}

void GoldenMultiplierManager::OnLevelComplete(const std::shared_ptr<GameLevel>& level) {
  if (!IsAvaialable()) return;
  const int apples = level->goldenApplesStreaks;
  const auto times = [apples](float multiplier) { return multiplier * static_cast<float>(apples); };
  // With 20 apples and a total of 1.5 this gives 30. The facts then report a base award of 20 and
  // a bonus of 10.
  const int bonus = static_cast<int>(std::nearbyint(times(GetTotalMultipliers())));
  // Kept for the level-complete popup. It is the whole payment, not just the part above the base
  // award.
  currentLevelCompleteBonus = bonus;

  Json facts;
  facts.Set("Base Award", apples).Set("Golden Multiplier Bonus", bonus - apples);
  // The points contain the 1 of the base award, so 1.5 is reported as half of the apples.
  if (const float points = GetCurrentBonusFromDifficulty(); points > 0)
    facts.Set("Challenge Bonus", times(points - 1));
  if (const float points = GetCurrentBonusFromSubs(); points > 0)
    facts.Set("Golden Ticket Bonus", times(points - 1));
  Rewards::Give("golden_plain", bonus, {"Gameplay", "Golden Multiplier", facts});
}

// ---- the multiplier ----

float GoldenMultiplierManager::GetCurrentBaseMultiplier() const {
  const float bought = App::Player()->properties->GoldenMultiplier;
  // A negative value stands for no purchase, and the default applies.
  return bought >= 0 ? bought : GoldenMultiplierEcon::Get().gm_defaultMultiplier;
}

float GoldenMultiplierManager::GetCurrentBonusFromSubs() const {
  return GoldenHooks::Get().ticketPoints();
}

float GoldenMultiplierManager::GetCurrentBonusFromDifficulty() const {
  return DifficultySettingManager::GetCurrentPointMultiplier();
}

float GoldenMultiplierManager::GetTotalMultipliers() const {
  // The bonuses are added, not multiplied, and count only by what they have above 1: a base of 1.2
  // with 2 for the ticket and 1.5 for the difficulty gives 1.2 + 1 + 0.5 = 2.7. A bonus below 1
  // takes nothing away.
  return Rounded(GetCurrentBaseMultiplier() + std::max(GetCurrentBonusFromSubs() - 1, 0.f) +
                 std::max(GetCurrentBonusFromDifficulty() - 1, 0.f));
}

float GoldenMultiplierManager::GetMultiplierIncrement() const {
  return GoldenMultiplierEcon::Get().gm_multiplierIncrement;
}

bool GoldenMultiplierManager::IsMaxGoldedMultiplier() const {
  return GetCurrentBaseMultiplier() >= GoldenMultiplierEcon::Get().gm_maxGoldenMultiplier;
}

// ---- its price ----

void GoldenMultiplierManager::PopulateMultiplierCosts() {
  // Each key is the multiplier that the player has, and its value is the price of the step after
  // it. With the default increment of 0.1 the table runs from 1.0 to 100.1, just past the default
  // maximum of 100.
  constexpr int kSteps = 992;
  const GoldenMultiplierEcon& econ = GoldenMultiplierEcon::Get();
  multiplierCosts.clear();
  float price = econ.gm_defaultMultiplierCost, multiplier = Rounded(econ.gm_defaultMultiplier);
  for (int i = 0; i < kSteps; ++i) {
    // With the defaults the first price is 100 + 1 = 101 for key 10. The next adds 1.1 to the
    // power of 1.15, about 1.12, and is rounded to 102 for key 11. Each price builds on the
    // rounded one before.
    price = std::nearbyint(price + std::pow(multiplier, econ.gm_costIncrementCoefficient));
    multiplierCosts[Tenths(multiplier)] = price;
    multiplier = Rounded(multiplier + econ.gm_multiplierIncrement);
  }
}

float GoldenMultiplierManager::GetNextCost() {
  const GoldenMultiplierEcon& econ = GoldenMultiplierEcon::Get();
  const int current = Tenths(GetCurrentBaseMultiplier());
  // True before the first use, and when either multiplier doesn't lie on the steps of the table.
  if (!multiplierCosts.contains(Tenths(econ.gm_defaultMultiplier)) ||
      !multiplierCosts.contains(current)) {
    Log::Warning("GoldenMultiplierManager: Recalculating Cost Econ");
    PopulateMultiplierCosts();
  }
  // A multiplier between two steps pays the price of the next higher one: with an increment of 0.2
  // the keys are 10, 12, 14, so a player at 1.1 pays what key 12 says.
  const auto next = multiplierCosts.lower_bound(current);
  if (next != multiplierCosts.end() && next->first > 0) {
    if (next->first != current)
      Log::Warning("GoldenMultiplierManager: currentMuliplier not in econ");
    return next->second;
  }
  // Reached when the multiplier is above the last key of the table.
  Log::Error("GoldenMultiplierManager: Error Calculating Next Cost, using default cost");
  return econ.gm_defaultMultiplierCost;
}

bool GoldenMultiplierManager::PurchaseMultiplier() {
  const float bought = Rounded(GetCurrentBaseMultiplier() + GetMultiplierIncrement());
  const Price price{static_cast<int>(GetNextCost()), CurrencyType::goldenCurrency,
                    "Golden Multiplier",
                    Json().Set("Multiplier Purchased", Concat("multiplier ", bought))};
  const Ledger::Once goesWithTheMultiplier;
  // A refused charge leaves the multiplier as it was, and nobody is told.
  if (!price.Charge()) return false;
  PlayerProperties& player = *App::Player()->properties;
  // Stored before the views are told, because they answer by reading the multiplier back from
  // these properties.
  player.GoldenMultiplier = bought;
  player.Save(true);
  TellViews(this);
  PlayerHooks::Get().profileChanged.Run(true);
  return true;
}
