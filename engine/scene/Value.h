#pragma once
// How a field's value is read from text, written as text and copied: one ValueType for each C++
// type that fields may have. Numbers, bools, texts and whatever else has ToText and FromText (see
// engine/data/Text.h) work by themselves. References are found by name in the tree that the
// template builds; assets by their path.

#include "engine/data/Names.h"
#include "engine/data/Text.h"
#include "engine/scene/Callback.h"

#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class SceneObject;

struct ValueType {
  enum Kind {
    kPlain,      // read and written as text
    kReference,  // to an object or component; `refer` sets it, `referred` tells it
    kEvent,      // "ObjectPath.Function": the listener that the template adds
    kList,       // a vector: commas part the values in text
  };
  Kind kind = kPlain;
  std::string (*write)(const void* value) = nullptr;
  bool (*read)(std::string_view text, void* value) = nullptr;
  void (*copy)(const void* from, void* to) = nullptr;

  // kReference: false when the object does not carry what the field wants.
  bool (*refer)(void* value, SceneObject* object) = nullptr;
  SceneObject* (*referred)(const void* value) = nullptr;  // none when unset
  // Which component of the object it is, so that a copy refers to the same one.
  void (*remap)(const void* from, void* to, SceneObject* originalObject,
                SceneObject* copy) = nullptr;

  // kEvent
  void (*listen)(void* event, Component* target, std::string_view function) = nullptr;

  // kList
  const ValueType* item = nullptr;
  size_t (*count)(const void* list) = nullptr;
  void (*resize)(void* list, size_t count) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;
};

// Specialised for special kinds of values in Value.cpp's neighbours; `Make()` gives the ValueType.
template <class V>
struct ValueTraits;

template <class V>
const ValueType& ValueTypeOf() {
  static const ValueType type = ValueTraits<V>::Make();
  return type;
}
