#include "app/player/EventProgression.h"

#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"

void EventProgression::LoadFromJSON() {
  Decode(IsEnciphered() ? CKeystash::GetJson(Key()) : Prefs::GetJson(Key()),
         TemplateModel::Keystash);
}

void EventProgression::SaveToJSON() {
  const Json progress = Encode(TemplateModel::Keystash);
  IsEnciphered() ? CKeystash::SetJson(Key(), progress) : Prefs::SetJson(Key(), progress);
}

void EventProgression::Delete() {
  Prefs::DeleteKey(Key());
}

// ---- a key for each member ----

static bool IsText(const Json& value) {
  return value.kind() == Json::Kind::Text;
}

void Progression::Load() {
  const Json now = Encode(TemplateModel::Keystash);
  Json stored = Json::EmptyObject();
  for (const auto& [key, value] : now.Members())
    if (Prefs::HasKey(key))
      stored.Set(key, IsText(value) ? Json(Prefs::GetString(key)) : Json(Prefs::GetInt(key)));
  Decode(stored, TemplateModel::Keystash);
}

void Progression::Save() {
  const Json now = Encode(TemplateModel::Keystash);
  for (const auto& [key, value] : now.Members())
    IsText(value) ? Prefs::SetString(key, value.Text())
                  : Prefs::SetInt(key, value.Int(value.Bool()));
}

void Progression::Delete() {
  const Json now = Encode(TemplateModel::Keystash);
  for (const auto& [key, value] : now.Members()) Prefs::DeleteKey(key);
}
