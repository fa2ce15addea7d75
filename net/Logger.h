#pragma once
// Switches for logs that are too long for every day. Features test theirs before they write them.

#include "engine/data/Log.h"

struct Logger {
  static inline bool Leagues, GameEvents, Machines, Profile, Store, EncodableModel;
  static inline bool Enabled = true;

  static void Setup(bool enabled) { Enabled = enabled; }
  static void Log(std::string_view message) {
    if (Enabled) ::Log::Info(message);
  }
  static void Warn(std::string_view message) {
    if (Enabled) ::Log::Warning(message);
  }
};
