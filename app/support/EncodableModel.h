#pragma once
// The base of records that come from the game server as JSON and go back to it. A record names its
// fields as the server does:
//
//   static const auto described = Describe<ClubMember>("ClubMember")
//                                     .Field("display_name", &ClubMember::displayName)
//                                     .Field("total_points", &ClubMember::points);
//
// A field that is itself a JSON object is a Json, a list a std::vector.

#include "engine/data/Json.h"
#include "engine/scene/Type.h"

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
