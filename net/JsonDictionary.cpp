/*
 * Reads values by key from one JSON object and converts them where the type differs. Apart from
 * getters that are silent by design, a value that does not fit is logged through LogMisfit, while
 * an absent key is not.
 */
#include "net/JsonDictionary.h"

#include "engine/data/Log.h"

JsonDictionary::JsonDictionary(Json data) : data_(std::move(data)) {
  if (data_.IsNull()) data_ = Json::EmptyObject();
}

void JsonDictionary::LogMisfit(std::string_view key) {
  Log::Warning("Error trying to get property ", key);
}

bool JsonDictionary::getBool(std::string_view key) const {
  const Json& value = data_[key];
  // Any number but 0 is true. Texts count in upper or lower case, so "TRUE" is true, while "yes"
  // is logged and gives false.
  if (value.kind() == Json::Kind::Number) return value.Decimal() != 0;
  const std::string text = value.Text("false");
  if (EqualsIgnoreCase(text, "true")) return true;
  if (!EqualsIgnoreCase(text, "false")) LogMisfit(key);
  return false;
}

int JsonDictionary::getInt(std::string_view key, int defaultValue) const {
  const Json& value = data_[key];
  const int number = value.Int(defaultValue);
  // The fallback differs from number on purpose: "abc" with a default of 0 gives 0 above and 1
  // here, so it is logged. So is 3.5, as no int equals it.
  if (!value.IsNull() && value.Decimal(Decimal(number) + 1) != number) LogMisfit(key);
  return number;
}

std::string JsonDictionary::getString(std::string_view key, std::string_view defaultValue) const {
  if (Contains(key) && data_[key].IsNull()) LogMisfit(key);
  const Json& value = data_[key];
  if (value.kind() == Json::Kind::Bool) return ToText(value.Bool());
  return value.IsArray() || value.IsObject() ? value.Write() : value.Text(defaultValue);
}

std::string JsonDictionary::getSafeString(std::string_view key,
                                          std::string_view defaultValue) const {
  // Null is caught first because getString would log it.
  const std::string text = data_[key].IsNull() ? "" : getString(key);
  return text.empty() ? std::string(defaultValue) : text;
}

Json JsonDictionary::getDictionary(std::string_view key) const {
  if (data_[key].IsObject()) return data_[key];
  if (!data_[key].IsNull()) LogMisfit(key);
  return {};
}

std::optional<JsonDictionary> JsonDictionary::getJsonDictionary(std::string_view key) const {
  if (!Contains(key)) return std::nullopt;
  // For a value that is no object getDictionary gives null, which the constructor turns into an
  // empty object.
  return JsonDictionary(getDictionary(key));
}
