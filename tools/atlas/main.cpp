// Builds the atlases of one art folder, in full and in half size.
//   atlas ART NAME FOLDER CACHE
// reads the drawings in ART/NAME and writes NAME.atlas and NAME@half.atlas with their pages into
// FOLDER. What was rendered stays in CACHE, so only changed drawings cost time.

#include "tools/atlas/Drawing.h"
#include "tools/atlas/Pages.h"

#include <cstdio>
#include <exception>

int main(int argc, char** argv) {
  if (argc != 5) {
    std::fprintf(stderr, "usage: atlas ART NAME FOLDER CACHE\n");
    return 2;
  }
  const std::string art = argv[1], name = argv[2], folder = argv[3], cache = argv[4];
  try {
    std::filesystem::create_directories(folder);
    const std::vector<Drawing> drawings = ReadDrawings(art, name);
    WritePages(drawings, Render(drawings, 1, cache + "/full"), 1, folder, name);
    WritePages(drawings, Render(drawings, 0.5f, cache + "/half"), 0.5f, folder, name + "@half");
  } catch (const std::exception& error) {
    std::fprintf(stderr, "atlas: %s\n", error.what());
    return 1;
  }
}
