// sounds OUTPUT_FOLDER VOICES RECIPE
// Makes the sound, or the series of sounds, that a recipe describes. The files are named after it.
#include "tools/sounds/Recipe.h"
#include "tools/sounds/Synth.h"

#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace {

// An empty file gives an empty text; one that cannot be opened throws.
std::string TextOf(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error(path + ": cannot be read");
  return {std::istreambuf_iterator<char>(file), {}};
}

// Files are written as they are made, so a failure leaves those before it in the folder. The first
// take has no number, and neither has a single sound: chime.txt with a series of two and two takes
// gives chime1.wav, chime1-2.wav, chime2.wav and chime2-2.wav.
void Make(const std::filesystem::path& folder, const std::string& voices, const std::string& path) {
  Recipe recipe;
  recipe.Read(voices, TextOf(voices));
  recipe.Read(path, TextOf(path));
  std::string name = std::filesystem::path(path).stem().string();
  for (size_t i = 0; i < recipe.count(); ++i) {
    for (int take = 0; take < recipe.takes; ++take) {
      std::string file = (folder / name).string();
      if (recipe.count() > 1) file += std::to_string(i + 1);
      if (take > 0) file += "-" + std::to_string(take + 1);
      file += ".wav";
      if (!WriteWav(file, Render(recipe, i, take), recipe.rate)) {
        throw std::runtime_error(file + ": cannot be written");
      }
    }
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::fprintf(stderr, "usage: sounds OUTPUT_FOLDER VOICES RECIPE\n");
    return 2;
  }
  // Trouble in reading, understanding or writing ends here as one message and exit code 1; 2 is
  // kept for a wrong call.
  try {
    Make(arguments[1], arguments[2], arguments[3]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return 0;
}
