#pragma once
// Reads a JSON object from a server, a knob or a setting where sender and reader may disagree about
// the type: "42" reads as a number and 42 as a text. What is absent or does not fit gives the
// default, and the log says which. Where nobody needs to know, read the Json itself.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>

class JsonDictionary {
 public:
  JsonDictionary() : JsonDictionary(Json()) {}
  explicit JsonDictionary(Json data);

  const Json& getData() const { return data_; }
  void setData(Json data) { data_ = std::move(data); }  // Nothing calls this yet.
  void Add(std::string_view key, Json value) { data_.Set(key, std::move(value)); }
  bool Contains(std::string_view key) const { return data_.Has(key); }  // also for a null
  std::string ToString() const { return data_.IsNull() ? "{empty}" : data_.Write(); }

  bool getBool(std::string_view key) const;  // Nothing calls this yet.
  int getInt(std::string_view key, int defaultValue = 0) const;
  float getFloat(std::string_view key, float defaultValue = 0) const {
    return Read(key, defaultValue);
  }
  Decimal getDecimal(std::string_view key, const Decimal& defaultValue = {}) const {
    return Read(key, defaultValue);
  }
  std::string getString(std::string_view key, std::string_view defaultValue = {}) const;
  // The default for an empty text, too; never logs.
  std::string getSafeString(std::string_view key, std::string_view defaultValue = {}) const;
  // Nothing calls this yet. A date as text; the earliest when there is none.
  DateTime getDate(std::string_view key) const { return Read(key, DateTime()); }
  // Nothing calls this yet. Whole Unix seconds.
  DateTime getEpochInUTC(std::string_view key) const {
    return DateTime::FromUnixSeconds(getInt(key));
  }

  // Nothing calls this yet. Null when there is no such array.
  Json getList(std::string_view key) const { return data_[key].IsArray() ? data_[key] : Json(); }
  Json getDictionary(std::string_view key) const;  // null when there is none
  // Nothing calls this yet. None only when the key is absent; a value that is no object reads as an
  // empty one.
  std::optional<JsonDictionary> getJsonDictionary(std::string_view key) const;

  static DateTime ConvertToUTC(const Decimal& unixSeconds) {
    return ConvertToUTCMilliseconds(unixSeconds * 1000);
  }
  static DateTime ConvertToUTCMilliseconds(const Decimal& unixMilliseconds) {
    return DateTime::FromUnixMilliseconds(unixMilliseconds.ToLong());
  }
  // Nothing calls these yet. The second counts from the first, without the fraction.
  static DateTime UnixTimeZero() { return DateTime::FromUnixSeconds(0); }
  static int64_t TotalSeconds(DateTime utc) { return utc.unixSeconds(); }

 private:
  template <class T>
  T Read(std::string_view key, T value) const {
    if (Contains(key) && !FromText(data_[key].Text(), value)) LogMisfit(key);
    return value;
  }
  static void LogMisfit(std::string_view key);

  Json data_;
};
