#pragma once
// Settings that players should neither read nor change by hand: stored like those of Prefs, under
// the same plain keys, but enciphered. Used for everything that is worth coins, and for the access
// tokens of social networks.

#include "app/player/Prefs.h"

#include <cstdint>
#include <optional>

class CKeystash : public TextSettings<CKeystash> {
 public:
  // Another thread derives the key meanwhile, which the first setting would have to wait for.
  static void PrepareKey();
  // None for a setting that is not enciphered, or was changed by hand.
  static std::optional<std::string> Plain(std::string_view key);
  // The fallback also stands in for those.
  static std::string GetString(std::string_view key, std::string_view fallback = {}) {
    return Plain(key).value_or(std::string(fallback));
  }
  static void SetString(std::string_view key, std::string_view value);
  static Json GetJson(std::string_view key) { return Json::Parse(GetString(key)).value_or(Json()); }
  static int GetInt(std::string_view key, int fallback = 0) { return Get(key, fallback); }
  static void SetInt(std::string_view key, int value) { SetString(key, ToText(value)); }
  static bool GetBool(std::string_view key, bool fallback = false) {
    return GetInt(key, fallback) == 1;
  }
  static void SetBool(std::string_view key, bool value) { SetInt(key, value); }
  // Nothing calls these yet.
  static int64_t GetLong(std::string_view key, int64_t fallback = 0) { return Get(key, fallback); }
  static void SetLong(std::string_view key, int64_t value) { SetString(key, ToText(value)); }

  static float GetFloat(std::string_view key, float fallback = 0) { return Get(key, fallback); }
  static void SetFloat(std::string_view key, float value) { SetString(key, ToText(value)); }
  // These two are stored as plain text.
  static double GetDouble(std::string_view key, double fallback = 0) {
    FromText(Prefs::GetString(key), fallback);
    return fallback;
  }
  static void SetDouble(std::string_view key, double value) {
    Prefs::SetString(key, ToText(value));
  }

  static bool HasKey(std::string_view key) { return Prefs::HasKey(key); }
  static void DeleteKey(std::string_view key) { Prefs::DeleteKey(key); }
  // Nothing calls this yet. All settings, also those of Prefs.
  static void DeleteAll() { Settings::store().Clear(); }
  static void Save();  // asks for what happens after each frame anyway

 private:
  template <class T>
  static T Get(std::string_view key, T fallback) {
    if (const auto text = Plain(key)) FromText(*text, fallback);
    return fallback;
  }
};
