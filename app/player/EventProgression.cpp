#include "app/player/EventProgression.h"

#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "app/player/RunId.h"

Json EventProgression::Stored() const {
  return IsEnciphered() ? CKeystash::GetJson(Key()) : Prefs::GetJson(Key());
}

bool EventProgression::LoadFor(const RunId& run) {
  const bool goesOn = TakeRun(run, Stored());
  if (goesOn) LoadFromJSON();
  return goesOn;
}

bool EventProgression::TakeRun(const RunId& run, const Json& stored) {
  int marked = 0, same = 0;
  Type::Find(typeid(*this))
      ->ForEachField(dynamic_cast<void*>(this), [&](const Field& field, void* record) {
        const std::string* const by = field.Mark("run");
        if (!by) return;
        int& member = *static_cast<int*>(field.At(record));
        member = *by == "timestamp" ? run.serverTimestamp : run.id;
        ++marked;
        same += stored[field.name()].Text() == ToText(member);
      });
  return marked > 0 && same == marked;
}

void EventProgression::LoadFromJSON() {
  Decode(Stored(), TemplateModel::Keystash);
}

void EventProgression::SaveToJSON() {
  const Json progress = Encode(TemplateModel::Keystash);
  IsEnciphered() ? CKeystash::SetJson(Key(), progress) : Prefs::SetJson(Key(), progress);
}

void EventProgression::Delete() {
  Prefs::DeleteKey(Key());
}

// ---- a component's own members ----

Json OwnProgression::Encode(TemplateModel) const {
  return EncodeKept(owner_, Json().Set(place_.run, run_));
}

bool OwnProgression::Decode(const Json& map, TemplateModel) {
  return DecodeKept(map, owner_), true;
}

bool OwnProgression::TakeRun(const RunId& run, const Json& stored) {
  run_ = run.id;
  return stored[place_.run].Text() == ToText(run_);
}

// ---- a key for each member ----

static bool IsText(const Json& value) {
  return value.kind() == Json::Kind::Text;
}

Json Progression::Stored() const {
  const Json now = Encode(TemplateModel::Keystash);
  Json stored = Json::EmptyObject();
  for (const auto& [key, value] : now.Members())
    if (Prefs::HasKey(key))
      stored.Set(key, IsText(value) ? Json(Prefs::GetString(key)) : Json(Prefs::GetInt(key)));
  return stored;
}

void Progression::Load() {
  Decode(Stored(), TemplateModel::Keystash);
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
