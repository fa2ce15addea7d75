#include "engine/ui/Sprites.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/ui/Screen.h"

#include <SDL.h>
#include <set>
#include <unordered_map>

namespace {

constexpr std::string_view kEnding = ".atlas", kHalfEnding = "@half.atlas";

// Pixels a unit up to which half-size pictures look as sharp as whole ones.
constexpr float kHalfIsEnough = 0.55f;

struct Loaded {
  Atlas atlas;
  std::unordered_map<const Sprite*, std::string> names;  // filled when first asked
  std::set<std::string, std::less<>> missing;            // already in the log
};

Loaded& All() {
  static Loaded loaded;
  return loaded;
}

// Pixels a unit when the window has grown over the whole display.
float LargestScale() {
  SDL_DisplayMode display;
  const float now = Screen::fit().scale;
  if (SDL_GetDesktopDisplayMode(0, &display) != 0) return now;
  return std::max(now, ScreenFit::For({float(display.w), float(display.h)}).scale);
}

}  // namespace

bool Sprites::Load(const std::string& folder) {
  const bool small = LargestScale() <= kHalfIsEnough;
  bool any = false;
  for (const std::string& file : Files::List(folder)) {
    if (!file.ends_with(kEnding) || file.ends_with(kHalfEnding)) continue;
    const std::string name = folder + "/" + file.substr(0, file.size() - kEnding.size());
    const bool half = small && Files::Exists(Concat(name, kHalfEnding));
    any |= All().atlas.Load(Concat(name, half ? kHalfEnding : kEnding));
  }
  All().names.clear();
  All().missing.clear();
  return any;
}

void Sprites::Clear() {
  All() = {};
}

SpriteRef Sprites::Get(std::string_view name) {
  SpriteRef sprite = All().atlas.Find(name);
  if (!sprite && !name.empty() && All().missing.emplace(name).second) {
    Log::Warning("No sprite ", name);
  }
  return sprite;
}

bool Sprites::Has(std::string_view name) {
  return All().atlas.Find(name) != nullptr;
}

std::string Sprites::NameOf(const SpriteRef& sprite) {
  Loaded& all = All();
  if (all.names.empty()) {
    for (const std::string& name : all.atlas.Names()) all.names[all.atlas.Find(name).get()] = name;
  }
  const auto found = all.names.find(sprite.get());
  return found == all.names.end() ? std::string() : found->second;
}

const Atlas& Sprites::atlas() {
  return All().atlas;
}

std::string ToText(const SpriteRef& sprite) {
  return Sprites::NameOf(sprite);
}

bool FromText(std::string_view text, SpriteRef& sprite) {
  sprite = Sprites::Get(text);
  return sprite || text.empty();
}
