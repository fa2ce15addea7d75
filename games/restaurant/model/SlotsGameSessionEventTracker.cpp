#include "games/restaurant/model/SlotsGameSessionEventTracker.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/scenes/SceneDictator.h"
#include "engine/scene/World.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/model/LDQPlayer.h"
#include "net/tracking/TrackerManager.h"

namespace Larderlux {

using This = SlotsGameSessionEventTracker;
static const GameManager<This> manager(kRestaurantGame, "SlotsGameSessionEventTracker", 0);

static struct {
  int totalSpinBets = 0, totalSpins = 0;
  int firstSpinBet = 0, lastSpinBet = 0;
  Decimal coinsEarned;
} visit;
static const ResetWith reset([] { visit = {}; });

void This::InitKestrelSingleton() {
  SceneDictator& scenes = *SceneDictator::Instance();
  scenes.OnSceneLoaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Game) SessionStarted();
  });
  scenes.OnSceneUnloaded.Add(this, [this](SceneType scene) {
    if (scene == SceneType::Game) SessionComplete();
  });
}

void This::AddSpinBet(int spinBet) {
  visit.totalSpinBets += spinBet;
  ++visit.totalSpins;
  if (visit.firstSpinBet == 0) visit.firstSpinBet = spinBet;
  visit.lastSpinBet = spinBet;
}

void This::AddCoins(const Decimal& coins) {
  visit.coinsEarned += coins;
}

float This::averageSpinBet() {
  if (visit.totalSpins == 0) return 0;
  return static_cast<float>(visit.totalSpinBets) / static_cast<float>(visit.totalSpins);
}

void This::SessionStarted() {
  visit = {};
}

void This::SessionComplete() {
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
