#pragma once
// The typefaces that come with the game, by file name ("Quicksand-Bold"). Labels that name none
// use the standard one.

#include "engine/draw/Font.h"

#include <string>
#include <string_view>

class Fonts {
 public:
  // Reads every font in a folder. "Quicksand-Bold" becomes the standard one, else the first; the
  // others help out with letters that it lacks. False when there is none.
  static bool Load(const std::string& folder);

  static FontRef Get(std::string_view name);  // none, with a log line, when there is no such font
  static const FontRef& standard();
};

std::string ToText(const FontRef& font);
bool FromText(std::string_view text, FontRef& font);
