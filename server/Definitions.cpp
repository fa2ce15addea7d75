// What English words mean, from the dictionary file that the build makes.
#include "engine/data/Files.h"
#include "server/GameServer.h"

#include <optional>
#include <stdexcept>

namespace {

// A regular ending, what stands there in the basic form, and the kind of word that has it.
struct Ending {
  std::string_view ending, basic, category;
};
constexpr Ending kEndings[] = {
    {"ses", "s", "Noun"},      {"xes", "x", "Noun"},     {"zes", "z", "Noun"},
    {"ches", "ch", "Noun"},    {"shes", "sh", "Noun"},   {"ies", "y", "Noun"},
    {"men", "man", "Noun"},    {"s", "", "Noun"},        {"ies", "y", "Verb"},
    {"es", "e", "Verb"},       {"es", "", "Verb"},       {"s", "", "Verb"},
    {"ed", "e", "Verb"},       {"ed", "", "Verb"},       {"ing", "e", "Verb"},
    {"ing", "", "Verb"},       {"er", "e", "Adjective"}, {"er", "", "Adjective"},
    {"est", "e", "Adjective"}, {"est", "", "Adjective"},
};

// Each line of the dictionary is "word<TAB>category<TAB>meaning", the usual meaning first.
std::optional<Json> Find(std::string_view dictionary, std::string_view start) {
  const size_t line = dictionary.find(Concat("\n", start, "\t"));
  if (line == dictionary.npos) return std::nullopt;
  const size_t end = dictionary.find('\n', line + 1);
  const auto parts = Split(dictionary.substr(line + 1, end - line - 1), "\t");
  return Json().Set("lexical_category", parts.at(1)).Set("definition", parts.at(2));
}

std::optional<Json> Define(std::string_view dictionary, const std::string& word) {
  if (auto found = Find(dictionary, word)) return found;
  for (const Ending& ending : kEndings) {
    if (!word.ends_with(ending.ending)) continue;
    const std::string_view stem(word.data(), word.size() - ending.ending.size());
    if (auto found = Find(dictionary, Concat(stem, ending.basic, "\t", ending.category))) {
      return found;
    }
  }
  return std::nullopt;
}

const Route kDefinition("GET", "/api/word/definitions/*", [](ServerCall& call) {
  const auto dictionary = Files::Read(call.server.contentFolder() + "/definitions.txt");
  if (!dictionary) throw std::runtime_error("The dictionary is missing");
  auto definition = Define(*dictionary, ToLower(call.names[0]));
  if (!definition) return Json().Set("success", false);
  // The game shows a definition only for exactly the word it asked for.
  definition->Set("lookup", call.names[0]);
  return Json().Set("success", true).Set("definition", *definition);
});

}  // namespace
