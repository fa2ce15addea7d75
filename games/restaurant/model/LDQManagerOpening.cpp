// The opening is played in one go: who leaves in the middle of it starts again.

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Ledger.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"

namespace Larderlux {

// Decides when the opening is over, rolls an unfinished one back to its start, skips it, and pays
// the welcome bonus that follows. Spins given while it runs are also counted in Prefs under this
// key, because a restart wipes LDQProgress and has to add them back. Restart and skip both pass
// through ShowNewProfile, which announces the new state and saves it.
static constexpr std::string_view kSpinsToKeep = "ldq_opening_spins_kept";

// The guest name and avatar are filled in first, so the sendProfile hook finds them set.
static void ShowNewProfile() {
  LDQManager::player()->FillInGuestProfile();
  RestaurantHooks::Get().sendProfile.Run();
  for (const std::string_view notice : {"OnStarsUpdated", "OnSpinAmountUpdate"})
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, notice);
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  PlayerHooks::Get().profileChanged.Run(false);
  LDQManager::player()->SaveState();
}

bool LDQManager::IsGameStartFtuxFinished() {
  return player()->IsCompleteFTUX(LDQFTUXType::complete_ftux_9);
}

void LDQManager::GiveSpins(int amount, std::string_view source) {
  // Gifts add up: 20 and then 30 spins leave 50 here, and a restart then begins with 8 + 50 = 58.
  if (!IsGameStartFtuxFinished()) Prefs::SetInt(kSpinsToKeep, Prefs::GetInt(kSpinsToKeep) + amount);
  if (LDQManager* const manager = Instance()) return manager->AwardSpins(amount, source, false);
  player()->spins += amount;  // a purchase that is made good while the game still starts
  player()->SaveState();
}

// Bought coins are the first to be spent, so what a buyer has built comes back as coins.
static Decimal BoughtCoins(const LDQPlayer& me) {
  Decimal coins = me.properties->CreditsPurchased();
  if (me.num_purchase == 0) return coins;
  // Finished restaurants count in full, the current one up to its stage. At level 3 and stage 2
  // this adds the total cost of levels 1 and 2, then stages 0 and 1 of level 3.
  for (int level = 1; level < me.level(); ++level)
    coins += LDQGameEconHelper::GetLDQLevelDef(level).TotalBuildCost();
  for (int stage = 0; stage < me.restaurantMapData.CurrentRestaurantStage(true); ++stage)
    coins += LDQGameEconHelper::GetLDQLevelDef(me.level()).getBuildCost(stage);
  return coins;
}

void LDQManager::RestPlayerDataOnIncompletedFTUX() {
  LDQPlayer& me = *player();
  // Has to come before the reset, since it reads the level and the map that are replaced below.
  const Decimal bought = BoughtCoins(me);
  SpinResult.reset();
  ForgetPendingPayout();
  Prefs::DeleteKey(LDQRestaurantManager::kLastLevelDateKey);
  RestaurantHooks::Get().openingRestarts.Run();
  RestaurantHooks::Get().resetServerProfile.Run();

  // This replaces the LDQProgress part only. Level, credits and stars lie outside it and need
  // their own calls below.
  static_cast<LDQProgress&>(me) = {};
  me.spins += Prefs::GetInt(kSpinsToKeep);
  me.totalSpinned = 0;
  me.MoveTo(1);
  me.SetCredits(MetaGame().PlayerInitialCoins() + bought);
  me.properties->SetCreditsPurchased(bought);
  me.SetStars(MetaGame().PlayerInitialGoldenCurrency());
  SetSpinBet(0);
  UpdateSpinRechargeLPN();
  RecalcSession();
  ShowNewProfile();
}

// The slot screen offers the welcome bonus when it has loaded.
void LDQManager::SkipFTUX() {
  constexpr int kCoinsAfterOpening = 597'000;
  LDQPlayer& me = *player();
  RestaurantHooks::Get().ftuxUsed.Run(false);
  RestaurantHooks::Get().resetServerProfile.Run();
  for (int step = 1; step <= static_cast<int>(LDQFTUXType::complete_ftux_9); ++step)
    me.tutorialCompleted |= 1 << step;
  me.spins = 0;
  me.totalSpinned = GameStartFtuxLength;
  me.shields = 1;
  me.SetLevel(1);
  // Tops up and never takes away: 100,000 coins get 497,000 more, while 600,000 stay as they are.
  if (me.credits() < kCoinsAfterOpening)
    Rewards::Give("credits", Decimal(kCoinsAfterOpening) - me.credits(), {"FTUX hack"});
  // The level was set without MoveTo, so this fits the map to level 1 before its first object is
  // marked as built.
  me.LocalDataIntegrityCheck();
  me.restaurantMapData.GetRestaurantData()->front().status = MapItem::kBuilt;
  me.SetStars(1);
  ShowNewProfile();
  MetaGame().LoadScene(SceneType::Game, true);
}

bool LDQManager::IsWelcomeBonusDue() {
  return player()->totalSpinned >= GameStartFtuxLength &&
         !player()->IsCompleteFTUX(LDQFTUXType::WelcomeBonus_16);
}

void LDQManager::AwardWelcomeBonus() {
  if (player()->IsCompleteFTUX(LDQFTUXType::WelcomeBonus_16)) return;
  // Marked and saved before anything is paid, so a second call, even in a later run, returns above
  // without paying.
  player()->CompleteFTUX(LDQFTUXType::WelcomeBonus_16);
  const Ledger::Once once("welcome bonus");
  CurrencyController::CreditBalance(1'000'000, {}, {}, true);
  AwardSpins(50, {}, false);
  RestaurantHooks::Get().spinsGained.Run(0, false);
}

}  // namespace Larderlux
