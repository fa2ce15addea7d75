/*
 * Keeps the report functions by name: constructing a DebugText registers one for all games, and
 * Find returns it, or null when no report has that name.
 */
#include "debug/panel/DebugText.h"

static Lasting<Plugs<DebugText::Source>> Sources("debug text");

DebugText::DebugText(std::string_view name, Source source, std::source_location from) {
  Sources().Add({kAllGames, 0, std::string(name), from}, source);
}

DebugText::Source DebugText::Find(std::string_view name) {
  const Source* const source = Sources().Find(name);
  return source ? *source : nullptr;
}

std::vector<std::string> DebugText::Names() {
  std::vector<std::string> names;
  Sources().ForEach([&](Source, const Plug& plug) { names.push_back(plug.key); });
  return names;
}
