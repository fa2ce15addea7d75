#include "tools/words/Sources.h"

#include "tools/words/Affixes.h"
#include "tools/words/Letters.h"

#include <fstream>
#include <iterator>
#include <stdexcept>
#include <unordered_set>
#include <vector>

namespace {

struct Source {
  const char* language;
  const char* file;
  size_t tier = Lexicon::kAccepted;
};

// In order: a word keeps the first tier that has it. Only the smallest English lists can be trusted
// to hold what people know; all else that is asked for was chosen by hand.
constexpr Source kSources[] = {
    {"en", "dict/scowl/english-words.10", 0},
    {"en", "dict/scowl/american-words.10", 0},
    {"en", "dict/scowl/english-words.20", 0},
    {"en", "dict/scowl/american-words.20", 0},
    {"en", "dict/scowl/english-words.35", 1},
    {"en", "dict/scowl/american-words.35", 1},
    {"en", "dict/scowl/english-words.40"},
    {"en", "dict/scowl/american-words.40"},
    {"en", "dict/scowl/english-words.50"},
    {"en", "dict/scowl/american-words.50"},
    {"en", "dict/scowl/english-words.55"},
    {"en", "dict/scowl/american-words.55"},
    {"en", "dict/scowl/english-words.60"},
    {"en", "dict/scowl/american-words.60"},
    {"en", "dict/scowl/english-words.70"},
    {"en", "dict/scowl/american-words.70"},
    {"en", "dict/scowl/british-words.10"},
    {"en", "dict/scowl/british-words.20"},
    {"en", "dict/scowl/british-words.35"},
    {"en", "dict/scowl/british-words.40"},
    {"en", "dict/scowl/british-words.50"},
    {"en", "dict/scowl/british-words.60"},
    {"es", "dict/spanish"},
    {"es", "hunspell/es_ES.dic"},
    {"fr", "dict/french"},
    {"de", "dict/ngerman"},
};

// One word a line. A .dic file holds stems, and the rules for their forms lie beside it.
std::string WordsOf(const std::string& path) {
  if (!path.ends_with(".dic")) return TextOf(path);
  const Affixes affixes(TextOf(path.substr(0, path.size() - 3) + "aff"));
  return affixes.Inflect(TextOf(path), Lexicon::kLongest);
}

// The German dictionary knows commands only with an -e, which hardly anybody says: LERN, RENN,
// SEGEL.
std::string CommandsIn(std::string_view words) {
  const std::vector<std::string_view> lines = LinesIn(words);
  const std::unordered_set<std::string_view> known(lines.begin(), lines.end());
  std::string commands;
  for (std::string_view word : lines) {
    // What has LERNE and LERNT beside LERNEN is a verb, and so is what has SEGELT beside SEGELN.
    const bool isShort = word.ends_with("eln") || word.ends_with("ern");
    if (!isShort && !word.ends_with("en")) continue;
    const std::string command(word.substr(0, word.size() - (isShort ? 1 : 2)));
    if (known.contains(command + "t") && (isShort || known.contains(command + "e")))
      commands += command + '\n';
  }
  return commands;
}

}  // namespace

std::string TextOf(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error(path + ": cannot be read");
  return {std::istreambuf_iterator<char>(file), {}};
}

Lexicon LoadLexicon(const std::string& language, const std::string& dictionaries,
                    const std::string& lists, size_t longest) {
  Lexicon lexicon(language,
                  {.slurs = {TextOf(lists + "/slurs.txt"), language},
                   .crude = {TextOf(lists + "/crude.txt"), language},
                   .delicate = {TextOf(lists + "/delicate.txt"), language}},
                  longest);
  lexicon.ReadSorted(TextOf(lists + "/" + language + ".txt"));
  for (const Source& source : kSources) {
    if (source.language != language) continue;
    const std::string words = WordsOf(dictionaries + "/" + source.file);
    lexicon.ReadDictionary(words, source.tier);
    if (language == "de") lexicon.ReadDictionary(CommandsIn(words), source.tier);
  }
  return lexicon;
}
