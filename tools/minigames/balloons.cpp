// Writes the categories of Word Balloon: the words of each theme, in a group for each length, so
// that a level mixes short and long ones. KING could be popped out of KINGDOM, and the rest of that
// would stay: only words without another one in them do.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

#include <algorithm>
#include <map>

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  Json categories;
  for (const Theme& theme : ReadThemes(Files::Read(argv[1]).value_or(""))) {
    std::map<size_t, Json> byLength;
    for (const std::string& word : theme.words) {
      const auto isInside = [&](const std::string& other) {
        return other != word && Contains(word, other);
      };
      if (std::ranges::none_of(theme.words, isInside)) byLength[word.size()].Add(word);
    }
    Json groups;
    for (const auto& [length, words] : byLength) groups.Add(words);
    categories.Set(theme.name, groups);
  }
  const std::string file = argv[3];
  Files::MakeFolder(file.substr(0, file.rfind('/')));
  return !categories.empty() && Files::Write(file, categories.Write()) ? 0 : 1;
}
