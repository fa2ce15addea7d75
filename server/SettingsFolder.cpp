/*
 * Serves settings from a tree of JSON files that may change at any time. Read first calls Refresh,
 * which lists the tree in found_, drops what was deleted and hands each settings file to Take.
 * Take checks the file and puts what counts into good_. Answers are joined from good_ and not from
 * the files, so a faulty edit leaves the earlier values in force.
 */
#include "server/SettingsFolder.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "server/Schema.h"

#include <algorithm>
#include <chrono>
#include <span>

static constexpr std::string_view kSchema = ".schema.json";

// With an error code, last_write_time doesn't throw for a missing file but gives the smallest
// time. That differs from the time noted, so a deletion shows as a change.
static std::filesystem::file_time_type ChangedAt(const std::string& path) {
  std::error_code gone;
  return std::filesystem::last_write_time(path, gone);
}

SettingsFolder::SettingsFolder(std::string path, std::string memory)
    : path_(std::move(path)), memory_(std::move(memory)) {
  // Anything but an object, as after a missing or damaged file, leaves good_ the empty object that
  // it starts as.
  if (const Json kept = Json::Parse(Files::Read(memory_).value_or("")).value_or(Json());
      kept.IsObject())
    good_ = kept;
}

void SettingsFolder::Collect(const std::string& folder) {
  // The folder's own time is noted too: a new file changes that, but none of the times of the
  // files already listed.
  found_[folder] = ChangedAt(folder);
  for (const std::string& name : Files::List(folder)) {
    if (name.ends_with('/'))
      Collect(folder + name);
    else
      found_[folder + name] = ChangedAt(folder + name);
  }
}

// Every request asks for some settings, and reading all files takes longer than most answers. So
// does a look at each of them, several times.
bool SettingsFolder::IsAsRead() {
  // At -1 every call looks. LookOnce sets 1: the next call makes it 0 and looks, and those after
  // it return here until LookOnce is called again.
  if (looksLeft_ == 0) return true;
  if (looksLeft_ > 0) --looksLeft_;
  // Two changes within a moment may bear the same time.
  const Time settled = Time::clock::now() - std::chrono::milliseconds(100);
  // all_of is true for an empty map, so without the first test the folder would never be read at
  // all.
  return !found_.empty() && std::ranges::all_of(found_, [&](const auto& found) {
    return found.second < settled && ChangedAt(found.first) == found.second;
  });
}

void SettingsFolder::Refresh() {
  if (path_.empty() || IsAsRead()) return;
  found_.clear();
  Collect(path_ + "/");
  const Json before = good_;
  // Has to come after Collect, as it takes whatever found_ lacks for deleted.
  DropDeleted();
  for (const auto& [path, changed] : found_)
    if (path.ends_with(".json") && !path.ends_with(kSchema)) Take(path);
  if (!memory_.empty() && good_ != before) Files::Write(memory_, good_.WritePretty());
}

Json SettingsFolder::Read(std::string_view name, std::string_view game) {
  Refresh();
  const auto joined = [&](const std::string& ending) {
    Json all = Json::EmptyObject();
    for (const auto& [path, changed] : found_)
      if (path.ends_with(ending) && !path.ends_with(kSchema))
        JoinInto(all, good_[Inside(path)], path + ": ");
    return all;
  };
  // The slash in front keeps "myknobs.json" from counting as "knobs".
  Json settings = joined(Concat("/", name, ".json"));
  // The game's own files are joined by themselves first. So a value that they share with the
  // general files replaces it, and isn't logged as doubled.
  Merge(settings, joined(Concat("/", name, ".", game, ".json")));
  return settings;
}

// ---- one file ----

std::string SettingsFolder::SchemaOf(const std::string& path) const {
  const std::filesystem::path file(path);
  const std::string name = file.filename().string();
  // Cut at the first dot, "knobs.Pocketril.json" gives "/knobs.schema.json", so the files for
  // single games share the general schema.
  const std::string schema = Concat("/", name.substr(0, name.find('.')), kSchema);
  // Goes upwards, so the nearest schema wins. With path_ "data", a file in data/a/b looks in
  // data/a/b, data/a and data, and stops once the folder is shorter than path_.
  for (std::string folder = file.parent_path(); folder.size() >= path_.size();
       folder = std::filesystem::path(folder).parent_path())
    if (found_.contains(folder + schema)) return folder + schema;
  return {};
}

// Who deletes more than he meant to finds it here.
static void TellGone(const Json& before, const Json& now, const std::string& where) {
  // Rows are matched by position: when [1, 2, 3] becomes [1, 3], it is row 2, the last, that is
  // reported.
  for (size_t i = 0; before.IsArray() && i < before.size(); ++i) {
    if (i < now.size())
      TellGone(before[i], now[i], Concat(where, i, "."));
    else
      Log::Warning(where, i, " has been taken out");
  }
  for (const auto& [name, value] : before.Members()) {
    if (!now.Has(name))
      Log::Warning(where, name, " has been taken out");
    else
      TellGone(value, now[name], Concat(where, name, "."));
  }
}

// JSON knows 3e5 as a number. Here somebody has mistyped 345.
static std::string LetterInANumber(std::string_view text) {
  bool quoted = false;
  int line = 1;
  char before = 0;
  for (size_t i = 0; i < text.size(); before = text[i++]) {
    if (text[i] == '\n') ++line;
    if (text[i] == '"') quoted = !quoted;
    // Skips the escaped character, so that \" doesn't end the string.
    if (quoted && text[i] == '\\') ++i;
    // In 3e5 the e follows a digit and is found; in true and false it follows a letter.
    if (!quoted && ToLower(text.substr(i, 1)) == "e" && before >= '0' && before <= '9')
      return Concat("has a letter in a number (line ", line, ")");
  }
  return {};
}

// Puts back what the row was before, if it was there.
static bool PutBack(Json& json, const Json& before, std::span<const std::string> row) {
  // The row must have at least one name; Take deals with the empty row itself.
  const std::string& name = row.front();
  if (row.size() > 1)
    return json.Has(name) && PutBack(json.Edit(name), before[name], row.subspan(1));
  if (before.Has(name))
    json.Set(name, before[name]);
  else
    json.Remove(name);
  return before.Has(name);
}

void SettingsFolder::Take(const std::string& path) {
  const std::string schema = SchemaOf(path);
  const Text text{Files::Read(path).value_or(""),
                  schema.empty() ? "" : Files::Read(schema).value_or("")};
  // The schema's text is compared as well, so a changed schema has its files checked again. An
  // unchanged faulty file stops here and isn't logged at every refresh.
  if (const auto read = read_.find(path); read != read_.end() && read->second == text) return;
  read_[path] = text;

  std::string error, faultOfRules;
  std::optional<Json> json = Json::Parse(text.file, &error);
  // No schema gives a null Json, which is still a value; only a broken schema leaves rules without
  // one.
  const std::optional<Json> rules =
      schema.empty() ? Json() : Json::Parse(text.schema, &faultOfRules);
  if (json && json->IsObject()) json->Remove("$schema");  // which tells editors where it is
  const std::string name = Inside(path);
  const Json before = good_[name];
  // An empty row stands for the whole file. The branches that set only faults leave it in place,
  // so the whole file is refused; Look replaces it with its own findings.
  Schema::Findings found{.refused = {Schema::Row()}};
  if (!json)
    found.faults = {error};
  else if (!json->IsObject())
    found.faults = {"is no JSON object"};
  else if (const std::string letter = LetterInANumber(text.file); !letter.empty())
    found.faults = {letter};
  else if (!rules)
    found.faults = {Concat("can't be checked, as its schema is broken: ", faultOfRules)};
  else
    found = Schema::Look(*rules, *json, before);
  for (const std::string& place : found.unknown)
    Log::Warning(path, ": ", place, " is no name that is known here; is it mistyped?");
  for (const std::string& fault : found.faults) Log::Error(path, ": ", fault);

  for (const Schema::Row& row : found.refused) {
    // Without json the only row is the empty one, so *json isn't reached.
    const bool wasRight = row.empty() ? good_.Has(name) : PutBack(*json, before, row);
    Log::Error(path, row.empty() ? "" : ": ", Join(row, "."),
               wasRight ? " counts as it was before" : " does not count",
               json && !schema.empty() ? "; see " + schema : "");
    if (row.empty()) return;  // it comes first
  }
  // Comes after the loop, when refused rows have been put back and no longer look as if they were
  // taken out.
  TellGone(before, *json, path + ": ");
  good_.Set(name, *json);
}

void SettingsFolder::DropDeleted() {
  // A copy, because the loop removes members from good_.
  const Json known = good_;
  for (const auto& [name, value] : known.Members()) {
    const std::string path = Concat(path_, "/", name);
    if (found_.contains(path)) continue;
    Log::Warning(path, " has been taken out");
    good_.Remove(name);
    // Otherwise a file that comes back with the same text would be skipped by Take and never count
    // again.
    read_.erase(path);
  }
}

// Joining {"x": {"p": 2, "q": 3}} into {"x": {"p": 1}} gives {"x": {"p": 1, "q": 3}} and logs x.p.
// told_ remembers the message, so later reads don't repeat it.
void SettingsFolder::JoinInto(Json& all, const Json& part, const std::string& where) {
  for (const auto& [name, value] : part.Members()) {
    if (!all.Has(name))
      all.Set(name, value);
    else if (value.IsObject() && all[name].IsObject())
      JoinInto(all.Edit(name), value, Concat(where, name, "."));
    else if (const std::string fault = Concat(where, name, " is given by another file, too");
             told_.insert(fault).second)
      Log::Error(fault);
  }
}

// {"a": {"x": 1, "y": 2}} changed by {"a": {"y": 3}} becomes {"a": {"x": 1, "y": 3}}. Arrays are
// replaced whole.
void Merge(Json& json, const Json& changes) {
  for (const auto& [name, value] : changes.Members()) {
    if (value.IsObject() && json[name].IsObject())
      Merge(json.Edit(name), value);
    else
      json.Set(name, value);
  }
}
