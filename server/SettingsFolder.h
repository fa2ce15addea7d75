#pragma once
// The readable files that people edit, also while the server runs: knobs, sample players and so on.
// Each feature has a folder of its own there, and all files of one name are joined: "knobs" is
// every knobs.json at any depth. What a knobs.Pocketril.json says goes before them in that game.
// A value that two files of the same rank give is a fault.

#include "engine/data/Json.h"

#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>

class SettingsFolder {
 public:
  explicit SettingsFolder(std::string path) : path_(std::move(path)) {}

  // An object, as the files stand now. While an edited one is no JSON, its last good state counts;
  // of a doubled value, the first by path. Each fault is logged once.
  Json Read(std::string_view name, std::string_view game);

 private:
  using Time = std::filesystem::file_time_type;

  void Collect(const std::string& folder);
  bool IsAsRead() const;
  Json ReadFile(const std::string& path);
  void JoinInto(Json& all, const Json& part, const std::string& where);
  void Complain(const std::string& fault);

  const std::string path_;
  std::map<std::string, Time> found_;     // when folders, which end with "/", and files changed
  std::set<std::string> read_;            // the paths of those found that have been read since
  std::map<std::string, Json> lastGood_;  // by path
  std::set<std::string> told_;
};

// Members of `changes` replace those of `json`; objects are joined member by member.
void Merge(Json& json, const Json& changes);
