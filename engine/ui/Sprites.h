#pragma once
// All pictures that come with the game, by name ("ui/icons/gear"). Templates name them in any field
// of type SpriteRef; code asks `Get`.

#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>

class Atlas;

class Sprites {
 public:
  // Reads every atlas in a folder; of those that exist in half size too, the half one when the
  // display has no use for more. After Screen::Start and before templates are read. False when
  // there is none.
  static bool Load(const std::string& folder);
  static void Clear();

  // None, with one log line for each name, when there is no such sprite: it then draws nothing.
  static SpriteRef Get(std::string_view name);
  static bool Has(std::string_view name);
  static std::string NameOf(const SpriteRef& sprite);
  static const Atlas& atlas();
};

std::string ToText(const SpriteRef& sprite);
bool FromText(std::string_view text, SpriteRef& sprite);
