#pragma once
// How a field's value is read from text, written as text and copied: one ValueType for each C++
// type that fields may have. Whatever has ToText and FromText (see engine/data/Text.h) works by
// itself: numbers, texts, named enumerations, Decimal, and any asset whose module gives it these
// two functions. References are found by name in the tree that the template builds.

#include "engine/data/GeometryText.h"
#include "engine/data/Names.h"
#include "engine/data/Text.h"
#include "engine/scene/Component.h"

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

class SceneObject;

// Who became whom while a tree is copied, so that references inside it turn to the copies. Whoever
// copies adds every object and component as its copy is made, then copies the fields of each:
//   Type::OfComponent(*original).CopyFields(*original, *copy, copies);
class CopyMap {
 public:
  void Add(const Object* original, Object* copy) { copies_[original] = copy; }
  // The original itself when it stands outside the copied tree.
  template <class T>
  T* Of(T* original) const {
    const auto found = copies_.find(original);
    return found == copies_.end() ? original : static_cast<T*>(found->second);
  }

 private:
  std::unordered_map<const Object*, Object*> copies_;
};

struct ValueType {
  enum Kind {
    kPlain,      // read and written as text
    kReference,  // to an object or component; `refer` sets it
    kEvent,      // "ObjectPath.Function": the listener that the template adds
    kList,       // a vector: commas part the values in text
  };
  Kind kind = kPlain;
  std::string (*write)(const void* value) = nullptr;
  // False when the text does not fit. References and events need a tree to search: none here.
  bool (*read)(std::string_view text, void* value) = nullptr;
  void (*copy)(const void* from, void* to, const CopyMap& copies) = nullptr;

  // kReference: false when the object does not carry what the field wants.
  bool (*refer)(void* value, SceneObject* object) = nullptr;

  // kEvent: false when the target has no such function.
  bool (*listen)(void* event, Component* target, std::string_view function) = nullptr;

  // kList
  const ValueType* item = nullptr;
  size_t (*count)(const void* list) = nullptr;
  void (*resize)(void* list, size_t count) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;
};

// Specialised for values that are more than text; `Make()` gives the ValueType.
template <class V>
struct ValueTraits;

template <class V>
const ValueType& ValueTypeOf() {
  static const ValueType type = ValueTraits<V>::Make();
  return type;
}

// ---- plain values ----

template <class V>
concept TextValue = requires(const V& value, V& read, std::string_view text) {
  { ToText(value) } -> std::convertible_to<std::string>;
  { FromText(text, read) } -> std::same_as<bool>;
};

template <class V>
struct ValueTraits {
  static_assert(TextValue<V>, "fields of this type need ToText and FromText (or ENUM_NAMES)");
  static ValueType Make() {
    ValueType type;
    type.write = [](const void* value) -> std::string {
      return ToText(*static_cast<const V*>(value));
    };
    type.read = [](std::string_view text, void* value) {
      return FromText(text, *static_cast<V*>(value));
    };
    type.copy = [](const void* from, void* to, const CopyMap&) {
      *static_cast<V*>(to) = *static_cast<const V*>(from);
    };
    return type;
  }
};

// A template to make copies of, given by its resource path.
template <>
struct ValueTraits<SceneObject*> {
  static ValueType Make();
};

// ---- references ----

const std::vector<Component*>& ComponentsOf(const SceneObject* object);
std::string PathOf(const SceneObject* object);  // empty for none

template <class T>
struct ValueTraits<Ref<T>> {
  static ValueType Make() {
    ValueType type;
    type.kind = ValueType::kReference;
    type.write = [](const void* value) { return PathOf(Referred(value)); };
    type.read = [](std::string_view, void*) { return false; };
    type.copy = [](const void* from, void* to, const CopyMap& copies) {
      T* original = static_cast<const Ref<T>*>(from)->get();
      *static_cast<Ref<T>*>(to) = original ? copies.Of(original) : nullptr;
    };
    type.refer = [](void* value, SceneObject* object) {
      T* found = On(object);
      if (found) *static_cast<Ref<T>*>(value) = found;
      return found != nullptr;
    };
    return type;
  }

 private:
  static SceneObject* Referred(const void* value) {
    T* referred = static_cast<const Ref<T>*>(value)->get();
    if constexpr (std::is_same_v<T, SceneObject>) {
      return referred;
    } else {
      return referred ? referred->object() : nullptr;
    }
  }
  static T* On(SceneObject* object) {
    if constexpr (std::is_same_v<T, SceneObject>) {
      return object;
    } else {
      for (auto* component : ComponentsOf(object))
        if (T* fits = As<T>(component)) return fits;
      return nullptr;
    }
  }
};

// ---- events ----

// A listener that a template gave to an event: a function by name on a component. Copies get it
// too, unlike listeners added by code.
class NamedListener {
 public:
  NamedListener(const void* event, Component* target, std::string_view function);
  template <class... Args>
  void operator()(Args&&...) const {
    Call();
  }

  static std::string Write(const void* event);  // "Menu.Close, Menu.Save"
  // Gives the copied event the same listeners, by `listen` of its type.
  static void Copy(const void* from, void* to, const ValueType& type, const CopyMap& copies);
  static bool HasFunction(const Component* target, std::string_view function);

 private:
  void Call() const;
  std::shared_ptr<struct Wire> wire_;
};

template <class... Args>
struct ValueTraits<Event<Args...>> {
  static ValueType Make() {
    ValueType type;
    type.kind = ValueType::kEvent;
    type.write = NamedListener::Write;
    type.read = [](std::string_view, void*) { return false; };
    type.copy = [](const void* from, void* to, const CopyMap& copies) {
      NamedListener::Copy(from, to, ValueTypeOf<Event<Args...>>(), copies);
    };
    type.listen = [](void* event, Component* target, std::string_view function) {
      if (!NamedListener::HasFunction(target, function)) return false;
      static_cast<Event<Args...>*>(event)->Add(target, NamedListener(event, target, function));
      return true;
    };
    return type;
  }
};

// ---- lists ----

std::string WriteList(const ValueType& list, const void* value);
bool ReadList(const ValueType& list, std::string_view text, void* value);

template <class V>
struct ValueTraits<std::vector<V>> {
  static_assert(!std::is_same_v<V, bool>, "a vector of bools has no single values");
  static ValueType Make() {
    using List = std::vector<V>;
    ValueType type;
    type.kind = ValueType::kList;
    type.write = [](const void* value) { return WriteList(ValueTypeOf<List>(), value); };
    type.read = [](std::string_view text, void* value) {
      return ReadList(ValueTypeOf<List>(), text, value);
    };
    type.copy = [](const void* from, void* to, const CopyMap& copies) {
      const List& original = *static_cast<const List*>(from);
      List& copy = *static_cast<List*>(to);
      copy.resize(original.size());
      for (size_t i = 0; i < original.size(); ++i)
        ValueTypeOf<V>().copy(&original[i], &copy[i], copies);
    };
    type.item = &ValueTypeOf<V>();
    type.count = [](const void* list) { return static_cast<const List*>(list)->size(); };
    type.resize = [](void* list, size_t count) { static_cast<List*>(list)->resize(count); };
    type.at = [](void* list, size_t index) -> void* { return &(*static_cast<List*>(list))[index]; };
    return type;
  }
};
