#pragma once
// A report for the debug HUD, announced by name from the folder that knows its subject, so that any
// page can offer it (DebugRows::Hud). It is read in every frame: it changes nothing, and says so
// when its feature is not there.

#include "app/Plugs.h"
#include "engine/data/Text.h"

struct DebugText {
  using Source = std::string (*)();

  DebugText(std::string_view name, Source source,
            std::source_location from = std::source_location::current());

  static Source Find(std::string_view name);  // none when this build lacks it
  static std::vector<std::string> Names();

  // ---- for writing them ----
  static std::string Coloured(std::string_view label, std::string_view color, const auto& value) {
    return Concat(label, "<color=", color, ">", value, "</color>\n");
  }
  static std::string Lines(const auto& entries) {
    std::string text;
    for (const auto& entry : entries) text += Concat(entry, "\n");
    return text;
  }
};
