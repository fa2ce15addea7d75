#pragma once
// Nothing uses this yet except JsonFormat. The base of records that are kept as JSON text:
//
//   struct Voucher : JsonSerializable<Voucher> { ... };
//
// Each describes its fields as an EncodableModel does.

#include "app/support/EncodableModel.h"

#include <string>
#include <string_view>

enum class JsonFormat { Compact, Indented };

template <class T>
struct JsonSerializable : EncodableModel {
  std::string Serialize(JsonFormat format = JsonFormat::Compact) const {
    const Json json = Encode();
    return format == JsonFormat::Compact ? json.Write() : json.WritePretty();
  }
  // Text that is no JSON object gives an empty record.
  static T Deserialize(std::string_view serialized) {
    T record;
    record.Decode(Json::Parse(serialized).value_or(Json()));
    return record;
  }
};
