// Writes the categories of Word Balloon: the words of each theme, in a group for each length, so
// that a level mixes short and long ones.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

#include <map>

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  Json categories;
  for (const Theme& theme : ReadThemes(Files::Read(argv[1]).value_or(""))) {
    std::map<size_t, Json> byLength;
    for (const std::string& word : theme.words) byLength[word.size()].Add(word);
    Json groups;
    for (const auto& [length, words] : byLength) groups.Add(words);
    categories.Set(theme.name, groups);
  }
  const std::string file = argv[3];
  Files::MakeFolder(file.substr(0, file.rfind('/')));
  return !categories.empty() && Files::Write(file, categories.Write()) ? 0 : 1;
}
