#pragma once
// The base of records that are kept as JSON text. They describe their fields as an EncodableModel
// does:
//
//   struct Voucher : JsonSerializable<Voucher> {
//     std::string shop;
//   };
//   DESCRIBE(Voucher) { FIELDS(shop); }
//
//   Prefs::SetString("voucher", voucher.Serialize());
//   const std::optional<Voucher> kept = Voucher::Deserialize(Prefs::GetString("voucher"));

#include "app/support/EncodableModel.h"

#include <optional>
#include <string>
#include <string_view>

enum class JsonFormat { Compact, Indented };

template <class T>
struct JsonSerializable : EncodableModel {
  std::string Serialize(JsonFormat format = JsonFormat::Compact) const {
    const Json json = Encode(TemplateModel::Keystash);
    return format == JsonFormat::Compact ? json.Write() : json.WritePretty();
  }
  // None for what is no JSON object.
  static std::optional<T> Deserialize(std::string_view serialized) {
    return From(Json::Parse(serialized).value_or(Json()));
  }
  static std::optional<T> From(const Json& stored) {
    if (!stored.IsObject()) return std::nullopt;
    T record;
    record.Decode(stored, TemplateModel::Keystash);
    return record;
  }
};
