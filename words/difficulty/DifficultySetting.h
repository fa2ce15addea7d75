#pragma once
// How hard the player wants the levels, from which level on, and what has been explained about it.
// Kept in the settings as one record; DifficultySettingManager owns it.

#include "app/player/EventProgression.h"

enum class DifficultyMode { Normal = 0, Challenging = 1 };
ENUM_NAMES(DifficultyMode, Normal, Challenging)

struct DifficultySettingFeatureStatus : EncodableModel {
  static constexpr std::string_view KEY_FEATURE_PROMPTED = "feature_prompted";
  static constexpr std::string_view KEY_FTUX_SEEN = "feature_isFtuxSeen";

  bool Prompted = false;     // the popup was offered
  bool IsFtuxSeen = false;   // the first challenging level was explained
  bool IsFtuxLevel = false;  // the level in play is that one; not stored
};

struct DifficultySetting : EventProgression {
  static constexpr std::string_view PREF_DIFFICULTY_SETTING = "difficulty_setting";
  static constexpr std::string_view KEY_MODE = "mode";
  static constexpr std::string_view KEY_STARTING_LEVEL = "starting_level";
  static constexpr std::string_view KEY_FEATURE_STATUS = "feature_status";

  DifficultyMode Mode = DifficultyMode::Normal;
  int StartingLevel = 0;  // the player's first level in this mode
  DifficultySettingFeatureStatus FeatureStatus;

  std::string_view Key() const override { return PREF_DIFFICULTY_SETTING; }
  void Update(DifficultyMode mode, int startingLevel);  // and saves
};
