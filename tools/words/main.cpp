// wordlists DICTIONARIES LISTS OUTPUT_FOLDER
// Writes the word lists of every language, and the first levels of the English games, as the game
// reads them: an array of words for each length.
#include "tools/words/DefinedLevels.h"
#include "tools/words/DullWords.h"
#include "tools/words/Sources.h"

#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <stdexcept>
#include <vector>

namespace {

using Path = std::filesystem::path;

struct List {
  const char* folder;
  size_t firstTier, lastTier;
  size_t shortest, longest;
};

// For the generator that opens one tier after another.
constexpr List kTierLists[] = {
    {"RWDBase", 0, 0, 3, 7}, {"RWDExp1", 1, 1, 3, 7}, {"RWDExp2", 2, 2, 3, 7},
    {"RWDExp3", 3, 3, 3, 7}, {"RWDExp4", 4, 4, 3, 7},
};
// For the generator that weighs how common a word is.
constexpr List kFrequencyLists[] = {
    {"CommonWords", 0, 0, 2, 8},
    {"UncommonWords", 1, 1, 2, 8},
    {"RareWords", 2, 4, 2, 8},
};

template <class Words>
void Write(const Path& path, const Words& words) {
  std::filesystem::create_directories(path.parent_path());
  std::ofstream file(path, std::ios::binary);
  const char* before = "[\"";
  for (const std::string& word : words) {
    file << before << word << '"';
    before = ",\n\"";
  }
  file << (words.empty() ? "[]\n" : "]\n");
  if (!file.flush()) throw std::runtime_error(path.string() + ": cannot be written");
}

void Write(const Path& folder, const List& list, const Lexicon& lexicon) {
  for (size_t letters = list.shortest; letters <= list.longest; ++letters) {
    std::vector<std::string> words;
    for (size_t tier = list.firstTier; tier <= list.lastTier; ++tier) {
      const auto& more = lexicon.words(tier, letters);
      words.insert(words.end(), more.begin(), more.end());
    }
    Write(folder / list.folder / (std::to_string(letters) + ".json"), words);
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::fprintf(stderr, "usage: wordlists DICTIONARIES LISTS OUTPUT_FOLDER\n");
    return 2;
  }
  try {
    for (const std::string language : kLanguages) {
      Lexicon lexicon = LoadLexicon(language, arguments[1], arguments[2]);
      Path folder = Path(arguments[3]) / language;
      for (const List& list : kFrequencyLists) Write(folder / "lists", list, lexicon);
      if (language != "en") continue;
      SetDullWordsAside(lexicon);
      for (const List& list : kTierLists) Write(folder / "lists", list, lexicon);
      Write(folder / "Levels/android/en/Defined_Levels.json",
            DefinedLevels(lexicon, TextOf(std::string(arguments[2]) + "/levels.txt")));
    }
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return 0;
}
