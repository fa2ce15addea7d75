/*
 * Keeps a list of observing components for each name and delivers a notice by calling the function
 * of that name across the observer's whole object. Post walks the list and hands each object to
 * Send, which asks the type of each living component whether it has such a function. Whoever is
 * called may register or forget observers meanwhile, so gaps in a list are closed only while no
 * delivery is under way.
 */
#include "engine/scene/Notices.h"

#include "engine/data/Lasting.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <map>
#include <vector>

// Those registered for one name. While notices are delivered, a removed one leaves an empty place,
// so that none is skipped.
struct Observers {
  std::vector<Ref<Component>> list;
  int delivering = 0;

  void Tidy() {
    if (delivering == 0) std::erase_if(list, [](const auto& observer) { return !observer; });
  }
};

static Lasting<std::map<std::string, Observers, std::less<>>> AllObservers;

static const ResetWith reset([] { AllObservers().clear(); });

void Notices::Observe(Component* observer, std::string_view name) {
  Observers& observers = AllObservers()[std::string(name)];
  observers.Tidy();
  auto& list = observers.list;
  if (std::find(list.begin(), list.end(), observer) == list.end()) list.push_back(observer);
}

void Notices::Forget(Component* observer, std::string_view name) {
  const auto found = AllObservers().find(name);
  if (found == AllObservers().end()) return;
  auto& list = found->second.list;
  // Overwrites the entry instead of erasing it, since Post may be walking this list by index.
  std::replace(list.begin(), list.end(), Ref<Component>(observer), Ref<Component>());
  found->second.Tidy();
}

void Notices::Post(std::string_view name, Notice* notice) {
  const auto found = AllObservers().find(name);
  if (found == AllObservers().end()) return;
  Observers& observers = found->second;
  const std::string function(name);  // the caller's text may change while it is delivered

  ++observers.delivering;
  std::vector<SceneObject*> reached;  // an object with two observers is told once
  // By index, with the size read anew each round: an observer that registers may make the vector
  // move its storage.
  for (size_t i = 0; i < observers.list.size(); ++i) {
    Component* observer = observers.list[i];
    if (!observer || std::find(reached.begin(), reached.end(), observer->object()) != reached.end())
      continue;
    reached.push_back(observer->object());
    Send(observer->object(), function, notice);
  }
  --observers.delivering;
  observers.Tidy();
}

bool Notices::Send(SceneObject* object, std::string_view name, Notice* notice) {
  bool called = false;
  // A copy, so that a called function may change the object's components without upsetting this
  // loop.
  const std::vector<Component*> components = object->components();
  for (Component* component : components) {
    if (!component->alive()) continue;
    const Type& type = Type::OfComponent(*component);
    if (!type.HasFunction(name)) continue;
    Guard::Run(component, [&] { type.Call(type.RecordOf(component), name, notice); });
    called = true;
  }
  return called;
}
