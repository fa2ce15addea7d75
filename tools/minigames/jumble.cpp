// Writes the words of Word Jumble: those of each theme, by their length.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"

using namespace KVQ::Minigames;

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  Json categories;
  for (const Theme& theme : ReadThemes(Files::Read(argv[1]).value_or(""))) {
    Json byLength;
    for (size_t length = 3; length <= 7; ++length) {
      std::string words;
      for (const std::string& word : theme.words)
        if (word.size() == length) words += (words.empty() ? "" : "-") + word;
      if (!words.empty()) byLength.Set(std::to_string(length), words);
    }
    if (!byLength.empty()) categories.Set(theme.name, byLength);
  }
  return !categories.empty() && Files::Write(argv[3], categories.Write()) ? 0 : 1;
}
