/*
 * Turns records into JSON and back by walking the fields that their type describes. Encoding
 * writes each field by its marks, drops those to be left out and sets the rest under the key for
 * that destination; decoding looks up the same key, checks the bounds and reads the value in
 * place. ToJson and FromJson call themselves for list items and go back through Encode and Decode
 * for nested records. Components take the same path, limited to their fields marked "kept".
 */
#include "app/support/EncodableModel.h"

#include "app/support/PrettyPrint.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Lasting.h"
#include "engine/data/Log.h"
#include "net/Logger.h"

#include <cassert>
#include <cstring>
#include <map>
#include <set>
#include <typeinfo>

using Place = EncodableModel::TemplateModel;

// By the type's way of writing: the type itself has no lasting address while it is made.
static Lasting<std::map<decltype(ValueType::write), NestedModels::Cast>> Casts;

void NestedModels::Add(const ValueType& type, Cast cast) {
  Casts()[type.write] = cast;
}

// Also the test for whether a value is a record at all: null means that it is a plain value or a
// list.
EncodableModel* NestedModels::In(const ValueType& type, const void* value) {
  const auto found = Casts().find(type.write);
  return found == Casts().end() ? nullptr : found->second(const_cast<void*>(value));
}

// ---- one value ----

template <class V>
static bool Is(const ValueType& type) {
  // Compares addresses, so it relies on each type having a single description.
  return &type == &ValueTypeOf<V>();
}

// JSON has numbers and truth values of its own; everything else travels as text.
template <class... Plain>
static Json PlainToJson(const ValueType& type, const void* value) {
  Json json;
  // The fold stops at the first type that matches; the trailing "true" makes the assignment count
  // as a match whatever value was stored.
  const bool known =
      ((Is<Plain>(type) && (json = Json(*static_cast<const Plain*>(value)), true)) || ...);
  return known ? json : Json(type.write(value));
}

static Json ToJson(const ValueType& type, const void* value, Place place) {
  // Records come first, and the place goes along, so that nested ones use the keys of the same
  // destination.
  if (const EncodableModel* model = NestedModels::In(type, value)) return model->Encode(place);
  if (type.kind != ValueType::kList)
    return PlainToJson<bool, int, int64_t, float, double, Decimal, Json>(type, value);
  Json list = Json::EmptyArray();
  void* const items = const_cast<void*>(value);
  for (size_t i = 0; i < type.count(value); ++i)
    list.Add(ToJson(*type.item, type.at(items, i), place));
  return list;
}

static bool FromJson(const Json& json, const ValueType& type, void* value, Place place) {
  if (EncodableModel* const model = NestedModels::In(type, value)) {
    // Null is accepted for a nested record and leaves it as it was. Anything else that is not an
    // object does not fit.
    return json.IsObject() ? model->Decode(json, place) : json.IsNull();
  }
  // A single Json field holds an object or null: a number or text becomes null and still counts as
  // fitting.
  if (Is<Json>(type)) {
    *static_cast<Json*>(value) = json.IsObject() ? json : Json();
    return true;
  }
  if (type.kind == ValueType::kList) {
    if (!json.IsArray() && !json.IsNull()) return false;
    type.resize(value, 0);  // a record must not keep what the one in its place had before
    type.resize(value, json.size());
    bool all = true;
    for (size_t i = 0; i < json.size(); ++i) {
      // Stored directly, because the Json case above would turn numbers and texts in the list into
      // null.
      if (Is<Json>(*type.item)) {
        *static_cast<Json*>(type.at(value, i)) = json[i];
      } else {
        // FromJson stands before "&& all" so that it runs for every item: if the second of three
        // does not fit, the third is still read and the result is false.
        all = FromJson(json[i], *type.item, type.at(value, i), place) && all;
      }
    }
    return all;
  }
  if (json.IsObject() || json.IsArray()) return false;
  const std::string text = json.Text();
  return type.read(Is<Decimal>(type) ? Replace(text, ",", "") : text, value);  // "1,000" coins
}

ValueType ValueTraits<std::vector<bool>>::Make() {
  using List = std::vector<bool>;
  ValueType type;
  // Sets no item access, so the whole list goes through write and read as one text, such as
  // "[true,false]".
  type.write = [](const void* value) {
    Json list = Json::EmptyArray();
    for (const bool item : *static_cast<const List*>(value)) list.Add(item);
    return list.Write();
  };
  type.read = [](std::string_view text, void* value) {
    const Json json = Json::Parse(text).value_or(Json());
    List list;
    for (const Json& item : json) list.push_back(item.Bool());
    // Replaced only when the text was an array; otherwise the old list stays and the read fails.
    if (json.IsArray()) *static_cast<List*>(value) = std::move(list);
    return json.IsArray();
  };
  type.copy = [](const void* from, void* to, const CopyMap&) {
    *static_cast<List*>(to) = *static_cast<const List*>(from);
  };
  return type;
}

// ---- JSON text within JSON ----

static Json Folded(const Json& json) {
  // Works from the inside out: in [{"a":1},2] the object becomes text first, the 2 stays a number,
  // and then the list around them becomes text too.
  if (json.IsObject()) return json.Write();
  if (!json.IsArray()) return json;
  Json list = Json::EmptyArray();
  for (const Json& item : json) list.Add(Folded(item));
  return list.Write();
}

static Json Unfolded(const Json& json) {
  const Json inside = Json::Parse(json.Text()).value_or(Json());
  if (inside.IsObject()) return inside;
  // Returns the value as it came, not as parsed, so the text "12" stays text and does not turn
  // into a number.
  if (!inside.IsArray()) return json;
  Json list = Json::EmptyArray();
  for (const Json& item : inside) list.Add(Unfolded(item));
  return list;
}

// ---- the record ----

static const Type& TypeOf(const EncodableModel& model) {
  // Asks for the type of the actual object, so a call through the base class still finds the
  // fields of the derived record.
  const Type* const type = Type::Find(typeid(model));
  assert(type);  // the record describes itself in its .cpp
  return *type;
}

// Where the whole object begins, which is what its type counts from.
static void* RecordOf(const EncodableModel& model) {
  // A cast to void pointer gives the start of the most derived object, which can differ from the
  // address of its EncodableModel part.
  return const_cast<void*>(dynamic_cast<const void*>(&model));
}

static const std::string& KeyOf(const Field& field, Place place) {
  const bool stored = place == EncodableModel::TemplateModel::Keystash;
  const std::string* const key = stored ? field.Mark("prefs") : nullptr;
  return key ? *key : field.name();
}

// Both bounds are optional and inclusive: with "least" at "0", 0 fits and -1 does not.
static bool IsWithinBounds(const Field& field, const Json& number) {
  const std::string *const least = field.Mark("least"), *const most = field.Mark("most");
  return (!least || number.Double() >= Json(*least).Double()) &&
         (!most || number.Double() <= Json(*most).Double());
}

// Enumerations are plain ints underneath.
static int NumberOf(const void* enumeration) {
  int number = 0;
  // Copies the bytes rather than reading the enumeration through an int pointer, which the
  // language does not allow. The enumeration must therefore be as large as an int.
  std::memcpy(&number, enumeration, sizeof number);
  return number;
}

static Json Numbers(const ValueType& type, void* value) {
  if (type.kind != ValueType::kList) return NumberOf(value);
  Json list = Json::EmptyArray();
  for (size_t i = 0; i < type.count(value); ++i) list.Add(NumberOf(type.at(value, i)));
  return list;
}

static Json Write(const Field& field, void* record, Place place) {
  void* const value = field.At(record);
  // The first mark that matches decides, so "folded" has no effect beside "number", "text" or
  // "date".
  if (field.Mark("number")) return Numbers(field.value(), value);
  if (field.Mark("text")) return field.value().write(value);
  if (const std::string* const form = field.Mark("date"))
    return static_cast<const DateTime*>(value)->Format(*form);
  const Json json = ToJson(field.value(), value, place);
  return field.Mark("folded") ? Folded(json) : json;
}

static bool IsNothing(const Json& json) {
  static const std::set<std::string, std::less<>> kNothing{"0", "false", "\"\"", "[]", "null"};
  // Compares the written JSON, so an empty object, "{}", does not count as nothing.
  return kNothing.contains(json.Write());
}

static bool IsLeftOut(const Field& field, const Json& json) {
  const std::string* const unless = field.Mark("unless");
  const std::string* const ifAny = field.Mark("if any");
  // A 0 marked "if any" is left out here, but with "null" as the mark's value it passes, and
  // EncodeFields puts null in its place.
  return (unless && *unless == json.Text()) || (ifAny && *ifAny != "null" && IsNothing(json));
}

static bool Read(const Json& json, const Field& field, void* record, Place place) {
  // The bounds are checked before anything is written, so a number beyond them leaves the field
  // untouched.
  return IsWithinBounds(field, json) && FromJson(field.Mark("folded") ? Unfolded(json) : json,
                                                 field.value(), field.At(record), place);
}

static bool IsWanted(const Field& field, std::string_view mark) {
  return mark.empty() || field.Mark(mark);
}

// Of the fields with that mark, or of all.
static void EncodeFields(const Type& type, void* record, Json& map, Place place,
                         std::string_view mark = {}) {
  // Each field is located from the owner passed in here, not from the record that the walk began
  // with.
  type.ForEachField(record, [&](const Field& field, void* owner) {
    if (!IsWanted(field, mark)) return;
    const Json json = Write(field, owner, place);
    if (IsLeftOut(field, json)) return;
    map.Set(KeyOf(field, place), field.Mark("if any") && IsNothing(json) ? Json() : json);
  });
}

static bool DecodeFields(const Type& type, void* record, const Json& map, Place place,
                         std::string_view mark = {}) {
  // One misfit does not end the walk: the remaining fields are still read, and only the result
  // tells of it.
  bool fits = true;
  type.ForEachField(record, [&](const Field& field, void* owner) {
    if (!IsWanted(field, mark)) return;
    const std::string& key = KeyOf(field, place);
    if (!map.Has(key)) {
      // An absent optional field still counts as fitting; at most it is logged.
      if (field.required()) fits = false;
      if (Logger::EncodableModel)
        Log::Warning("DECODE WARNING: ", key, " doesn't exist in ",
                     place == Place::Server ? "Server" : "Keystash",
                     " JsonObject: ", PrettyPrint::printJSON(map));
    } else if (!Read(map[key], field, owner, place)) {
      fits = false;
      Log::Error("EncodableModel.Decode exception :: it does not fit :: key: \"", key,
                 "\" value: ", map[key]);
    }
  });
  return fits;
}

Json EncodableModel::Encode(TemplateModel destination) const {
  Json map = Json::EmptyObject();
  // Goes through the virtual method, so a record that overrides EncodeIntoDictionary changes
  // Encode as well.
  EncodeIntoDictionary(map, destination);
  return map;
}

void EncodableModel::EncodeIntoDictionary(Json& map, TemplateModel destination) const {
  EncodeFields(TypeOf(*this), RecordOf(*this), map, destination);
}

bool EncodableModel::Decode(const Json& map, TemplateModel source) {
  return DecodeFields(TypeOf(*this), RecordOf(*this), map, source);
}

void EncodableModel::Merge(const EncodableModel& other) {
  // A record of another class, even a derived one, is ignored without a message.
  if (typeid(*this) != typeid(other)) return;
  const Type& type = TypeOf(*this);
  type.ForEachField(RecordOf(*this), [&](const Field& field, void* record) {
    // Begins at the whole record again for each field, since FindField moves this pointer to the
    // part that holds the field.
    void* theirs = RecordOf(other);
    type.FindField(field.name(), theirs);
    field.value().copy(field.At(theirs), field.At(record), {});
  });
}

// ---- a component's own members ----

static constexpr std::string_view kKeptMark = "kept";

Json EncodeKept(const Component& component, Json map) {
  const Type& type = Type::OfComponent(component);
  // The map came by value, so the caller's own stays unchanged unless it takes the result.
  EncodeFields(type, type.RecordOf(const_cast<Component*>(&component)), map, Place::Keystash,
               kKeptMark);
  return map;
}

void DecodeKept(const Json& map, Component& component) {
  const Type& type = Type::OfComponent(component);
  // The result is dropped: a member whose value is absent or beyond its bounds keeps what it had.
  DecodeFields(type, type.RecordOf(&component), map, Place::Keystash, kKeptMark);
}
