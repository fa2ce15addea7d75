// What the phrase game does within one frame: reading its list, laying out its longest phrase, and
// a hint with the save that follows it. Each has 8 ms.

#include "app/App.h"
#include "engine/data/Log.h"
#include "engine/play/Content.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Row.h"
#include "games/phrases/level/SWQDataParser.h"
#include "games/phrases/screen/SWQAnswerDisplay.h"

#include <benchmark/benchmark.h>

namespace {

// Each benchmark of the phrase game calls this first. The world is reset and the content opened
// before the game is chosen, and only then is the level's state made. PhrasesReadList needs just
// that setup and drops the state.
SWQGameplayState LongPhrase() {
  World::Reset();
  Content::Open();
  App::SetGame(GameId::Saywheel);
  Log::SetLevel(LogLevel::Error);
  return SWQGameplayState::Of({.phrase = "EVERY CLOUD HAS A SILVER LINING"}, 0, 100);
}

void PhrasesReadList(benchmark::State& state) {
  LongPhrase();
  // Fetched once ahead of the loop, so that only the parsing is timed.
  const std::string text = Resources::Text("game/Saywheel/Levels/Standard/SWQLevels_en").value();
  for (auto _ : state) benchmark::DoNotOptimize(SWQDataParser::ParseRawText(text));
}
BENCHMARK(PhrasesReadList)->Unit(benchmark::kMicrosecond);

void PhrasesMakeBoard(benchmark::State& state) {
  const SWQGameplayState level = LongPhrase();
  const LogCapture noScreenForPictures;
  auto* const board = SceneObject::Make("Board")->Add<SWQAnswerDisplay>();
  board->tileMoldkit = Resources::Template("games/phrases/screen/tile");
  board->wordRowMoldkit = Resources::Template("games/phrases/screen/row");
  board->wordRowParent = board->object();
  board->labelClue = board->object()->Add<Label>();
  board->object()->Add<Column>();
  // The same board is set up again and again, so every turn but the first meets one that already
  // holds a phrase.
  for (auto _ : state) board->Setup(level);
}
BENCHMARK(PhrasesMakeBoard)->Unit(benchmark::kMicrosecond)->Iterations(200);

// The state is made once and kept through all turns: the first Reveal meets an untouched phrase,
// the later ones a phrase in which E was asked for before.
void PhrasesHint(benchmark::State& state) {
  SWQGameplayState level = LongPhrase();
  for (auto _ : state) {
    benchmark::DoNotOptimize(level.Reveal(U'E'));
    benchmark::DoNotOptimize(level.IsCurrentDisplayCorrectAnswer());
    benchmark::DoNotOptimize(level.Serialize());
  }
}
BENCHMARK(PhrasesHint)->Unit(benchmark::kMicrosecond);

}  // namespace
