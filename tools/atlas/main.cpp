// Makes atlases of the drawings in PROJECT/content/art, and shows art to people.
//   atlas PROJECT SET build OUT CACHE [WITHOUT ...]  all atlases, in full and in half size, but for
//                                                    those of features such as events/piggy
//   atlas PROJECT SET sheet PNG NAME ...             folders of art, or pictures of the set
//   atlas PROJECT SET serve OUT                      content/served, a file for each drawing
// SET is the folder of the picture set. Atlases stay in CACHE, too.

#include "tools/atlas/Atlases.h"
#include "tools/atlas/Cache.h"
#include "tools/atlas/Drawing.h"
#include "tools/atlas/Render.h"
#include "tools/atlas/Sheet.h"

#include <cstdio>
#include <span>
#include <stdexcept>

static std::vector<Drawing> Gather(DrawingReader& reader, std::span<const std::string> names) {
  std::vector<Drawing> drawings;
  for (const std::string& name : names) {
    const size_t before = drawings.size();
    if (name.starts_with("pictures/")) {
      drawings.push_back(reader.FromSet(name.substr(name.find('/') + 1), name, 192));
      continue;
    }
    for (const std::string& folder : reader.Folders()) {
      if (!(folder + "/").starts_with(name + "/")) continue;
      for (Drawing& drawing : reader.Read(folder)) drawings.push_back(std::move(drawing));
    }
    if (drawings.size() == before) throw std::runtime_error(name + ": no such art folder");
  }
  return drawings;
}

static void WriteFiles(DrawingReader reader, const std::filesystem::path& out) {
  namespace fs = std::filesystem;
  for (const std::string& folder : reader.Folders()) {
    const std::vector<Drawing> drawings = reader.Read(folder);
    fs::create_directories(out / folder);
    InParallel(drawings.size(), [&](size_t i) {
      WritePng(*Paint(drawings[i], 1), out / (drawings[i].name + ".png"));
    });
  }
}

int main(int argc, char** argv) try {
  const std::vector<std::string> words(argv + 1, argv + argc);
  const bool build = words.size() >= 5 && words[2] == "build";
  const bool sheet = words.size() >= 5 && words[2] == "sheet";
  const bool serve = words.size() == 4 && words[2] == "serve";
  if (!build && !sheet && !serve) {
    std::fprintf(stderr,
                 "usage: atlas PROJECT SET "
                 "(build OUT CACHE [WITHOUT ...] | serve OUT | sheet PNG NAME ...)\n");
    return 2;
  }
  DrawingReader reader(words[0] + "/content/art", words[1]);
  if (build) {
    const std::vector<std::string> leftOut(words.begin() + 5, words.end());
    return UpdateAtlases(reader, Cache(words[4]), words[0], words[3], leftOut) ? 0 : 1;
  }
  if (serve)
    WriteFiles({words[0] + "/content/served", words[1]}, words[3]);
  else
    WriteSheet(Gather(reader, std::span(words).subspan(4)), words[3]);
} catch (const std::exception& error) {
  std::fprintf(stderr, "atlas: %s\n", error.what());
  return 1;
}
