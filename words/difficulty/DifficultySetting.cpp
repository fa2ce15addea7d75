/*
 * Maps the difficulty record and its nested feature status to their stored keys, and changes mode
 * and starting level together.
 */
#include "words/difficulty/DifficultySetting.h"

#include "app/player/JoinedSetting.h"

DESCRIBE(DifficultySettingFeatureStatus) {
  Field(Described::KEY_FEATURE_PROMPTED, &Described::Prompted);
  Field(Described::KEY_FTUX_SEEN, &Described::IsFtuxSeen);
}

DESCRIBE(DifficultySetting) {
  Field(Described::KEY_MODE, &Described::Mode);
  Field(Described::KEY_STARTING_LEVEL, &Described::StartingLevel);
  Field(Described::KEY_FEATURE_STATUS, &Described::FeatureStatus);
}

static const JoinedSetting explained(DifficultySetting::PREF_DIFFICULTY_SETTING);
static const Choice choice("lastDifficultyChange", DifficultySetting::PREF_DIFFICULTY_SETTING,
                           {DifficultySetting::KEY_MODE, DifficultySetting::KEY_STARTING_LEVEL});

void DifficultySetting::Update(DifficultyMode mode, int startingLevel) {
  // Both fields are set before the change is noted and saved, so neither step sees a new mode with
  // an old starting level.
  Mode = mode;
  StartingLevel = startingLevel;
  choice.Note();
  SaveToJSON();
}
