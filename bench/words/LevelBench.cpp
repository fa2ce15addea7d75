// How many levels and crossword layouts are made in a second, with the words of the real game.

#include "app/App.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Content.h"
#include "engine/scene/World.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/crossword/CrosswordGenerator.h"

#include <benchmark/benchmark.h>

namespace {

using GameNames = WordGames::GameNames;

// The game has to be set before the parser's instance is asked for. The fixed seed gives each run
// the same draws, so that two runs can be compared.
LXZDataParser& Generator(GameNames game) {
  const LogCapture noScreenForPictures;
  World::Reset();
  Content::Open();
  App::SetGame(game);
  Random().Seed(1);
  return *LXZDataParser::Instance();
}

void MakeLevels(benchmark::State& state, GameNames game) {
  LXZDataParser& generator = Generator(game);
  DynamicLevelBuildParams params;
  params.levelWordLength = static_cast<int>(state.range(0));
  // The capture inside Generator ended when that returned, so the loop needs its own.
  const LogCapture quiet;
  for (auto _ : state) benchmark::DoNotOptimize(generator.BuildDynamicLevel(params));
  // One item a turn: the library divides by the time and reports levels per second.
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK_CAPTURE(MakeLevels, List, GameNames::Emberlin)->Arg(6)->Arg(7);
BENCHMARK_CAPTURE(MakeLevels, Crossword, GameNames::Pocketril)->Arg(6)->Arg(7);

void LayOutCrossword(benchmark::State& state) {
  const CrosswordGenerator::Words words = {"DEN", "DIN", "DINE", "DING",  "DINGY",  "DENY",
                                           "DYE", "END", "NINE", "DYING", "ENDING", "DENYING"};
  Random().Seed(1);
  CrosswordGenerator generator;
  // Counts the layouts that placed all twelve words. Divided by the turns it becomes a share: 900
  // whole layouts in 1,000 turns are told as 0.9.
  int whole = 0;
  for (auto _ : state) {
    generator.Generate(words, 12, 12);
    whole += generator.usedAllWords();
  }
  state.SetItemsProcessed(state.iterations());
  state.counters["whole"] = static_cast<double>(whole) / static_cast<double>(state.iterations());
}
BENCHMARK(LayOutCrossword);

}  // namespace
