// Makes the dictionary of the game server from a WordNet database folder, for the English words
// that the games take:
//
//   make-definitions /usr/share/wordnet meanings.txt content/words/lists/en definitions.txt
//
// One line is "word<TAB>category<TAB>meaning", sorted by word, with the usual meaning of each. What
// was written for the game about a word, or about the one that it is a form of, wins. Delicate
// words and those without a meaning are left out. The rest stands once more in "explained.txt"
// beside the lists, from which the game knows what a player may look up.
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <limits>
#include <map>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

namespace {

struct Category {
  const char* file;
  const char* name;
  char type;  // as usage counts call it
};
constexpr Category kCategories[] = {{"noun", "Noun", '1'},
                                    {"verb", "Verb", '2'},
                                    {"adj", "Adjective", '3'},
                                    {"adv", "Adverb", '4'}};

// Meanings that do not belong in a family game; the word's next meaning counts.
constexpr const char* kUnwanted[] = {
    "slur",   "obscene", "vulgar", "offensive", "disparag", "despicable", "contempt",  "sex",
    "penis",  "vagina",  "anus",   "genital",   "breasts",  "buttocks",   "prostitut", "whore",
    "erotic", "coitus",  "bowel",  "excrement", "feces",    "urin",       "menstru",   "marijuana",
    "cocain", "heroin",  "opium",  "narcotic",  "addict",   "subnormal",  "naked",     "brothel"};

// What was written for the game counts as used more than any word is.
constexpr int kUsesOfWritten = 500'000;
constexpr int kAnyUses = std::numeric_limits<int>::min();

// A regular ending, what stands there in the basic form, and the kinds of word that have it.
struct Ending {
  std::string_view ending, basic, kinds;
};
constexpr Ending kEndings[] = {
    {"ies", "y", "Noun Verb"},  {"men", "man", "Noun"},    {"s", "", "Noun Verb"},
    {"es", "", "Noun Verb"},    {"ied", "y", "Verb"},      {"ed", "e", "Verb"},
    {"ed", "", "Verb"},         {"ing", "e", "Verb"},      {"ing", "", "Verb"},
    {"ier", "y", "Adjective"},  {"er", "e", "Adjective"},  {"er", "", "Adjective"},
    {"iest", "y", "Adjective"}, {"est", "e", "Adjective"}, {"est", "", "Adjective"},
};
// What is left of a shorter word is another one: LEST is no form of L, nor THIS of THI.
constexpr size_t kShortestBasic = 3;

struct Entry {
  int uses = 0;
  std::string category, meaning;
};
using Dictionary = std::map<std::string, std::vector<Entry>>;

bool IsPlainWord(const std::string& word) {
  return std::all_of(word.begin(), word.end(), [](char c) { return c >= 'a' && c <= 'z'; });
}

std::ifstream Open(const std::string& path) {
  std::ifstream file(path);
  if (!file) {
    std::fprintf(stderr, "Cannot read %s\n", path.c_str());
    std::exit(1);
  }
  return file;
}

// How often texts use a word in a category, all meanings together, by "word%type".
std::map<std::string, int> ReadUses(const std::string& folder) {
  std::map<std::string, int> uses;
  std::ifstream file = Open(folder + "/cntlist.rev");
  std::string sense;
  for (int number, count; file >> sense >> number >> count;) {
    const size_t type = sense.find('%') + 1;
    if (sense[type] == '5') sense[type] = '3';  // a second type of adjective
    uses[sense.substr(0, type + 1)] += count;
  }
  return uses;
}

// The meaning at this place of a data file, or an empty text when the word is only a name there
// ("Turkey") or the meaning is unwanted.
std::string ReadMeaning(std::ifstream& data, long place, const std::string& word) {
  data.seekg(place);
  std::string line;
  std::getline(data, line);
  const size_t bar = line.find(" | ");
  const std::string words = line.substr(0, bar);
  if (words.find(" " + word + " ") == words.npos && words.find(" " + word + "(") == words.npos) {
    return {};
  }
  std::string meaning = line.substr(bar + 3);
  meaning.resize(std::min(meaning.find("; \""), meaning.size()));  // examples follow
  meaning.resize(meaning.find_last_not_of(" ;") + 1);
  for (const char* unwanted : kUnwanted) {
    if (meaning.find(unwanted) != meaning.npos) return {};
  }
  return meaning;
}

void ReadCategory(const std::string& folder, const Category& category,
                  const std::map<std::string, int>& uses, Dictionary& dictionary) {
  std::ifstream data = Open(folder + "/data." + category.file);
  std::ifstream index = Open(folder + "/index." + category.file);
  for (std::string line; std::getline(index, line);) {
    // word, type, meanings, n, n pointers, meanings, used meanings, places of the meanings
    std::istringstream fields(line);
    std::string word, skipped;
    int meanings = 0, pointers = 0;
    if (!(fields >> word >> skipped >> meanings >> pointers) || !IsPlainWord(word)) continue;
    for (int i = 0; i < pointers + 2; ++i) fields >> skipped;
    for (long place; fields >> place;) {
      const std::string meaning = ReadMeaning(data, place, word);
      if (meaning.empty()) continue;
      const auto count = uses.find(word + "%" + category.type);
      dictionary[word].push_back({count == uses.end() ? 0 : count->second, category.name, meaning});
      break;
    }
  }
}

// "word | kind | meaning", one a line.
void ReadWritten(const std::string& path, Dictionary& dictionary) {
  constexpr std::string_view kBar = " | ";
  std::ifstream file = Open(path);
  for (std::string line; std::getline(file, line);) {
    const size_t first = line.find(kBar), second = line.find(kBar, first + 1);
    if (line.starts_with('#') || second == line.npos) continue;
    const std::string category = line.substr(first + kBar.size(), second - first - kBar.size());
    std::vector<Entry>& entries = dictionary[line.substr(0, first)];
    std::erase_if(entries, [&](const Entry& entry) { return entry.category == category; });
    entries.push_back({kUsesOfWritten, category, line.substr(second + kBar.size())});
  }
}

void ReadIrregularForms(const std::string& folder, const Category& category,
                        Dictionary& dictionary) {
  std::ifstream file = Open(folder + "/" + category.file + ".exc");
  for (std::string line; std::getline(file, line);) {
    std::istringstream fields(line);
    std::string form, basic;
    fields >> form >> basic;
    const auto found = dictionary.find(basic);
    if (found == dictionary.end() || !IsPlainWord(form) || form == basic) continue;
    for (Entry entry : found->second) {
      // "goes" is listed as a noun only, because as a verb it is regular.
      const bool isVerbToo = form.ends_with("s") && entry.category == "Verb";
      if (entry.category != category.name && !isVerbToo) continue;
      // What the form means as a word of its own comes first, unless only WordNet says so.
      entry.uses = entry.uses == kUsesOfWritten ? kUsesOfWritten - 1 : entry.uses - 1'000'000;
      dictionary[form].push_back(entry);
    }
  }
}

// The entry in most use among those of these kinds; of any kind when none is named.
const Entry* Find(const Dictionary& dictionary, const std::string& word, std::string_view kinds,
                  int fewestUses) {
  const auto found = dictionary.find(word);
  const Entry* best = nullptr;
  if (found == dictionary.end()) return best;
  for (const Entry& entry : found->second) {
    const bool fits = kinds.empty() || kinds.find(entry.category) != kinds.npos;
    if (fits && entry.uses >= fewestUses && (!best || entry.uses > best->uses)) best = &entry;
  }
  return best;
}

const Entry* FindWithForms(const Dictionary& dictionary, const std::string& word, int fewestUses) {
  if (const Entry* own = Find(dictionary, word, {}, fewestUses)) return own;
  for (const auto& [ending, basic, kinds] : kEndings) {
    if (!word.ends_with(ending)) continue;
    const std::string stem = word.substr(0, word.size() - ending.size()).append(basic);
    if (stem.size() < kShortestBasic) continue;
    // TAPED comes from TAPE, so what TAP means is no matter.
    if (Find(dictionary, stem, kinds, kAnyUses)) return Find(dictionary, stem, kinds, fewestUses);
  }
  return nullptr;
}

const Entry* Explain(const Dictionary& dictionary, const std::string& word) {
  const Entry* const written = FindWithForms(dictionary, word, kUsesOfWritten - 1);
  return written ? written : FindWithForms(dictionary, word, kAnyUses);
}

// What the games take, in capitals, without the delicate ones.
std::set<std::string> ReadWords(const std::string& lists) {
  std::set<std::string> words;
  std::string word;
  for (const char* const list : {"/asked.txt", "/accepted.txt"})
    for (std::ifstream file = Open(lists + list); file >> word;) words.insert(word);
  for (std::ifstream file = Open(lists + "/delicate.txt"); file >> word;) words.erase(word);
  return words;
}

std::string Lower(std::string word) {
  for (char& c : word) c = static_cast<char>(c | 0x20);
  return word;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 5) {
    std::fputs("make-definitions WORDNET-FOLDER MEANINGS WORD-LISTS OUTPUT\n", stderr);
    return 2;
  }
  const std::string folder = argv[1], lists = argv[3];
  const auto uses = ReadUses(folder);
  Dictionary dictionary;
  for (const Category& category : kCategories) ReadCategory(folder, category, uses, dictionary);
  ReadWritten(argv[2], dictionary);
  for (const Category& category : kCategories) ReadIrregularForms(folder, category, dictionary);

  std::ofstream definitions(argv[4]), explained(lists + "/explained.txt");
  for (const std::string& word : ReadWords(lists)) {
    const Entry* const entry = Explain(dictionary, Lower(word));
    if (!entry) continue;
    definitions << Lower(word) << '\t' << entry->category << '\t' << entry->meaning << '\n';
    explained << word << '\n';
  }
  definitions.close();
  explained.close();
  return definitions && explained ? 0 : 1;
}
