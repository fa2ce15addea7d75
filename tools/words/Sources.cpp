#include "tools/words/Sources.h"

#include <fstream>
#include <iterator>
#include <stdexcept>

namespace {

struct Source {
  const char* language;
  const char* file;
  size_t tier;
};

// In order: a word keeps the first tier that has it. British spellings are taken, never asked for.
constexpr Source kSources[] = {
    {"en", "scowl/english-words.10", 0},
    {"en", "scowl/american-words.10", 0},
    {"en", "scowl/english-words.20", 0},
    {"en", "scowl/american-words.20", 0},
    {"en", "scowl/english-words.35", 1},
    {"en", "scowl/american-words.35", 1},
    {"en", "scowl/english-words.40", 2},
    {"en", "scowl/american-words.40", 2},
    {"en", "scowl/english-words.50", 2},
    {"en", "scowl/american-words.50", 2},
    {"en", "scowl/english-words.55", 3},
    {"en", "scowl/american-words.55", 3},
    {"en", "scowl/english-words.60", 3},
    {"en", "scowl/american-words.60", 3},
    {"en", "scowl/english-words.70", 4},
    {"en", "scowl/american-words.70", 4},
    {"en", "scowl/british-words.10", 4},
    {"en", "scowl/british-words.20", 4},
    {"en", "scowl/british-words.35", 4},
    {"en", "scowl/british-words.40", 4},
    {"en", "scowl/british-words.50", 4},
    {"en", "scowl/british-words.60", 4},
    {"es", "spanish", 2},
    {"fr", "french", 2},
    {"de", "ngerman", 2},
};

constexpr const char* kNames[] = {
    "scowl/english-proper-names.50", "scowl/english-proper-names.60",
    "scowl/english-proper-names.70", "scowl/american-proper-names.50",
    "scowl/english-upper.50",        "scowl/english-upper.70",
};

}  // namespace

std::string TextOf(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error(path + ": cannot be read");
  return {std::istreambuf_iterator<char>(file), {}};
}

Lexicon LoadLexicon(const std::string& language, const std::string& dictionaries,
                    const std::string& lists) {
  Lexicon lexicon(language);
  lexicon.Refuse(TextOf(lists + "/unwanted.txt"));
  lexicon.ReadFamiliar(TextOf(lists + "/" + language + ".txt"));
  if (language == "de") {
    for (const char* names : kNames) lexicon.RefuseNames(TextOf(dictionaries + "/" + names));
  }
  for (const Source& source : kSources) {
    if (source.language != language) continue;
    lexicon.ReadDictionary(TextOf(dictionaries + "/" + source.file), source.tier);
  }
  return lexicon;
}
