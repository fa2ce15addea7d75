#include "words/difficulty/DifficultySetting.h"

#include "app/player/JoinedSetting.h"
#include "app/support/DateTimeCheat.h"

DESCRIBE(DifficultySettingFeatureStatus) {
  Field(Described::KEY_FEATURE_PROMPTED, &Described::Prompted);
  Field(Described::KEY_FTUX_SEEN, &Described::IsFtuxSeen);
}

DESCRIBE(DifficultySetting) {
  Field(Described::KEY_MODE, &Described::Mode);
  Field(Described::KEY_STARTING_LEVEL, &Described::StartingLevel);
  Field(Described::KEY_FEATURE_STATUS, &Described::FeatureStatus);
  Field(Described::KEY_CHOSEN_AT, &Described::ChosenAt);
}

// When he last chose. What was chosen before the time was noted is told by its level alone.
static std::pair<DateTime, int> Chosen(const Json& record) {
  DateTime time;
  FromText(record[DifficultySetting::KEY_CHOSEN_AT].Text(), time);
  return {time, record[DifficultySetting::KEY_STARTING_LEVEL].Int()};
}

static Json OfBoth(const Json& own, const Json& other) {
  using D = DifficultySetting;
  const Json& last = Chosen(own) < Chosen(other) ? other : own;
  return JoinedSetting::Fuller(own, other)
      .Set(D::KEY_MODE, Json(last[D::KEY_MODE]))
      .Set(D::KEY_STARTING_LEVEL, Json(last[D::KEY_STARTING_LEVEL]));
}
static const JoinedSetting joinedDifficulty(DifficultySetting::PREF_DIFFICULTY_SETTING, OfBoth);

void DifficultySetting::Update(DifficultyMode mode, int startingLevel) {
  Mode = mode;
  StartingLevel = startingLevel;
  ChosenAt = DateTimeCheat::OfChoiceAfter(ChosenAt);
  SaveToJSON();
}
