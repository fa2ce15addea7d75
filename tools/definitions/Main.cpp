// Makes the dictionary of the game server from a WordNet database folder:
//
//   make-definitions /usr/share/wordnet definitions.txt
//
// One line is "word<TAB>category<TAB>meaning", sorted by word. A word has a line for each category
// it belongs to, the one in most use first, with its usual meaning; what meanings.txt says about a
// word wins. Irregular forms ("ran") have lines of their own; regular ones are left to the reader.
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <map>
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
constexpr const char* kUnwanted[] = {"slur",        "obscene", "vulgar",    "offensive",
                                     "disparaging", "sexual",  "prostitut", "genital"};

// Written for the game: "word | kind | meaning", one a line.
constexpr std::string_view kWritten =
#include "meanings.txt"
    ;
constexpr int kMoreUsesThanAny = 500'000;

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

void AddWritten(Dictionary& dictionary) {
  constexpr std::string_view kBar = " | ";
  std::istringstream lines{std::string(kWritten)};
  for (std::string line; std::getline(lines, line);) {
    const size_t first = line.find(kBar), second = line.find(kBar, first + 1);
    if (line.starts_with('#') || second == line.npos) continue;
    const std::string category = line.substr(first + kBar.size(), second - first - kBar.size());
    std::vector<Entry>& entries = dictionary[line.substr(0, first)];
    std::erase_if(entries, [&](const Entry& entry) { return entry.category == category; });
    entries.push_back({kMoreUsesThanAny, category, line.substr(second + kBar.size())});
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
      entry.uses -= 1'000'000;  // what the form means as a word of its own comes first
      dictionary[form].push_back(entry);
    }
  }
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 3) {
    std::fputs("make-definitions WORDNET-FOLDER OUTPUT\n", stderr);
    return 2;
  }
  const std::string folder = argv[1];
  const auto uses = ReadUses(folder);
  Dictionary dictionary;
  for (const Category& category : kCategories) ReadCategory(folder, category, uses, dictionary);
  AddWritten(dictionary);
  for (const Category& category : kCategories) ReadIrregularForms(folder, category, dictionary);

  std::ofstream output(argv[2]);
  output << "\n";  // so that every word stands between a line break and a tab
  for (auto& [word, entries] : dictionary) {
    std::stable_sort(entries.begin(), entries.end(),
                     [](const Entry& a, const Entry& b) { return a.uses > b.uses; });
    for (const Entry& entry : entries) {
      output << word << '\t' << entry.category << '\t' << entry.meaning << '\n';
    }
  }
  output.close();
  return output ? 0 : 1;
}
