#include "server/SettingsFolder.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"

static void Collect(const std::string& folder, std::vector<std::string>& files) {
  for (const std::string& name : Files::List(folder)) {
    if (name.ends_with('/'))
      Collect(folder + name, files);
    else
      files.push_back(folder + name);
  }
}

Json SettingsFolder::Read(std::string_view name, std::string_view game) {
  std::vector<std::string> files;
  if (!path_.empty()) Collect(path_ + "/", files);
  const auto joined = [&](const std::string& ending) {
    Json all = Json::EmptyObject();
    for (const std::string& file : files)
      if (file.ends_with(ending)) JoinInto(all, ReadFile(file), file + ": ");
    return all;
  };
  Json settings = joined(Concat("/", name, ".json"));
  Merge(settings, joined(Concat("/", name, ".", game, ".json")));
  return settings;
}

Json SettingsFolder::ReadFile(const std::string& path) {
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
