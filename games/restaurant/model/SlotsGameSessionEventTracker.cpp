/*
 * Collects the bets and coins of one stay in the Game scene and sends them as a single tracking
 * event. Loading the scene clears the figures, AddSpinBet and AddCoins add to them, and unloading
 * reports them. The figures lie outside the class, so the static methods and the scene handlers
 * share them.
 */
#include "games/restaurant/model/SlotsGameSessionEventTracker.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/scenes/SceneDictator.h"
#include "engine/scene/World.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "net/tracking/TrackerManager.h"

namespace Larderlux {

static const GameManager<SlotsGameSessionEventTracker> slotsGameSessionEventTrackerManager(
    kRestaurantGame, "SlotsGameSessionEventTracker", 0);

static struct {
  int totalSpinBets = 0, totalSpins = 0;
  int firstSpinBet = 0, lastSpinBet = 0;
  Decimal coinsEarned;
}& visit = PerWorld();

void SlotsGameSessionEventTracker::InitKestrelSingleton() {
  SceneDictator& scenes = *SceneDictator::Instance();
  scenes.OnSceneLoaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Game) SessionStarted();
  });
  scenes.OnSceneUnloaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Game) SessionComplete();
  });
}

void SlotsGameSessionEventTracker::AddSpinBet(int spinBet) {
  visit.totalSpinBets += spinBet;
  ++visit.totalSpins;
  // Zero means that no bet has been noted yet, so bets must not be zero. After bets of 3, 5 and 10
  // the first is 3, the last 10, the sum 18 and the average 6.
  if (visit.firstSpinBet == 0) visit.firstSpinBet = spinBet;
  visit.lastSpinBet = spinBet;
}

void SlotsGameSessionEventTracker::AddCoins(const Decimal& coins) {
  visit.coinsEarned += coins;
}

float SlotsGameSessionEventTracker::averageSpinBet() {
  if (visit.totalSpins == 0) return 0;
  // Both sides are converted first, since dividing the integers would drop the fraction: 7 over 2
  // spins is 3.5.
  return static_cast<float>(visit.totalSpinBets) / static_cast<float>(visit.totalSpins);
}

void SlotsGameSessionEventTracker::SessionStarted() {
  visit = {};
}

void SlotsGameSessionEventTracker::SessionComplete() {
  // The figures are not cleared here; they stay readable until the next SessionStarted. The spins
  // are the player's balance at the moment of leaving, not a figure of the visit.
  App::Tracker()->track("Slot Game Session Complete",
                        Json()
                            .Set("Avg Spin Bet", averageSpinBet())
                            .Set("Coins Earned", visit.coinsEarned)
                            .Set("Current Spins", LDQPlayer::Instance()->spins)
                            .Set("Ending Spin Bet", visit.lastSpinBet)
                            .Set("Paid Spins", visit.totalSpins)
                            .Set("Starting Spin Bet", visit.firstSpinBet));
}

}  // namespace Larderlux
