// What English words mean, from the dictionary file that the build makes.
#include "engine/data/Files.h"
#include "server/GameServer.h"
#include "server/Route.h"

#include <algorithm>
#include <map>
#include <mutex>
#include <optional>
#include <stdexcept>

namespace {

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

// Each line of its file is "word<TAB>category<TAB>meaning", the usual meaning of a word first.
class Dictionary {
 public:
  // Read when it is first asked for, and kept.
  static const Dictionary& At(const std::string& path) {
    static std::mutex mutex;
    static std::map<std::string, Dictionary> all;
    const std::lock_guard lock(mutex);
    return all.try_emplace(path, path).first->second;
  }

  explicit Dictionary(const std::string& path) {
    const std::optional<std::string> text = Files::Read(path);
    if (!text) throw std::runtime_error("The dictionary is missing");
    lines_ = Split(*text, "\n", EmptyParts::Drop);
    std::ranges::stable_sort(lines_, {}, WordOf);
  }

  std::optional<Json> Define(const std::string& word) const {
    if (auto found = Find(word, {})) return found;
    for (const Ending& ending : kEndings) {
      if (!word.ends_with(ending.ending)) continue;
      const std::string_view stem(word.data(), word.size() - ending.ending.size());
      const std::string basic = Concat(stem, ending.basic);
      if (basic.size() < kShortestBasic) continue;
      if (auto found = Find(basic, ending.kinds)) return found;
    }
    return std::nullopt;
  }

 private:
  static std::string_view WordOf(std::string_view line) { return line.substr(0, line.find('\t')); }

  // Its usual meaning as one of these kinds of word; as any when none is named.
  std::optional<Json> Find(std::string_view word, std::string_view kinds) const {
    for (const std::string& line : std::ranges::equal_range(lines_, word, {}, WordOf)) {
      const auto parts = Split(line, "\t");
      if (kinds.empty() || Contains(kinds, parts.at(1)))
        return Json().Set("lexical_category", parts.at(1)).Set("definition", parts.at(2));
    }
    return std::nullopt;
  }

  std::vector<std::string> lines_;
};

const Route kDefinition("GET", "/api/word/definitions/*", [](ServerRequest& request) {
  const std::string& word = request.names[0];
  auto definition =
      Dictionary::At(request.server.contentFolder() + "/definitions.txt").Define(ToLower(word));
  if (!definition) return request.Refuse();
  // The game shows a definition only for exactly the word it asked for.
  return Success().Set("definition", definition->Set("lookup", word));
});

}  // namespace
