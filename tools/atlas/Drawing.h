#pragma once
// The drawings of an art folder, completed so that each is an SVG file that stands alone. The
// atlas program renders them; README.md in content/art says how they are written.

#include <filesystem>
#include <string>
#include <vector>

struct Drawing {
  std::string name;  // path below the art folder, without ending: ui/icons/gear
  std::string svg;
  float width = 0, height = 0;  // design units
  // Nine-slice borders in design units; all 0 for a plain picture.
  float left = 0, bottom = 0, right = 0, top = 0;
  bool soft = false;  // a long gradient from top to bottom that must not show steps
};

// All drawings of one atlas, in the order of their names. Throws std::runtime_error with the name
// of the file that cannot be used and the reason.
std::vector<Drawing> ReadDrawings(const std::filesystem::path& art, const std::string& atlas);
