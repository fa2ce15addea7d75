#include "app/support/EncodableModel.h"

#include "app/player/PrettyPrint.h"
#include "engine/data/Decimal.h"
#include "engine/data/Log.h"
#include "net/Logger.h"

#include <cassert>
#include <map>
#include <typeinfo>

// By the type's way of writing: the type itself has no lasting address while it is made.
static auto& Casts() {
  static auto& casts = *new std::map<decltype(ValueType::write), NestedModels::Cast>;
  return casts;
}

void NestedModels::Add(const ValueType& type, Cast cast) {
  Casts()[type.write] = cast;
}

EncodableModel* NestedModels::In(const ValueType& type, const void* value) {
  const auto found = Casts().find(type.write);
  return found == Casts().end() ? nullptr : found->second(const_cast<void*>(value));
}

// ---- one value ----

template <class V>
static bool Is(const ValueType& type) {
  return &type == &ValueTypeOf<V>();
}

// JSON has numbers and truth values of its own; everything else travels as text.
template <class... Plain>
static Json PlainToJson(const ValueType& type, const void* value) {
  Json json;
  const bool known =
      ((Is<Plain>(type) && (json = Json(*static_cast<const Plain*>(value)), true)) || ...);
  return known ? json : Json(type.write(value));
}

static Json ToJson(const ValueType& type, const void* value, EncodableModel::TemplateModel place) {
  if (const EncodableModel* model = NestedModels::In(type, value)) return model->Encode(place);
  if (type.kind != ValueType::kList)
    return PlainToJson<bool, int, int64_t, float, double, Decimal, Json>(type, value);
  Json list = Json::EmptyArray();
  void* const items = const_cast<void*>(value);
  for (size_t i = 0; i < type.count(value); ++i)
    list.Add(ToJson(*type.item, type.at(items, i), place));
  return list;
}

static bool FromJson(const Json& json, const ValueType& type, void* value,
                     EncodableModel::TemplateModel place) {
  if (EncodableModel* const model = NestedModels::In(type, value)) {
    if (json.IsObject()) model->Decode(json, place);
    return json.IsObject() || json.IsNull();
  }
  if (Is<Json>(type)) {
    *static_cast<Json*>(value) = json.IsObject() ? json : Json();
    return true;
  }
  if (type.kind == ValueType::kList) {
    if (!json.IsArray()) return false;
    type.resize(value, 0);  // a record must not keep what the one in its place had before
    type.resize(value, json.size());
    bool all = true;
    for (size_t i = 0; i < json.size(); ++i) {
      if (Is<Json>(*type.item)) {
        *static_cast<Json*>(type.at(value, i)) = json[i];
      } else {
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
  type.write = [](const void* value) {
    Json list = Json::EmptyArray();
    for (const bool item : *static_cast<const List*>(value)) list.Add(item);
    return list.Write();
  };
  type.read = [](std::string_view text, void* value) {
    const Json json = Json::Parse(text).value_or(Json());
    List list;
    for (const Json& item : json) list.push_back(item.Bool());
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
  if (json.IsObject()) return json.Write();
  if (!json.IsArray()) return json;
  Json list = Json::EmptyArray();
  for (const Json& item : json) list.Add(Folded(item));
  return list.Write();
}

static Json Unfolded(const Json& json) {
  const Json inside = Json::Parse(json.Text()).value_or(Json());
  if (inside.IsObject()) return inside;
  if (!inside.IsArray()) return json;
  Json list = Json::EmptyArray();
  for (const Json& item : inside) list.Add(Unfolded(item));
  return list;
}

// ---- the record ----

static const Type& TypeOf(const EncodableModel& model) {
  const Type* const type = Type::Find(typeid(model));
  assert(type);  // the record describes itself in its .cpp
  return *type;
}

// Where the whole object begins, which is what its type counts from.
static void* RecordOf(const EncodableModel& model) {
  return const_cast<void*>(dynamic_cast<const void*>(&model));
}

static const std::string& KeyOf(const Field& field, EncodableModel::TemplateModel place) {
  const bool stored = place == EncodableModel::TemplateModel::Keystash;
  const std::string* const key = stored ? field.Mark("prefs") : nullptr;
  return key ? *key : field.name();
}

static bool IsWithinBounds(const Field& field, const Json& number) {
  const std::string *const least = field.Mark("least"), *const most = field.Mark("most");
  return (!least || number.Double() >= Json(*least).Double()) &&
         (!most || number.Double() <= Json(*most).Double());
}

static bool Read(const Json& json, const Field& field, void* record,
                 EncodableModel::TemplateModel place) {
  return IsWithinBounds(field, json) && FromJson(field.Mark("folded") ? Unfolded(json) : json,
                                                 field.value(), field.At(record), place);
}

Json EncodableModel::Encode(TemplateModel destination) const {
  Json map = Json::EmptyObject();
  EncodeIntoDictionary(map, destination);
  return map;
}

void EncodableModel::EncodeIntoDictionary(Json& map, TemplateModel destination) const {
  TypeOf(*this).ForEachField(RecordOf(*this), [&](const Field& field, void* record) {
    const Json json = ToJson(field.value(), field.At(record), destination);
    map.Set(KeyOf(field, destination), field.Mark("folded") ? Folded(json) : json);
  });
}

void EncodableModel::Decode(const Json& map, TemplateModel source) {
  TypeOf(*this).ForEachField(RecordOf(*this), [&](const Field& field, void* record) {
    const std::string& key = KeyOf(field, source);
    if (!map.Has(key)) {
      if (Logger::EncodableModel)
        Log::Warning("DECODE WARNING: ", key, " doesn't exist in ",
                     source == TemplateModel::Server ? "Server" : "Keystash",
                     " JsonObject: ", PrettyPrint::printJSON(map));
    } else if (!Read(map[key], field, record, source)) {
      Log::Error("EncodableModel.Decode exception :: it does not fit :: key: \"", key,
                 "\" value: ", map[key]);
    }
  });
}

void EncodableModel::Merge(const EncodableModel& other) {
  if (typeid(*this) != typeid(other)) return;
  const Type& type = TypeOf(*this);
  type.ForEachField(RecordOf(*this), [&](const Field& field, void* record) {
    void* theirs = RecordOf(other);
    type.FindField(field.name(), theirs);
    field.value().copy(field.At(theirs), field.At(record), {});
  });
}
