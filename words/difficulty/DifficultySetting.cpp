#include "words/difficulty/DifficultySetting.h"

#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "engine/data/Json.h"

void DifficultySetting::LoadFromJSON() {
  const Json stored = Prefs::GetJson(PREF_DIFFICULTY_SETTING);
  FromText(stored[KEY_MODE].Text(), Mode);
  StartingLevel = stored[KEY_STARTING_LEVEL].Int(StartingLevel);
  const Json& status = stored[KEY_FEATURE_STATUS];
  FeatureStatus.Prompted =
      status[DifficultySettingFeatureStatus::KEY_FEATURE_PROMPTED].Bool(FeatureStatus.Prompted);
  FeatureStatus.IsFtuxSeen =
      status[DifficultySettingFeatureStatus::KEY_FTUX_SEEN].Bool(FeatureStatus.IsFtuxSeen);
}

void DifficultySetting::SaveToJSON() const {
  Json status, record;
  status.Set(DifficultySettingFeatureStatus::KEY_FEATURE_PROMPTED, FeatureStatus.Prompted)
      .Set(DifficultySettingFeatureStatus::KEY_FTUX_SEEN, FeatureStatus.IsFtuxSeen);
  record.Set(KEY_MODE, ToText(Mode))
      .Set(KEY_STARTING_LEVEL, StartingLevel)
      .Set(KEY_FEATURE_STATUS, status);
  Prefs::SetString(PREF_DIFFICULTY_SETTING, record.Write());
  PrefsSerializationManager::SaveKeystash();
}

void DifficultySetting::Update(DifficultyMode mode, int startingLevel) {
  Mode = mode;
  StartingLevel = startingLevel;
  SaveToJSON();
}
