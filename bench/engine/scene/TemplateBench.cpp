#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <benchmark/benchmark.h>

namespace {

// As many fields as a label or a button has.
struct Part : Component {
  std::string text;
  Color color;
  Vec2 place;
  float size = 0;
  int kind = 0;
  bool touch = false;
  Ref<Part> next;
  Event<> clicked;
  void Click() {}
};

DESCRIBE_AS("TemplateBench.Part", Part, Component) {
  FIELDS(text, color, place, size, kind, touch, next, clicked);
  FUNCTIONS(Click);
}

// 100 objects with two components each, all connected.
std::string Text() {
  std::string text = "<object name=\"Root\">";
  for (int i = 0; i < 99; ++i)
    text += Format(
        "<object name=\"O{}\" at=\"{} 5\" size=\"90 40\">"
        "<TemplateBench.Part text=\"A text of some length {}\" color=\"#ff8800\" next=\"O{}\"/>"
        "<TemplateBench.Part size=\"3\" clicked=\"O{}.Click\"/></object>",
        i, i, i, 98 - i, i);
  return text + "</object>";
}

void ReadTemplate(benchmark::State& state) {
  const std::string text = Text();
  for (auto _ : state) {
    Templates::Read(text, "bench")->Destroy();
    state.PauseTiming();
    World::Frame(0);
    state.ResumeTiming();
  }
}
BENCHMARK(ReadTemplate)->Unit(benchmark::kMicrosecond);

void CopyTemplate(benchmark::State& state) {
  SceneObject* original = Templates::Read(Text(), "bench");
  for (auto _ : state) {
    SceneObject* copy = SceneObject::Copy(original);
    state.PauseTiming();
    copy->Destroy();
    World::Frame(0);
    state.ResumeTiming();
  }
  original->Destroy();
  World::Reset();
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

}  // namespace
