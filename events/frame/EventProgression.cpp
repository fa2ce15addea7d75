/*
 * Reads and writes progress in the settings, either as one JSON text under a key or, in
 * Progression, as one setting for each encoded member.
 */
#include "events/frame/EventProgression.h"

#include "app/player/Prefs.h"

Json KeptProgress::ReadKey(std::string_view key) {
  return Prefs::GetJson(key);
}

void KeptProgress::WriteKey(std::string_view key, const Json& progress) {
  Prefs::SetString(key, progress.Write());
}

void KeptProgress::DeleteKey(std::string_view key) {
  if (!Prefs::HasKey(key)) return;
  Prefs::DeleteKey(key);
}

static bool IsText(const Json& value) {
  return value.kind() == Json::Kind::Text;
}

// Encoding the object as it is now yields the names and kinds of its members; only those found in
// the settings are handed to Decode.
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
  // Text is stored as text and the rest as whole numbers, true as 1 and false as 0. Load chooses
  // by the same test, so the two must change together.
  for (const auto& [key, value] : now.Members())
    IsText(value) ? Prefs::SetString(key, value.Text())
                  : Prefs::SetInt(key, value.Int(value.Bool()));
}

void Progression::Delete() {
  const Json now = Encode(TemplateModel::Keystash);
  for (const auto& [key, value] : now.Members()) DeleteKey(key);
}
