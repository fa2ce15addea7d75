// Word Jumble's levels, through the level table and beyond its end. Any word can be put in order,
// so a level is solvable when it has its words.

#include "bench/minigames/Levels.h"
#include "minigames/jumble/WordJumbleLevel.h"

using namespace KVQ::Minigames::WordJumble;

static void MinigameJumbleLevels(benchmark::State& state) {
  OpenMinigameContent();
  SceneObject* const holder = SceneObject::Make("Jumble");
  holder->SetActive(false);
  WordJumbleDataParser& data = *holder->Add<WordJumbleDataParser>();
  data.wordData = "minigames/jumble/words";
  data.perLevelDataFile = "minigames/jumble/levels";
  holder->SetActive(true);
  MeasureLevels(
      state, [&](int number) { return data.getLevel(number); },
      [](const WordJumbleLevel& level) { return level.levelWords.size() >= 2; });
}
BENCHMARK(MinigameJumbleLevels)->Iterations(kBenchLevels)->Unit(benchmark::kMicrosecond);
