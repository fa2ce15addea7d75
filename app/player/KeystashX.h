#pragma once
// Truth values and lists in the plain settings, each class in a form of its own; a list is read
// with the class that wrote it.

#include "app/player/Prefs.h"

// Packed: a header of types and lengths in front of the contents.
class KeystashX {
 public:
  static bool GetBool(std::string_view key, bool fallback = false) {
    return Prefs::GetInt(key, fallback) == 1;
  }
  static bool SetBool(std::string_view key, bool value) { return Prefs::SetInt(key, value), true; }
  static std::vector<std::string> GetStringArray(std::string_view key);
  // False, and nothing is stored, when a text has more than 255 bytes.
  static bool SetStringArray(std::string_view key, const std::vector<std::string>& values);
  static std::vector<int> GetIntArray(std::string_view key, int fallback = 0,
                                      int fallbackLength = 0);
  static bool SetIntArray(std::string_view key, const std::vector<int>& values);
};

// JSON lists.
class CryptoKeystashX {
 public:
  static std::vector<std::string> GetStringArray(std::string_view key);
  static bool SetStringArray(std::string_view key, const std::vector<std::string>& values);
};

// Nothing uses this yet. Numbers parted by commas; texts as above.
class KeystashExtension : public CryptoKeystashX {
 public:
  static std::vector<int> GetIntArray(std::string_view key, int fallback, int fallbackLength);
  static void SetIntArray(std::string_view key, const std::vector<int>& values);
};
