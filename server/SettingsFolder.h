#pragma once
// The readable files that people edit, also while the server runs: knobs, sample players and so on.
// Each feature has a folder of its own there, and all files of one name are joined: "knobs" is
// every knobs.json at any depth. What a knobs.Pocketril.json says goes before them in that game.
// A value that two files of the same rank give is a fault.
//
// What is in a file counts once it fits the schema: the knobs.schema.json beside it, or in a folder
// above. Until then the last that did goes on to count, also after a restart: a row that is wrong,
// such as one knob or one type of events, costs only itself.

#include "engine/data/Json.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>

class SettingsFolder {
 public:
  // `memory`: the file that holds what counted last. Without one, it is forgotten at the end.
  explicit SettingsFolder(std::string path, std::string memory = {});

  // An object, as the files stand now; of a doubled value, the first by path.
  Json Read(std::string_view name, std::string_view game);
  // Looks for changes, and logs with file and place what can't count, and what has been taken out.
  void Refresh();
  std::string SchemaOf(const std::string& path) const;  // empty for none
  // Until this is said again, one look at the files must do. Without it, each reading takes one.
  void LookOnce() { looksLeft_ = 1; }

 private:
  using Time = std::filesystem::file_time_type;
  struct Text {
    std::string file, schema;
    bool operator==(const Text&) const = default;
  };

  void Collect(const std::string& folder);
  bool IsAsRead();
  std::string Inside(const std::string& path) const { return path.substr(path_.size() + 1); }
  void Take(const std::string& path);
  void DropDeleted();
  void JoinInto(Json& all, const Json& part, const std::string& where);

  const std::string path_, memory_;
  int looksLeft_ = -1;                 // no end
  std::map<std::string, Time> found_;  // when folders, which end with "/", and files changed
  std::map<std::string, Text> read_;   // by path, as last looked at
  Json good_ = Json::EmptyObject();    // by path within the folder: the last that fitted
  std::set<std::string> told_;         // which values are doubled
};

// Members of `changes` replace those of `json`; objects are joined member by member.
void Merge(Json& json, const Json& changes);
