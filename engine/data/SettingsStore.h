#pragma once
// Everything the game remembers between runs, as whole numbers, fractions and texts by key. A
// write is seen at once; a flush puts all writes since the last one on disk together, on a thread
// of its own, so that a crash or power cut leaves the state of one finished flush.
//
// A value keeps the kind it was written with, and reading it as another kind gives the fallback.

#include "engine/data/Json.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class SettingsFile;

class SettingsStore {
 public:
  using Value = std::variant<int64_t, double, std::string>;
  using Values = std::map<std::string, Value, std::less<>>;
  using Keyring = std::set<std::string, std::less<>>;

  // Reads the file, or starts one. A file that is damaged or something else is renamed, not
  // overwritten. Without a path nothing is kept.
  explicit SettingsStore(const std::string& path = {});
  // Flushes.
  ~SettingsStore();

  int64_t GetInt(std::string_view key, int64_t fallback = 0) const;
  double GetFraction(std::string_view key, double fallback = 0) const;
  std::string GetText(std::string_view key, std::string_view fallback = {}) const;
  Json GetJson(std::string_view key) const;  // of a text; null for any other
  void SetInt(std::string_view key, int64_t value);
  void SetFraction(std::string_view key, double value);
  void SetText(std::string_view key, std::string_view value);

  bool Has(std::string_view key) const { return values_.contains(key); }
  void Remove(std::string_view key);
  void Clear();
  std::vector<std::string> Keys() const;
  const Values& all() const { return values_; }

  // The keys written or removed since the last flush.
  const Keyring& changes() const { return changed_; }
  bool changed() const { return !changed_.empty(); }
  int flushes() const { return flushes_; }  // that had something to write

  // For the end of a frame: returns at once.
  void Flush();
  // Runs at the start of each flush that has something to write. What it writes goes to disk in one
  // with that.
  std::function<void()> beforeFlush;
  // For pause and quit: returns when everything is on disk. False when that failed; what could
  // not be written is tried again with the next flush.
  bool FlushNow();
  // Tries that again now, and returns at once.
  void Retry();

  enum class Trouble {
    kNone,
    kInUse,       // another game held the file at the start: nothing was read
    kCannotOpen,  // the disk was full or read-only at the start: nothing was read
    kCannotWrite  // the last flush failed; over when one succeeds
  };
  Trouble trouble() const;
  bool remembers() const { return file_ != nullptr; }
  // It began empty because its file was damaged, not because it is new.
  bool lost() const { return lost_; }

 private:
  void Set(std::string_view key, Value value);
  void NoteChange(std::string_view key);

  Values values_;
  // Texts that were asked for as JSON. Some are large, and read in every frame.
  mutable std::map<std::string, Json, std::less<>> parsed_;
  Keyring changed_;
  int flushes_ = 0;
  std::unique_ptr<SettingsFile> file_;
  Trouble atStart_ = Trouble::kNone;
  bool lost_ = false;
};
