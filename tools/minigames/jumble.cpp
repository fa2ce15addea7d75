// Writes the words of Word Jumble: those of each theme, by their length. Only the word itself
// counts in the game, so none is asked for whose letters spell another of its theme, or an ugly
// one.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "minigames/frame/themes/Themes.h"
#include "tools/words/UnwantedWords.h"

#include <algorithm>

using namespace KVQ::Minigames;

static std::string SortedLetters(std::string word) {
  std::ranges::sort(word);
  return word;
}

static std::set<std::string> UglyLetters() {
  std::set<std::string> ugly;
  for (const char* const list : {WORDS_FOLDER "/slurs.txt", WORDS_FOLDER "/crude.txt"})
    for (const std::string& word : UnwantedWords(Files::Read(list).value(), "en").Entries())
      ugly.insert(SortedLetters(ToUpper(word)));
  return ugly;
}

int main(int argc, char** argv) {
  if (argc != 4) return 2;
  const std::set<std::string> ugly = UglyLetters();
  Json categories;
  for (const Theme& theme : ReadThemes(Files::Read(argv[1]).value_or(""))) {
    const auto isFair = [&](const std::string& word) {
      const std::string letters = SortedLetters(word);
      return !ugly.contains(letters) &&
             std::ranges::count(theme.words, letters, SortedLetters) == 1;
    };
    Json byLength;
    for (size_t length = 3; length <= 7; ++length) {
      std::string words;
      for (const std::string& word : theme.words)
        if (word.size() == length && isFair(word)) words += (words.empty() ? "" : "-") + word;
      if (!words.empty()) byLength.Set(std::to_string(length), words);
    }
    if (!byLength.empty()) categories.Set(theme.name, byLength);
  }
  return !categories.empty() && Files::Write(argv[3], categories.Write()) ? 0 : 1;
}
