/*
 * Gives the puzzle settings typed access to stored values and names the saved fields of the
 * progress between two pieces. The type of a setting decides at compile time which store is used:
 * Prefs for numbers and strings, KeystashX for flags and lists. Moving a type to the other store
 * would leave its saved values behind.
 */
#include "events/puzzle/PuzzleCollectionProgress.h"

#include "app/player/KeystashX.h"

using Names = std::vector<std::string>;

template <class T>
T PuzzleSetting<T>::operator()() const {
  if constexpr (std::same_as<T, bool>) return KeystashX::GetBool(key, fallback);
  if constexpr (std::same_as<T, int>) return Prefs::GetInt(key, fallback);
  if constexpr (std::same_as<T, std::string>) return Prefs::GetString(key, fallback);
  // Lists take no fallback, so one set on a list setting has no effect.
  if constexpr (std::same_as<T, std::vector<int>>) return KeystashX::GetIntArray(key);
  if constexpr (std::same_as<T, Names>) return KeystashX::GetStringArray(key);
}

template <class T>
void PuzzleSetting<T>::Set(const T& value) const {
  if constexpr (std::same_as<T, bool>) KeystashX::SetBool(key, value);
  if constexpr (std::same_as<T, int>) Prefs::SetInt(key, value);
  if constexpr (std::same_as<T, std::string>) Prefs::SetString(key, value);
  if constexpr (std::same_as<T, std::vector<int>>) KeystashX::SetIntArray(key, value);
  if constexpr (std::same_as<T, Names>) KeystashX::SetStringArray(key, value);
}

// The templates are defined in a source file, so other files can link only against the types
// instantiated here. A new type needs a line here and a branch in both methods.
template struct PuzzleSetting<bool>;
template struct PuzzleSetting<int>;
template struct PuzzleSetting<std::string>;
template struct PuzzleSetting<std::vector<int>>;
template struct PuzzleSetting<Names>;

// ---- between two pieces ----

DESCRIBE(PuzzleCollectionV2_EventProgress) {
  Field("pzl_evt_svr_tmstmp", &Described::timestamp).Mark("text").Mark("run", "timestamp");
  // These strings are the names under which progress is saved; a renamed one no longer matches
  // existing data.
  Field("pc_last_lvl", &Described::lastLevel);
  Field("pc_lvl_lapsed", &Described::levelsLapsed);
  Field("pc_lvl_itvl", &Described::levelInterval);
  Field("pc_last_mode", &Described::lastMode).Mark("number");
  Field("pc_last_mode_subid", &Described::lastModeSecondaryId);
}
