#pragma once
// Switches for logs that are too long for every day. Features test theirs before they write them.

#include "engine/data/Log.h"
#include "engine/scene/World.h"

struct Logger {
  static inline bool &Leagues = PerWorld(false), &GameEvents = PerWorld(false),
                     &Machines = PerWorld(false), &Profile = PerWorld(false),
                     &Store = PerWorld(false), &EncodableModel = PerWorld(false),
                     &Enabled = PerWorld(true);

  static void Setup(bool enabled) { Enabled = enabled; }
  static void Log(std::string_view message) {
    if (Enabled) ::Log::Info(message);
  }
  static void Warn(std::string_view message) {
    if (Enabled) ::Log::Warning(message);
  }
};
