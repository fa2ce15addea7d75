// Changing the bet rolls twenty sessions within one frame, which has 8 ms. The worst case is the
// dearest restaurant, no coins, the lowest bet and more spins than anyone holds.

#include "app/App.h"
#include "engine/data/Log.h"
#include "engine/play/Content.h"
#include "engine/scene/World.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/odds/LDQSlotMachine.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace {

using namespace Larderlux;

void RestaurantBetChange(benchmark::State& state) {
  World::Reset();
  Content::Open();
  Log::SetLevel(LogLevel::Error);
  App::SetGame(GameId::Larderlux);
  LDQPlayer& player = *LDQPlayer::Instance();
  player.MoveTo(60);
  player.SetCredits(0);
  player.spins = static_cast<int>(state.range(0));
  SceneObject* const home = SceneObject::Make("Managers");
  home->Add<LDQSlotMachine>();
  LDQManager* const slot = home->Add<LDQManager>();

  std::clock_t slowest = 0;
  for (auto _ : state) {
    slot->SetSpinBet(BetLadder::kRungs - 1);
    const std::clock_t start = std::clock();
    slot->IncreaseSpinBet();  // round to the lowest
    slowest = std::max(slowest, std::clock() - start);
  }
  state.counters["slowest_ms"] = 1000.0 * double(slowest) / CLOCKS_PER_SEC;
}
BENCHMARK(RestaurantBetChange)
    ->Arg(50)
    ->Arg(20'000)
    ->Arg(1'000'000'000)
    ->Unit(benchmark::kMillisecond);

}  // namespace
