#pragma once
// The player's settings, by key: whole numbers, fractions and texts that outlive the game (a value
// keeps the kind it was written with). Written values are seen at once and are on disk after the
// frame. Also the word game's own values, which it defines itself (words/flow/LevelPrefs.cpp).
// What players should not edit by hand goes through CKeystash instead, lists through KeystashX.

#include "app/support/KVQDateTime.h"
#include "engine/play/Settings.h"

#include <string>
#include <string_view>
#include <vector>

class CKeystash;
class Prefs;

// What both keep in their texts.
template <class Keystash>
class TextSettings {
 public:
  static void SetJson(std::string_view key, const Json& value) {
    Keystash::SetString(key, value.Write());
  }
  static DateTime GetTime(std::string_view key, DateTime fallback = DateTime::Earliest()) {
    return KVQDateTime::ParseInvariant(Keystash::GetString(key), fallback);
  }
  static void SetTime(std::string_view key, DateTime time) {
    Keystash::SetString(key, KVQDateTime::SerializeInvariant(time));
  }
};

// A whole number, yes or no, a text or a date that lives in the settings and reads like a variable.
template <class T, class Keystash = Prefs>
class StoredSetting {
 public:
  constexpr StoredSetting(std::string_view key, T fallback = {}) : key_(key), fallback_(fallback) {}

  T get() const {
    if constexpr (std::is_same_v<T, int>) {
      return Keystash::GetInt(key_, fallback_);
    } else {
      T value = fallback_;
      FromText(Keystash::GetString(key_, ToText(fallback_)), value);
      return value;
    }
  }
  operator T() const { return get(); }

  void operator=(const T& value) {
    if constexpr (std::is_same_v<T, int>) {
      Keystash::SetInt(key_, value);
    } else {
      Keystash::SetString(key_, ToText(value));
    }
  }

 private:
  std::string_view key_;
  T fallback_;
};

// Nothing uses this yet.
struct PrefKeys {
  static constexpr std::string_view CURRENCY = "coins";
  static constexpr std::string_view SAVE_VERSION_CODE = "save_version_code";
  static constexpr std::string_view CURRENT_LEVEL = "current_level";
};

class Prefs : public TextSettings<Prefs> {
 public:
  static int GetInt(std::string_view key, int fallback = 0) {
    return static_cast<int>(Settings::store().GetInt(key, fallback));
  }
  static void SetInt(std::string_view key, int value) { Settings::store().SetInt(key, value); }
  static float GetFloat(std::string_view key, float fallback = 0) {
    return static_cast<float>(Settings::store().GetFraction(key, fallback));
  }
  static void SetFloat(std::string_view key, float value) {
    Settings::store().SetFraction(key, value);
  }
  static std::string GetString(std::string_view key, std::string_view fallback = {}) {
    return Settings::store().GetText(key, fallback);
  }
  static void SetString(std::string_view key, std::string_view value) {
    Settings::store().SetText(key, value);
  }
  static Json GetJson(std::string_view key) { return Settings::store().GetJson(key); }  // or null
  static bool HasKey(std::string_view key) { return Settings::store().Has(key); }
  static void DeleteKey(std::string_view key) { Settings::store().Remove(key); }

  // ---- the level being played ----
  static int currentWorld() { return 0; }
  static int currentChapter();
  static int currentLevel();     // within its chapter
  static bool IsCurrentLevel();  // Nothing calls this yet. Not a daily challenge.

  // ---- extra words ----
  using Words = std::vector<std::string>;
  static Words GetExtraWords(int world, int subWorld, int level);
  static void SetExtraWords(int world, int subWorld, int level, const Words& words);
  static Words GetExtraWordsEvents(std::string_view gameType);
  static void SetExtraWordsEvents(std::string_view gameType, const Words& words);
  using Number = StoredSetting<int, CKeystash>;
  static inline Number extraProgress{"extra_progress"}, extraTarget{"extra_target"},
      totalExtraAdded{"total_extra_added"};

  // ---- hints ----
  static int GetNumHint(int world, int subWorld, int level);
  static void AddToNumHint(int world, int subWorld, int level);
  static void UsedHint(bool free);
  static bool HasUsedHint();
  static bool HasUsedHintPicker();
  static void SetHasUsedHintPicker(bool used);  // true counts one more, false forgets all
  static bool HasUsedHintMega();
  static void SetHasUsedHintMega(bool used);
  static bool HasUsedHintCheck();              // Nothing calls this yet.
  static void SetHasUsedHintCheck(bool used);  // Nothing calls this yet.

  // Nothing reads these yet. -1: none.
  static inline Number currentGameMode{"current_game_mode"}, freePlayLevel{"free_play_level", -1};
};
