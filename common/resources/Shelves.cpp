/*
 * Builds an index of templates and texts from the paths of all resource files and answers lookups
 * from it. Every public method goes through Indexed(), which rebuilds the index when the revision
 * of Resources has changed. Template keys are sorted, which lets List read a shelf as one run of
 * neighbours.
 */
#include "common/resources/Shelves.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/scene/Resources.h"

#include <map>

namespace {

struct Index {
  std::map<std::string, std::string, std::less<>> templates;  // paths, by "Shelf/Name[@Game]"
  std::map<std::string, std::vector<std::string>, std::less<>> texts;  // by language
  std::vector<std::string> doubles;

  void AddTemplate(const std::string& path);
  void AddTexts(const std::string& path);
};

// The key starts at the first folder with a capital letter: for
// "events/piggy/Windows/Neon/PiggyBankPopup" the loop passes "events" and "piggy" and stores
// "Windows/Neon/PiggyBankPopup". The file's own name is never taken for a shelf, as no slash
// follows it. When a key is taken, the earlier path keeps it.
void Index::AddTemplate(const std::string& path) {
  for (size_t at = 0, end; (end = path.find('/', at)) != path.npos; at = end + 1) {
    if (path[at] < 'A' || path[at] > 'Z') continue;
    const auto [known, added] = templates.emplace(path.substr(at), path);
    if (added) return;
    doubles.push_back(Concat(path, ".xml has the name of ", known->second, ".xml"));
    return Log::Error(doubles.back());
  }
}

void Index::AddTexts(const std::string& path) {
  const size_t slash = path.rfind('/');
  // The slash in front lets a "texts" folder at the very top match too, but not one called
  // "mytexts".
  if (Concat("/", path.substr(0, slash)).ends_with("/texts"))
    texts[path.substr(slash + 1)].push_back(path + ".txt");
}

// One walk through the folders for each start of the game; no file is opened.
const Index& Indexed() {
  static Index index;
  static int indexed = -1;
  if (indexed == Resources::Revision()) return index;
  indexed = Resources::Revision();
  index = {};
  for (const std::string& file : Resources::All()) {
    if (file.starts_with("game/")) continue;  // what lies there is found by its path
    if (file.ends_with(".xml")) index.AddTemplate(file.substr(0, file.size() - 4));
    if (file.ends_with(".txt")) index.AddTexts(file.substr(0, file.size() - 4));
  }
  return index;
}

}  // namespace

// An exact match only: a game without its own version gets an empty path, not the shared one.
std::string Shelves::Find(std::string_view name, std::string_view game) {
  const auto& templates = Indexed().templates;
  const auto found = templates.find(Concat(name, game.empty() ? "" : "@", game));
  return found == templates.end() ? "" : found->second;
}

std::vector<std::string> Shelves::List(std::string_view shelf, std::string_view game) {
  const auto& templates = Indexed().templates;
  const std::string inside = Concat(shelf, "/");
  std::vector<std::string> names;
  for (auto at = templates.lower_bound(inside);
       at != templates.end() && at->first.starts_with(inside); ++at) {
    const std::string file = at->first.substr(inside.size());
    const size_t mark = file.find('@');
    // "PiggyBankPopup@Pocketril" splits into the name and the owner "Pocketril"; without a mark
    // the owner is empty, which matches a call without a game. A further slash means a deeper
    // folder, which is not listed.
    const std::string owner = mark == file.npos ? "" : file.substr(mark + 1);
    if (owner == game && !Contains(file, "/")) names.push_back(file.substr(0, mark));
  }
  return names;
}

std::vector<std::string> Shelves::Texts(std::string_view language) {
  const auto& texts = Indexed().texts;
  const auto found = texts.find(language);
  return found == texts.end() ? std::vector<std::string>() : found->second;
}

std::vector<std::string> Shelves::Doubles() {
  return Indexed().doubles;
}
