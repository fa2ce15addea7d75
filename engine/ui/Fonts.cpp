/*
 * Keeps the loaded fonts in one shared map and turns fonts into names and back. Load has to run
 * first: it fills the map and chooses the standard font.
 */
#include "engine/ui/Fonts.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"

#include <map>

namespace {

constexpr std::string_view kStandard = "Quicksand-Bold";

struct LoadedFonts {
  std::map<std::string, FontRef, std::less<>> fonts;
  FontRef standard;
};

LoadedFonts& AllFonts() {
  static LoadedFonts loaded;
  return loaded;
}

}  // namespace

bool Fonts::Load(const std::string& folder) {
  LoadedFonts& all = AllFonts();
  for (const std::string& file : Files::List(folder)) {
    if (!file.ends_with(".ttf") && !file.ends_with(".otf")) continue;
    FontRef font = Font::Load(folder + "/" + file);
    // Both endings have four characters, which are cut off for the name. A font that fails to load
    // is left out.
    if (font) all.fonts[file.substr(0, file.size() - 4)] = std::move(font);
  }
  if (all.fonts.empty()) return false;

  const auto usual = all.fonts.find(kStandard);
  // The map is sorted, so without the usual font the first name in alphabetical order wins.
  all.standard = usual == all.fonts.end() ? all.fonts.begin()->second : usual->second;
  for (const auto& [name, font] : all.fonts) {
    if (font != all.standard) all.standard->AddFallback(font);
  }
  return true;
}

FontRef Fonts::Get(std::string_view name) {
  const auto found = AllFonts().fonts.find(name);
  if (found != AllFonts().fonts.end()) return found->second;
  Log::Warning("No font ", name);
  return nullptr;
}

const FontRef& Fonts::standard() {
  return AllFonts().standard;
}

std::string ToText(const FontRef& font) {
  for (const auto& [name, known] : AllFonts().fonts) {
    if (known == font) return name;
  }
  return {};
}

bool FromText(std::string_view text, FontRef& font) {
  // Empty text means no font and succeeds; an unknown name also leaves null, but returns false.
  font = text.empty() ? nullptr : Fonts::Get(text);
  return font || text.empty();
}
