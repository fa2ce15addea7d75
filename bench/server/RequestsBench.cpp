// What 1,000 updates of a player cost the frames of a game: the time that the main thread spends on
// sending and receiving, in all frames together and in the worst one, beside the time until the
// last answer.
#include "engine/net/Http.h"
#include "server/GameServer.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <chrono>
#include <filesystem>
#include <thread>

namespace {

constexpr int kRequests = 1000, kPerFrame = 10;

void PlayerUpdates(benchmark::State& state) {
  using Clock = std::chrono::steady_clock;
  const auto seconds = [](Clock::duration span) {
    return std::chrono::duration<double>(span).count();
  };
  const std::string folder = std::filesystem::temp_directory_path() / "requests-bench";
  GameServer server({.data = folder, .settings = "server/data"});
  const std::string body =
      "{\"user\": {\"level\": \"5\", \"challenge_data\": \"" + std::string(4000, 'x') + "\"}}";
  double worst = 0, all = 0;
  for (auto _ : state) {
    int sent = 0, answered = 0;
    const Clock::time_point first = Clock::now();
    while (answered < kRequests) {
      const Clock::time_point start = Clock::now();
      for (int i = 0; i < kPerFrame && sent < kRequests; ++i, ++sent) {
        Http::Send({.url = server.Url("/api/users/me"),
                    .method = "PUT",
                    .headers = {{"Content-Type", "application/json"}},
                    .body = body},
                   [&](const HttpAnswer& answer) { answered += answer.ok(); });
      }
      Http::Deliver();
      const double frame = seconds(Clock::now() - start);
      worst = std::max(worst, frame);
      all += frame;
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    state.SetIterationTime(seconds(Clock::now() - first));
  }
  state.counters["worst frame, ms"] = worst * 1000;
  state.counters["a request, us"] = all * 1e6 / kRequests / double(state.iterations());
  Http::Reset();
  std::filesystem::remove_all(folder);
}
BENCHMARK(PlayerUpdates)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
