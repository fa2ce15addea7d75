// Frames of a screen with 50 rows of 39 things in a column: at rest, with one thing that grows and
// shrinks, and with a thing in each row that does.

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/layout/Row.h"

#include <benchmark/benchmark.h>

namespace {

void LayOut(benchmark::State& state) {
  World::Reset();
  SceneObject* const column = SceneObject::Make("Column");
  column->SetSize({1080, 1920});
  column->Add<Column>()->SetSpacing(2);
  std::vector<SceneObject*> rows;
  for (int i = 0; i < 50; ++i) {
    rows.push_back(SceneObject::Make("Row", column));
    rows.back()->SetSize({1080, 30});
    rows.back()->Add<Row>()->SetSpacing(2);
    for (int j = 0; j < 39; ++j) SceneObject::Make("Thing", rows.back())->SetSize({20, 20});
  }
  World::Frame(0.01);
  const auto changing = static_cast<size_t>(state.range(0));
  float width = 20;
  for (auto _ : state) {
    width = 41 - width;
    for (size_t i = 0; i < changing; ++i) rows[i]->child(0)->SetSize({width, 20});
    World::Frame(0.01);
  }
  World::Reset();
}
BENCHMARK(LayOut)->ArgName("changing")->Arg(0)->Arg(1)->Arg(50)->Unit(benchmark::kMicrosecond);

}  // namespace
