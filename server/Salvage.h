#pragma once
// What can still be read of a damaged database: often all but a few rows, as a copy that was made
// while somebody wrote into the file has a page too many.

#include <string>

struct Salvage {
  // Writes a sound database of it to `path`, where there is none yet, and logs what is missing.
  // False when it can't be one: then there is nothing at `path`.
  static bool Copy(const std::string& damaged, const std::string& path);
};
