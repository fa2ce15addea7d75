// Feeds made-up texts to the template reader, then copies and shows what came out. Built and run by
// tools/fuzz/templates/run.

#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"

namespace {

// Holds plain values, a list, references, a bare pointer and an event, so that one component takes
// the reader through many kinds of field.
struct Thing : Component {
  void Act() {}
  int number = 0;
  Color color;
  Curve curve;
  std::vector<Vec2> points;
  Ref<Thing> other;
  std::vector<Ref<SceneObject>> objects;
  SceneObject* row = nullptr;
  Event<int> event;
};

DESCRIBE(Thing, Component) {
  REQUIRED(other);
  FIELDS(number, color, curve, points, objects, row, event);
  FUNCTIONS(Act);
}

}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  Log::SetLevel(LogLevel::Silent);
  Resources::AddRoot("tools/fuzz/templates/pieces");
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const char* data, size_t size) {
  std::vector<TemplateFault> faults;
  if (SceneObject* read = Templates::Read({data, size}, "fuzz", &faults)) {
    SceneObject* copy = SceneObject::Copy(read);
    // Firing the event on the copy, and a frame after it, runs what the text has hooked up and not
    // just the reading of it.
    for (Thing* thing : copy->GetAllBelow<Thing>()) thing->event(1);
    World::Frame(0.01);
    copy->Destroy();
    read->Destroy();
  }
  // Also reached when nothing was read, so that no input leaves objects behind for the next one.
  World::Reset();
  return 0;
}
