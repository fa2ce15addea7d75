// Writes the categories of the card game: each theme with its words.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

#include <filesystem>

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  Json categories;
  for (const Theme& theme : ReadThemes(Files::Read(argv[1]).value_or("")))
    for (const std::string& word : theme.words) categories.Edit(theme.name).Add(word);
  Files::MakeFolder(std::filesystem::path(argv[3]).parent_path());
  return !categories.empty() && Files::Write(argv[3], categories.Write()) ? 0 : 1;
}
