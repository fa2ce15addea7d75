// wordlists DICTIONARIES LISTS OUTPUT_FOLDER
// Writes the word lists of every language, and the first levels of the English games, as the game
// reads them.
#include "tools/words/DefinedLevels.h"
#include "tools/words/DullWords.h"
#include "tools/words/Sources.h"

#include <algorithm>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <vector>

namespace {

using Path = std::filesystem::path;
using Words = std::vector<std::string>;

// Both ranges include their ends. The tiers are put together, while each length gets a file of its
// own.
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
    {"RareWords", 2, 3, 2, 8},
};

// For grids, which spell longer words than any wheel: all that count.
constexpr List kLongList = {"long", 0, Lexicon::kAccepted, Lexicon::kLongest,
                            Lexicon::kLongestEver};

void Write(const Path& path, const std::string& text) {
  // An ofstream makes no folders, so without this the first run into an empty output folder would
  // fail.
  std::filesystem::create_directories(path.parent_path());
  std::ofstream file(path, std::ios::binary);
  // The flush comes before the test because a full disk may show only when the buffer is written;
  // in the destructor that error would be lost.
  if (!(file << text).flush()) throw std::runtime_error(path.string() + ": cannot be written");
}

// Keeps the order it is given. AB and CD become ["AB", a comma and a new line, then "CD"]; no
// words become []. Nothing is escaped, so a word must not hold quotes or backslashes.
std::string AsJson(const Words& words) {
  std::string text;
  for (const std::string& word : words) text += (text.empty() ? "\"" : ",\n\"") + word + '"';
  return "[" + text + "]\n";
}

// Sorts its own copy, because WordsOf goes tier by tier and length by length, which is not
// alphabetical as a whole.
std::string AsLines(Words words) {
  std::sort(words.begin(), words.end());
  std::string text;
  for (const std::string& word : words) text += word + '\n';
  return text;
}

// Words come by tier, then by length, then in alphabetical order. A tier from kTiers on, or a
// length above kLongestEver, makes Lexicon::words throw std::out_of_range.
Words WordsOf(const Lexicon& lexicon, size_t firstTier, size_t lastTier, size_t shortest = 2,
              size_t longest = Lexicon::kLongest) {
  Words words;
  for (size_t tier = firstTier; tier <= lastTier; ++tier) {
    for (size_t letters = shortest; letters <= longest; ++letters) {
      const auto& more = lexicon.words(tier, letters);
      words.insert(words.end(), more.begin(), more.end());
    }
  }
  return words;
}

// An array of words for each length.
void Write(const Path& folder, const List& list, const Lexicon& lexicon) {
  // From 3 to 7 this writes 3.json up to 7.json. A length without words still gets its file, with
  // an empty array.
  for (size_t letters = list.shortest; letters <= list.longest; ++letters) {
    Write(folder / list.folder / (std::to_string(letters) + ".json"),
          AsJson(WordsOf(lexicon, list.firstTier, list.lastTier, letters, letters)));
  }
}

// What words/levels/Vocabulary.h reads.
void WriteVocabulary(const Path& folder, const Lexicon& lexicon) {
  const Words accepted = WordsOf(lexicon, Lexicon::kAccepted, Lexicon::kAccepted);
  Words delicate;
  // Lexicon::Add puts a delicate word among the accepted ones whatever tier it was read for, so
  // this is the place to look for them.
  std::copy_if(accepted.begin(), accepted.end(), std::back_inserter(delicate),
               [&](const auto& word) { return lexicon.unwanted().delicate.Holds(word); });
  Write(folder / "asked.txt", AsLines(WordsOf(lexicon, 0, Lexicon::kAccepted - 1)));
  Write(folder / "accepted.txt", AsLines(accepted));
  Write(folder / "delicate.txt", AsLines(delicate));
  // Slurs and crude words come from the lists themselves, since Lexicon::Add lets none of them in.
  // An entry that had a star is written as its bare beginning.
  Write(folder / "slurs.txt", AsLines(lexicon.unwanted().slurs.Entries()));
  Write(folder / "crude.txt", AsLines(lexicon.unwanted().crude.Entries()));
}

// Pet rescue takes words of nine letters too, and accepts all three of its lists.
void WriteRescueLists(const Path& folder, const Lexicon& english) {
  // Here the first field begins a file name instead of naming a folder: "common_" and 3 make
  // common_3.json. The lexicon must have been loaded for nine letters or more; with the usual
  // limit of eight, the files for nine would be empty without any error.
  constexpr List kLists[] = {
      {"common_", 0, 0, 3, 9}, {"uncommon_", 1, 3, 3, 9}, {"rare_", 4, 4, 3, 9}};
  for (const List& list : kLists) {
    for (size_t letters = list.shortest; letters <= list.longest; ++letters) {
      Write(folder / (list.folder + std::to_string(letters) + ".json"),
            AsJson(WordsOf(english, list.firstTier, list.lastTier, letters, letters)));
    }
  }
}

// The base words of the first levels: levels.txt is for all games, levels-NAME.txt for one alone.
void WriteLevels(const Path& folder, const Path& lists, const Lexicon& english) {
  const Path levels = "Levels/android/en/Defined_Levels.json";
  // Made before the loop because the list of each single game is worked out with these words at
  // hand.
  const Words common = DefinedLevels(english, TextOf(lists / "levels.txt"));
  Write(folder / levels, AsJson(common));
  for (const auto& list : std::filesystem::directory_iterator(lists)) {
    // The stem of levels-NAME.txt is levels-NAME, and cutting off the seven characters of the
    // prefix leaves the game's folder. levels.txt has no hyphen, so it is not taken a second time.
    const std::string name = list.path().stem(), prefix = "levels-";
    if (name.starts_with(prefix))
      Write(folder / name.substr(prefix.size()) / levels,
            AsJson(DefinedLevels(english, TextOf(list.path()), common)));
  }
}

}  // namespace

int main(int count, char** arguments) {
  // The program's own name counts too, so three arguments make four. A wrong call returns 2, a
  // failure during the work 1.
  if (count != 4) {
    std::fprintf(stderr, "usage: wordlists DICTIONARIES LISTS OUTPUT_FOLDER\n");
    return 2;
  }
  try {
    for (const std::string language : kLanguages) {
      Lexicon lexicon = LoadLexicon(language, arguments[1], arguments[2]);
      Path folder = Path(arguments[3]) / language;
      if (language == "en") SetOddFormsAside(lexicon);
      WriteVocabulary(folder, lexicon);
      for (const List& list : kFrequencyLists) Write(folder / "lists", list, lexicon);
      if (language != "en") continue;
      // The order matters: the vocabulary and the frequency lists are already written, so whatever
      // this changes shows only in the tier lists and the levels.
      SetDullWordsAside(lexicon);
      for (const List& list : kTierLists) Write(folder / "lists", list, lexicon);
      WriteLevels(folder, arguments[2], lexicon);
    }
    const Path english = Path(arguments[3]) / "en";
    // Loaded again because the lexicon above dropped everything longer than eight letters while
    // reading. Neither odd forms nor dull words are set aside in this one.
    const Lexicon whole = LoadLexicon("en", arguments[1], arguments[2], Lexicon::kLongestEver);
    WriteRescueLists(english / "rescue", whole);
    Write(english, kLongList, whole);
  } catch (const std::exception& error) {
    // Files written before the error stay, so the output folder can hold a mixture of new and old
    // lists.
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
  return 0;
}
