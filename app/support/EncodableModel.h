#pragma once
// The base of records that come from the game server as JSON and go back to it. A record names its
// fields as the server does:
//
//   DESCRIBE(ClubMember) {
//     FIELDS(role);
//     Field("display_name", &ClubMember::displayName);
//   }
//
// A field that is itself a JSON object is another record or a Json. A list is a std::vector; one of
// Json takes whatever the server puts into it.

#include "engine/data/Json.h"
#include "engine/scene/Type.h"

#include <concepts>

class EncodableModel {
 public:
  // Where the JSON goes to or comes from. A field marked "prefs" has that name in the settings.
  enum class TemplateModel { Server, Keystash };

  virtual ~EncodableModel() = default;

  virtual Json Encode(TemplateModel destination = TemplateModel::Server) const;
  virtual void EncodeIntoDictionary(Json& map,
                                    TemplateModel destination = TemplateModel::Server) const;
  // What is absent or does not fit leaves the field as it was.
  virtual void Decode(const Json& map, TemplateModel source = TemplateModel::Server);
  // Takes over all fields of another record of exactly the same class.
  virtual void Merge(const EncodableModel& other);
};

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
