/*
 * Keeps an event's progress in the settings and swaps it when another run begins. LoadFor writes
 * the new run into the record, compares its name with the stored one, and lets ChangeRun put the
 * last run's settings aside and bring back any kept of the new one. Only then is the record
 * decoded, and only if the names now agree.
 */
#include "app/player/EventProgression.h"

#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/play/Settings.h"

#include <algorithm>

Json EventProgression::Stored() const {
  return IsEnciphered() ? CKeystash::GetJson(Key()) : Prefs::GetJson(Key());
}

bool EventProgression::LoadFor(const RunId& run) {
  TakeRun(run);
  // Encoded after TakeRun, so that the name is spelled as a stored one would be.
  const std::string name = RunOf(Encode(TemplateModel::Keystash));
  Keys keys = OwnKeys();
  if (const std::string_view others = OtherKeys(); !others.empty())
    for (const std::string& key : Settings::store().Keys())
      if (key.starts_with(others)) keys.push_back(key);
  ChangeRun(keys, RunOf(Stored()), name);
  // Stored() is read again, as ChangeRun may have put this run's settings back.
  const bool goesOn = !name.empty() && RunOf(Stored()) == name;
  if (goesOn) LoadFromJSON();
  return goesOn;
}

// The latest stay, also one that is still to come.
void EventProgression::ChangeRun(const Keys& keys, std::string_view last, std::string_view next) {
  constexpr size_t kMost = 2;
  if (last == next) return;
  // The first key names the place, so `keys` must not be empty and must begin alike for each run.
  const std::string place = Concat("ended ", keys[0]);
  const Json before = CKeystash::GetJson(place);
  Json ended = before;
  const auto isOfRun = [&](std::string_view key) { return std::ranges::count(keys, key) > 0; };
  if (!last.empty()) ended.Set(last, WholePlayer::Copy(isOfRun));
  // Cleared before PutBack, or settings that only the last run had would leak into the next.
  for (const std::string& key : keys) Prefs::DeleteKey(key);
  WholePlayer::PutBack(ended[next]);
  ended.Remove(next);
  // With 5 and 6 put aside, a change from 7 to 8 adds 7 and drops 5.
  while (ended.size() > kMost)
    ended.Remove(std::ranges::min(ended.Members(), {}, &JsonMember::name).name);
  if (ended != before) CKeystash::SetJson(place, ended);
}

template <class F>
static void ForEachMark(const EventProgression& progression, F&& visit) {
  // The fields are those of the dynamic type, so the address must be that of the whole object,
  // which dynamic_cast to void gives.
  Type::Find(typeid(progression))
      ->ForEachField(const_cast<void*>(dynamic_cast<const void*>(&progression)),
                     [&](const Field& field, void* record) {
                       if (const std::string* const by = field.Mark("run"))
                         visit(field, *static_cast<int*>(field.At(record)), *by == "timestamp");
                     });
}

void EventProgression::TakeRun(const RunId& run) {
  ForEachMark(*this, [&](const Field&, int& member, bool isStamp) {
    member = isStamp ? run.serverTimestamp : run.id;
  });
}

// Id 7 and stamp 1700 give "7 1700"; with neither stored it stays empty, without a space.
std::string EventProgression::RunOf(const Json& stored) const {
  std::string run;
  ForEachMark(*this, [&](const Field& field, int&, bool) {
    run += Concat(run.empty() ? "" : " ", stored[field.name()].Text());
  });
  return run;
}

void EventProgression::SaveToJSON() {
  const Json progress = Encode(TemplateModel::Keystash);
  IsEnciphered() ? CKeystash::SetJson(Key(), progress) : Prefs::SetJson(Key(), progress);
}

void EventProgression::Delete() {
  for (const std::string& key : OwnKeys()) Prefs::DeleteKey(key);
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

void Progression::Save() {
  const Json now = Encode(TemplateModel::Keystash);
  // A truth value goes through the fallback of Int: true becomes 1, false 0.
  for (const auto& [key, value] : now.Members())
    IsText(value) ? Prefs::SetString(key, value.Text())
                  : Prefs::SetInt(key, value.Int(value.Bool()));
}

EventProgression::Keys Progression::OwnKeys() const {
  Keys keys;
  const Json now = Encode(TemplateModel::Keystash);
  for (const auto& [key, value] : now.Members()) keys.push_back(key);
  return keys;
}
