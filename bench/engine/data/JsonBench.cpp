// Reading and writing a text as long as what the server sends about a player.

#include "engine/data/Json.h"
#include "engine/data/Text.h"

#include <benchmark/benchmark.h>

namespace {

std::string PlayerText() {
  std::string events;
  for (int i = 0; i < 300; ++i)
    events += Concat(i ? ", " : "", R"({"name": "event )", i,
                     R"(", "active": true, "prize": 12.50, "levels": [1, 2, 3, )", i, "]}");
  return R"({"id": "a1b2", "credits": 1200.10, "name": "Zoë", "events": [)" + events + "]}";
}

void ReadJson(benchmark::State& state) {
  const std::string text = PlayerText();
  for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(text));
  state.SetBytesProcessed(state.iterations() * std::ssize(text));
}
BENCHMARK(ReadJson)->Unit(benchmark::kMicrosecond);

void AskJson(benchmark::State& state) {
  const Json player = Json::Parse(PlayerText()).value();
  for (auto _ : state) {
    int sum = 0;
    for (const Json& event : player["events"]) sum += event["levels"][3].Int();
    benchmark::DoNotOptimize(sum);
  }
}
BENCHMARK(AskJson)->Unit(benchmark::kMicrosecond);

void WriteJson(benchmark::State& state) {
  const Json player = Json::Parse(PlayerText()).value();
  for (auto _ : state) benchmark::DoNotOptimize(player.Write());
}
BENCHMARK(WriteJson)->Unit(benchmark::kMicrosecond);

}  // namespace
