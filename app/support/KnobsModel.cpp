#include "app/support/KnobsModel.h"

#include "app/player/Prefs.h"

// The server chooses the names: under a prefix of their own they can never touch other settings.
static std::string KeyOf(std::string_view group) {
  return Concat("knob:", group);
}

Json KnobsModel::Get(std::string_view group) {
  const std::string text = Prefs::GetString(KeyOf(group));
  if (text.empty()) return {};
  const auto knobs = Json::Parse(text);
  return knobs && knobs->IsObject() ? *knobs : Json();
}

void KnobsModel::Set(std::string_view group, const Json& value) {
  Prefs::SetJson(KeyOf(group), value);
}
