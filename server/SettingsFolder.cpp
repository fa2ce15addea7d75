#include "server/SettingsFolder.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"

#include <algorithm>
#include <chrono>

static std::filesystem::file_time_type ChangedAt(const std::string& path) {
  std::error_code gone;
  return std::filesystem::last_write_time(path, gone);
}

void SettingsFolder::Collect(const std::string& folder) {
  found_[folder] = ChangedAt(folder);
  for (const std::string& name : Files::List(folder)) {
    if (name.ends_with('/'))
      Collect(folder + name);
    else
      found_[folder + name] = ChangedAt(folder + name);
  }
}

// Every request asks for some settings, and reading all files takes longer than most answers.
bool SettingsFolder::IsAsRead() const {
  // Two changes within a moment may bear the same time.
  const Time settled = Time::clock::now() - std::chrono::milliseconds(100);
  return !found_.empty() && std::ranges::all_of(found_, [&](const auto& found) {
    return found.second < settled && ChangedAt(found.first) == found.second;
  });
}

Json SettingsFolder::Read(std::string_view name, std::string_view game) {
  if (!path_.empty() && !IsAsRead()) {
    found_.clear();
    read_.clear();
    Collect(path_ + "/");
  }
  const auto joined = [&](const std::string& ending) {
    Json all = Json::EmptyObject();
    for (const auto& [path, changed] : found_)
      if (path.ends_with(ending)) JoinInto(all, ReadFile(path), path + ": ");
    return all;
  };
  Json settings = joined(Concat("/", name, ".json"));
  Merge(settings, joined(Concat("/", name, ".", game, ".json")));
  return settings;
}

Json SettingsFolder::ReadFile(const std::string& path) {
  if (!read_.insert(path).second) return lastGood_[path];
  std::string error;
  const std::optional<Json> read = Json::Parse(Files::Read(path).value_or(""), &error);
  if (read && read->IsObject())
    lastGood_[path] = *read;
  else
    Complain(Concat(path, ": ", read ? "is no JSON object" : error));
  return lastGood_[path];
}

void SettingsFolder::JoinInto(Json& all, const Json& part, const std::string& where) {
  for (const auto& [name, value] : part.Members()) {
    if (!all.Has(name))
      all.Set(name, value);
    else if (value.IsObject() && all[name].IsObject())
      JoinInto(all.Edit(name), value, Concat(where, name, "."));
    else
      Complain(Concat(where, name, " is given by another file, too"));
  }
}

void SettingsFolder::Complain(const std::string& fault) {
  if (told_.insert(fault).second) Log::Error(fault);
}

void Merge(Json& json, const Json& changes) {
  for (const auto& [name, value] : changes.Members()) {
    if (value.IsObject() && json[name].IsObject())
      Merge(json.Edit(name), value);
    else
      json.Set(name, value);
  }
}
