#include "engine/scene/Value.h"

#include "engine/data/Lasting.h"
#include "engine/scene/Resources.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"

// ---- plain values ----

std::string ToText(const Curve& curve) {
  return Join(curve.points(), ", ");
}

bool FromText(std::string_view text, Curve& curve) {
  std::vector<Vec2> points;
  if (!ValueTypeOf<std::vector<Vec2>>().read(text, &points)) return false;
  const auto later = [](Vec2 a, Vec2 b) { return a.x > b.x; };
  if (std::adjacent_find(points.begin(), points.end(), later) != points.end()) return false;
  curve = Curve(std::move(points));
  return true;
}

ValueType ValueTraits<SceneObject*>::Make() {
  ValueType type;
  type.write = [](const void* value) {
    return Resources::PathOf(*static_cast<SceneObject* const*>(value));
  };
  type.read = [](std::string_view text, void* value) {
    SceneObject* found = text.empty() ? nullptr : Resources::Template(text);
    if (found || text.empty()) *static_cast<SceneObject**>(value) = found;
    return found || text.empty();
  };
  type.copy = [](const void* from, void* to, const CopyMap&) {
    *static_cast<SceneObject**>(to) = *static_cast<SceneObject* const*>(from);
  };
  return type;
}

// ---- references ----

const std::vector<Component*>& ComponentsOf(const SceneObject* object) {
  return object->components();
}

std::string PathOf(const SceneObject* object) {
  return object ? object->Path() : "";
}

// ---- events ----

// What a template connected. Known by the address of the event for as long as it listens, so that
// copies of the event can be connected alike.
struct Wire {
  using Table = std::unordered_map<const void*, std::vector<Wire*>>;
  static inline Lasting<Table> All;  // listeners may outlive any static variable

  Wire(const void* event, Component* target, std::string_view function)
      : event(event), target(target), function(function) {
    All()[event].push_back(this);
  }
  ~Wire() {
    const auto wires = All().find(event);
    std::erase(wires->second, this);
    if (wires->second.empty()) All().erase(wires);
  }

  const void* event;
  Ref<Component> target;
  std::string_view function;  // as the type of the target keeps it
};

static std::vector<Wire*> WiresOf(const void* event) {
  const auto found = Wire::All().find(event);
  return found == Wire::All().end() ? std::vector<Wire*>() : found->second;
}

NamedListener::NamedListener(const void* event, Component* target, std::string_view function)
    : wire_(std::make_shared<Wire>(event, target,
                                   Type::OfComponent(*target).FunctionName(function))) {}

bool NamedListener::HasFunction(const Component* target, std::string_view function) {
  return Type::OfComponent(*target).HasFunction(function);
}

void NamedListener::Call() const {
  const Type& type = Type::OfComponent(*wire_->target);
  type.Call(type.RecordOf(wire_->target), wire_->function);
}

std::string NamedListener::Write(const void* event) {
  std::vector<std::string> calls;
  for (const Wire* wire : WiresOf(event))
    if (wire->target) calls.push_back(Concat(PathOf(wire->target->object()), ".", wire->function));
  return Join(calls, ", ");
}

void NamedListener::Copy(const void* from, void* to, const ValueType& type, const CopyMap& copies) {
  for (const Wire* wire : WiresOf(from))
    if (wire->target) type.listen(to, copies.Of(wire->target.get()), wire->function);
}

// ---- lists ----

std::string WriteList(const ValueType& list, const void* value) {
  std::vector<std::string> items;
  for (size_t i = 0; i < list.count(value); ++i)
    items.push_back(list.item->write(list.at(const_cast<void*>(value), i)));
  return Join(items, ", ");
}

bool ReadList(const ValueType& list, std::string_view text, void* value) {
  const auto items = Trim(text).empty() ? std::vector<std::string>() : Split(text, ",");
  list.resize(value, items.size());
  for (size_t i = 0; i < items.size(); ++i) {
    if (list.item->read(Trim(items[i]), list.at(value, i))) continue;
    list.resize(value, 0);
    return false;
  }
  return true;
}
