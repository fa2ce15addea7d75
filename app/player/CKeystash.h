#pragma once
// Settings that players should neither read nor change by hand: stored like those of Prefs, under
// the same plain keys, but enciphered. Used for everything that is worth coins, and for the access
// tokens of social networks.

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class DateTime;
class Json;

class CKeystash {
 public:
  // The fallback also stands in for a value that was changed by hand or written through Prefs.
  static int GetInt(std::string_view key, int fallback = 0);
  static void SetInt(std::string_view key, int value);
  static std::string GetString(std::string_view key, std::string_view fallback = {});
  static void SetString(std::string_view key, std::string_view value);
  static Json GetJson(std::string_view key);  // null when there is none
  static void SetJson(std::string_view key, const Json& value);
  static DateTime GetTime(std::string_view key);  // the earliest when there is none
  static DateTime GetTime(std::string_view key, DateTime fallback);
  static void SetTime(std::string_view key, DateTime time);
  static bool GetBool(std::string_view key, bool fallback = false);
  static void SetBool(std::string_view key, bool value);
  static int64_t GetLong(std::string_view key, int64_t fallback = 0);  // Nothing calls this yet.
  static void SetLong(std::string_view key, int64_t value);            // Nothing calls this yet.
  static float GetFloat(std::string_view key, float fallback = 0);
  static void SetFloat(std::string_view key, float value);
  // These two are stored as plain text.
  static double GetDouble(std::string_view key, double fallback = 0);
  static void SetDouble(std::string_view key, double value);

  static bool HasKey(std::string_view key);
  // None for a setting that is not enciphered.
  static std::optional<std::string> Plain(std::string_view key);
  static void DeleteKey(std::string_view key);
  static void DeleteAll();  // Nothing calls this yet. All settings, also those of Prefs.
  static void Save();       // asks for what happens after each frame anyway
};
