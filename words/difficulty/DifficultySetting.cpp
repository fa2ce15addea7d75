#include "words/difficulty/DifficultySetting.h"

DESCRIBE(DifficultySettingFeatureStatus) {
  Field(Described::KEY_FEATURE_PROMPTED, &Described::Prompted);
  Field(Described::KEY_FTUX_SEEN, &Described::IsFtuxSeen);
}

DESCRIBE(DifficultySetting) {
  Field(Described::KEY_MODE, &Described::Mode);
  Field(Described::KEY_STARTING_LEVEL, &Described::StartingLevel);
  Field(Described::KEY_FEATURE_STATUS, &Described::FeatureStatus);
}

void DifficultySetting::Update(DifficultyMode mode, int startingLevel) {
  Mode = mode;
  StartingLevel = startingLevel;
  SaveToJSON();
}
