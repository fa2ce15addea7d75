#pragma once
// The bases of what events, and the daily challenge, keep of a player's progress: one JSON text
// under a settings key of their own.

#include "engine/data/Json.h"

#include <string_view>

class KeptProgress {
 public:
  virtual ~KeptProgress() = default;

  static Json ReadKey(std::string_view key);  // null when there is none, or a damaged one
  static void WriteKey(std::string_view key, const Json& progress);  // on disk after this frame
  static void DeleteKey(std::string_view key);
};

class EventProgression : public KeptProgress {
 public:
  virtual void LoadFromJSON() {}
  virtual void SaveToJSON() {}
  virtual void Delete() {}
};

class Progression : public KeptProgress {
 public:
  virtual void Load() {}
  virtual void Save() {}
  virtual void Delete() {}
};
