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

// Each line of its file is "word<TAB>category<TAB>meaning". Forms have lines of their own.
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
    std::ranges::sort(lines_, {}, WordOf);
  }

  std::optional<Json> Define(std::string_view word) const {
    const auto line = std::ranges::lower_bound(lines_, word, {}, WordOf);
    if (line == lines_.end() || WordOf(*line) != word) return std::nullopt;
    const auto parts = Split(*line, "\t");
    return Json().Set("lexical_category", parts.at(1)).Set("definition", parts.at(2));
  }

 private:
  static std::string_view WordOf(std::string_view line) { return line.substr(0, line.find('\t')); }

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
