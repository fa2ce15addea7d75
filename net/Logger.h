#pragma once
// Switches for logs that are too long for every day. Features test theirs before they write them.

#include <string_view>

struct Logger {
  static inline bool Leagues, GameEvents, Machines, Profile, Store, EncodableModel;

  static void Setup(bool enabled);
  static void Log(std::string_view message);
  static void Warn(std::string_view message);
};
