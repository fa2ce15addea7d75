// What the object tree costs: a scene at rest, one that moves, copies, and routines.

#include "engine/scene/Scenes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <benchmark/benchmark.h>

namespace {
class Part : public Component {
 public:
  int number = 0;
  std::string text = "Play";
  Ref<SceneObject> other;
};

DESCRIBE_AS("SceneBench.Part", Part, Component) {
  FIELDS(number, text, other);
}

// `count` objects in rows of ten below the root, each with a component.
void Fill(SceneObject* root, int count) {
  SceneObject* row = root;
  for (int i = 1; i < count; ++i) {
    SceneObject* made = SceneObject::Make("Part", i % 10 == 1 ? root : row);
    made->Add<Part>()->other = root;
    if (i % 10 == 1) row = made;
  }
}

SceneObject* FreshScene(int count) {
  World::Reset();
  SceneObject* root = SceneObject::Make("Root");
  Fill(root, count);
  World::Frame(0.01);
  World::Frame(0.01);
  return root;
}

Routine Blink() {
  for (;;) co_await NextFrame();
}
}  // namespace

static void TreeStill(benchmark::State& state) {
  FreshScene(2000);
  for (auto _ : state) World::Frame(0.001);
}
BENCHMARK(TreeStill);

static void TreeMoving(benchmark::State& state) {
  FreshScene(2000);
  std::vector<SceneObject*> all;
  for (Part* part : Scenes::FindAll<Part>()) all.push_back(part->object());
  float at = 0;
  for (auto _ : state) {
    ++at;
    for (SceneObject* object : all) object->SetPosition({at, 1});
    for (SceneObject* object : all) {
      const Matrix* world = &object->world();
      benchmark::DoNotOptimize(world);
    }
    World::Frame(0.001);
  }
}
BENCHMARK(TreeMoving);

static void TreeOneMoves(benchmark::State& state) {
  SceneObject* one = FreshScene(2000)->child(7);
  float at = 0;
  for (auto _ : state) {
    one->SetPosition({++at, 1});
    const Matrix* world = &one->child(0)->world();
    benchmark::DoNotOptimize(world);
  }
}
BENCHMARK(TreeOneMoves);

static void CopyTreeOf100(benchmark::State& state) {
  World::Reset();
  SceneObject* original = SceneObject::MakeTemplate("Template");
  Fill(original, 100);
  for (auto _ : state) {
    SceneObject* copy = SceneObject::Copy(original);
    state.PauseTiming();
    copy->Destroy();
    World::Frame(0.001);
    state.ResumeTiming();
  }
  original->DestroyNow();
}
BENCHMARK(CopyTreeOf100);

static void FrameWith200Routines(benchmark::State& state) {
  SceneObject* root = FreshScene(10);
  for (int i = 0; i < 200; ++i) root->child(0)->Get<Part>()->StartRoutine(Blink());
  for (auto _ : state) World::Frame(0.001);
}
BENCHMARK(FrameWith200Routines);
