#pragma once
// All pictures that come with the game, by name ("ui/icons/gear"). Templates name them in any field
// of type SpriteRef; code asks `Get`.
//
// Nothing is loaded that nobody asks for. Asking for a sprite, or for a template that names it,
// starts its page on the way to the graphics card, so ask early for what will show later. When a
// scene has gone, the pages that have been neither asked for nor drawn since then are given up. A
// SpriteRef stays good all the same: its page comes back when it is needed.

#include "engine/draw/Sprite.h"

#include <string>
#include <string_view>
#include <vector>

class Atlas;

class Sprites {
 public:
  // Opens a folder of atlases; in half size when the display has no use for more. After
  // Screen::Start and before templates are read. False when there are none.
  static bool Load(const std::string& folder);
  static void Clear();

  // None, with one log line for each name, when there is no such sprite: it then draws nothing.
  // Its art starts loading at once, or when it is first drawn: in a long list most never is.
  enum Art { kNow, kWhenSeen };
  static SpriteRef Get(std::string_view name, Art art = kNow);
  static bool Has(std::string_view name);
  static std::string NameOf(const SpriteRef& sprite);
  static Atlas& atlas();

  // Loads the atlas of an art folder and never gives it up: for what any moment may need. Pictures
  // that fill a screen are left out.
  static void Keep(std::string_view artFolder);
  // For tests: the files of the pages that take memory now, from the folder of atlases on, such as
  // "ui/icons.1.png".
  static std::vector<std::string> LoadedPages();

 private:
  friend class Screen;
  static void FollowScenes();
};

std::string ToText(const SpriteRef& sprite);
bool FromText(std::string_view text, SpriteRef& sprite);
