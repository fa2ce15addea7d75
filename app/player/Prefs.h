#pragma once
// The player's settings, by key: whole numbers, fractions and texts that outlive the game (a value
// keeps the kind it was written with). Written values are seen at once and are on disk after the
// frame. Also the word game's own values that many parts read: extra words, hints, the game mode.
// What players should not edit by hand goes through CKeystash instead, lists through KeystashX.

#include <string>
#include <string_view>
#include <vector>

class DateTime;
class Json;

// Nothing uses this yet.
struct PrefKeys {
  static constexpr std::string_view CURRENCY = "coins";
  static constexpr std::string_view SAVE_VERSION_CODE = "save_version_code";
  static constexpr std::string_view CURRENT_LEVEL = "current_level";
};

class Prefs {
 public:
  static int GetInt(std::string_view key, int fallback = 0);
  static void SetInt(std::string_view key, int value);
  static float GetFloat(std::string_view key, float fallback = 0);
  static void SetFloat(std::string_view key, float value);
  static std::string GetString(std::string_view key, std::string_view fallback = {});
  static void SetString(std::string_view key, std::string_view value);
  static Json GetJson(std::string_view key);  // null when there is none
  static void SetJson(std::string_view key, const Json& value);
  static DateTime GetTime(std::string_view key);  // the earliest when there is none
  static DateTime GetTime(std::string_view key, DateTime fallback);
  static void SetTime(std::string_view key, DateTime time);
  static bool HasKey(std::string_view key);
  static void DeleteKey(std::string_view key);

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
  static int extraProgress();
  static void SetExtraProgress(int value);
  static int extraTarget();
  static void SetExtraTarget(int value);
  static int totalExtraAdded();
  static void SetTotalExtraAdded(int value);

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

  // Nothing calls these yet.
  static int currentGameMode();
  static void SetCurrentGameMode(int mode);
  static int freePlayLevel();  // -1: none yet
  static void SetFreePlayLevel(int level);
};
