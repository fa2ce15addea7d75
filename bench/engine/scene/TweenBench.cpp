#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"

#include <benchmark/benchmark.h>

namespace {

// A frame with 2,000 tweens, and one that moves the same objects without any.
void MoveObjects(benchmark::State& state) {
  const bool tweens = state.range(0);
  std::vector<SceneObject*> objects;
  for (int i = 0; i < 2000; ++i) objects.push_back(SceneObject::Make("Tile"));
  if (tweens)
    for (SceneObject* object : objects) Tween::Move(object, {500, 500}, 1e6f);
  World::Frame(0.01);
  float x = 0;
  for (auto _ : state) {
    if (!tweens)
      for (SceneObject* object : objects) object->SetPosition({x += 1, 5});
    World::Frame(0.01);
  }
  World::Reset();
}
BENCHMARK(MoveObjects)->ArgName("tweens")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void StartAndKillTweens(benchmark::State& state) {
  SceneObject* object = SceneObject::Make("Tile");
  for (auto _ : state) {
    for (int i = 0; i < 100; ++i) Tween::Move(object, {500, 500}, 1);
    Tween::KillAll(object);
    World::Frame(0.01);
  }
  World::Reset();
}
BENCHMARK(StartAndKillTweens)->Unit(benchmark::kMicrosecond);

}  // namespace
