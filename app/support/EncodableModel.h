#pragma once
// The base of records that travel as JSON: to the game server and back, or into the settings. A
// record names its fields as they are called there:
//
//   DESCRIBE(ClubMember) {
//     FIELDS(role);
//     Field("display_name", &ClubMember::displayName);
//     Field("points", &ClubMember::points).Mark("least", "0");
//   }
//
// A field that is itself a JSON object is another record or a Json. A list is a std::vector; one of
// Json takes whatever the server puts into it. What a field may be marked with:
//
//   "prefs"           its name in the settings, where that is another
//   "least", "most"   a number beyond them does not fit
//   "folded"          the record or list travels as JSON text, and so does each record in it
//   "number", "text"  an enumeration, or each in a list, travels as its number; a number or truth
//                     value as text
//   "date"            a date travels in that form: "MM/dd/yyyy"
//   "if any"          left out while it is 0, false or empty; with "null", that stands in its place
//   "unless"          left out while it is that

#include "engine/data/Json.h"
#include "engine/scene/Type.h"

#include <concepts>

class EncodableModel {
 public:
  // Where the JSON goes to or comes from.
  enum class TemplateModel { Server, Keystash };

  virtual ~EncodableModel() = default;

  virtual Json Encode(TemplateModel destination = TemplateModel::Server) const;
  virtual void EncodeIntoDictionary(Json& map,
                                    TemplateModel destination = TemplateModel::Server) const;
  // What is absent or does not fit leaves the field as it was. False when something did not fit, or
  // a REQUIRED field is absent.
  virtual bool Decode(const Json& map, TemplateModel source = TemplateModel::Server);
  // Takes over all fields of another record of exactly the same class.
  virtual void Merge(const EncodableModel& other);
};

// A component can keep some of its own members without a record: those that it marks "kept".
//
//   Field("spins", &SpinKingEventHandler::_bankedSpins).Mark("kept");
Json EncodeKept(const Component& component, Json map = Json::EmptyObject());  // adds to the map
void DecodeKept(const Json& map, Component& component);

// How records are told from other values in the fields of a record.
class NestedModels {
 public:
  using Cast = EncodableModel* (*)(void* value);
  static void Add(const ValueType& type, Cast cast);
  static EncodableModel* In(const ValueType& type, const void* value);  // none for other values
};

template <std::derived_from<EncodableModel> Model>
struct ValueTraits<Model> {
  static ValueType Make() {
    ValueType type;
    type.write = [](const void* value) {
      return static_cast<const Model*>(value)->Encode().Write();
    };
    type.read = [](std::string_view, void*) { return false; };
    type.copy = [](const void* from, void* to, const CopyMap&) {
      *static_cast<Model*>(to) = *static_cast<const Model*>(from);
    };
    NestedModels::Add(type,
                      [](void* value) -> EncodableModel* { return static_cast<Model*>(value); });
    return type;
  }
};

// The values in it have no addresses of their own, so such a list always travels as JSON text.
template <>
struct ValueTraits<std::vector<bool>> {
  static ValueType Make();
};
