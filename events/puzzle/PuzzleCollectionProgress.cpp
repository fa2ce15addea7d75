#include "events/puzzle/PuzzleCollectionProgress.h"

#include "app/player/KeystashX.h"
#include "engine/scene/World.h"

static const ResetWith reset([] {
  PuzzleCollectionEcon::min_lvl_interval = PuzzleCollectionEcon::max_lvl_interval = 2;
});

using Names = std::vector<std::string>;

template <class T>
T PuzzleSetting<T>::operator()() const {
  if constexpr (std::same_as<T, bool>) return KeystashX::GetBool(key, fallback);
  if constexpr (std::same_as<T, int>) return Prefs::GetInt(key, fallback);
  if constexpr (std::same_as<T, std::string>) return Prefs::GetString(key, fallback);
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

template struct PuzzleSetting<bool>;
template struct PuzzleSetting<int>;
template struct PuzzleSetting<std::string>;
template struct PuzzleSetting<std::vector<int>>;
template struct PuzzleSetting<Names>;

// ---- between two pieces ----

static constexpr PuzzleSetting<int> kLevel{"pc_last_lvl"}, kLapsed{"pc_lvl_lapsed", -1},
    kInterval{"pc_lvl_itvl"},
    kMode{"pc_last_mode", static_cast<int>(GameplayMode::NormalProgression)};
static const PuzzleSetting<std::string> kPack{"pc_last_mode_subid"};

void PuzzleCollectionV2_EventProgress::Load() {
  *this = {kLevel(), kLapsed(), kInterval(), static_cast<GameplayMode>(kMode()), kPack()};
}

void PuzzleCollectionV2_EventProgress::Save() const {
  kLevel.Set(lastLevel);
  kLapsed.Set(levelsLapsed);
  kInterval.Set(levelInterval);
  kMode.Set(static_cast<int>(lastMode));
  kPack.Set(lastModeSecondaryId);
}

void PuzzleCollectionV2_EventProgress::Delete() {
  for (const std::string_view key : {kLevel.key, kLapsed.key, kInterval.key, kMode.key, kPack.key})
    Prefs::DeleteKey(key);
}
