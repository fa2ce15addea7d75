/*
 * Finds files by relative path in an ordered list of root folders, where the first root that has
 * the path wins. Locate checks a path and turns it into a real one, and Exists, Bytes and Text
 * build on that. Listings read the folders of all roots and merge them into one sorted set. All
 * instead joins the walks kept for each root, and templates are left to Templates.
 */
#include "engine/scene/Resources.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/scene/Templates.h"

#include <algorithm>
#include <future>
#include <map>
#include <set>

using Paths = std::vector<std::string>;

static int revision = 0;
// All files, by root, in order.
static std::map<std::string, std::shared_future<Paths>, std::less<>> walked;

static Paths& Roots() {
  static Paths roots;
  return roots;
}

// Paths come from templates and levels too: none may lead out of the roots.
static bool IsInside(std::string_view path) {
  // The length 3 is given because the NUL, itself one of the refused characters, would otherwise
  // end the text.
  if (path.empty() || path.find_first_of(std::string_view("\\:\0", 3)) != path.npos) return false;
  const auto parts = Split(path, "/");
  return std::none_of(parts.begin(), parts.end(), [](const std::string& part) {
    return part.empty() || part == "." || part == "..";
  });
}

static void Collect(const std::string& root, const std::string& folder, const std::string& ending,
                    bool below, std::set<std::string>& found) {
  const std::string inside = folder.empty() ? "" : folder + "/";
  for (std::string name : Files::List(Concat(root, "/", folder))) {
    if (name.ends_with('/')) {
      name.pop_back();
      if (below) Collect(root, inside + name, ending, below, found);
    } else if (name.size() > ending.size() && name.ends_with(ending)) {
      // The name must be longer than the ending, so a file called just ".xml" is passed over. With
      // that ending, "a.xml" in folder "ui" gives "ui/a"; with an empty ending names stay whole.
      found.insert(inside + name.substr(0, name.size() - ending.size()));
    }
  }
}

static void Walk(std::string_view root, std::launch how) {
  // An async walk begins at once on another thread; a deferred one runs inside the first get(), on
  // the thread that calls All. The root is copied into the lambda because the caller's text may be
  // gone by then.
  walked[std::string(root)] = std::async(how, [root = std::string(root)] {
    std::set<std::string> found;
    Collect(root, "", "", true, found);
    return Paths(found.begin(), found.end());
  });
}

static void Add(std::string_view folder) {
  if (std::ranges::count(Roots(), folder) == 0) Roots().emplace_back(folder);
}

void Resources::AddMadeRoot(std::string_view folder) {
  // Starts no walk, so All has nothing for this root unless an earlier call walked it. Locate and
  // the listings read the disk and do find its files.
  Add(folder);
}

void Resources::AddLastingRoot(std::string_view folder) {
  // A walk from before is used again, even after ClearRoots, which empties only the list of roots.
  if (!walked.contains(folder)) Walk(folder, std::launch::async);
  Add(folder);
  ++revision;
}

void Resources::AddRoot(std::string_view folder) {
  // Replaces a walk kept from before, so adding a folder again lets All see its present files.
  Walk(folder, std::launch::deferred);
  Add(folder);
  ++revision;
}

void Resources::AddRootInFront(std::string_view folder) {
  // Taken out first, so that a folder already known moves to the front instead of standing twice.
  std::erase(Roots(), folder);
  Walk(folder, std::launch::deferred);
  Roots().emplace(Roots().begin(), folder);
  ++revision;
}

void Resources::ClearRoots() {
  Roots().clear();
  ++revision;
}

int Resources::Revision() {
  return revision;
}

std::string Resources::Locate(std::string_view path) {
  if (!IsInside(path)) return "";
  for (const std::string& root : Roots())
    if (std::string real = Concat(root, "/", path); Files::Exists(real)) return real;
  return "";
}

bool Resources::Exists(std::string_view path) {
  return !Locate(path).empty();
}

std::optional<std::string> Resources::Bytes(std::string_view path) {
  const std::string real = Locate(path);
  return real.empty() ? std::nullopt : Files::Read(real);
}

std::optional<std::string> Resources::Text(std::string_view path) {
  // Each ending is tried through all roots before the next one: "a.txt" in the last root wins over
  // "a.json" in the first. The bare path comes last.
  for (const char* ending : {".txt", ".json", ".csv"})
    if (auto text = Bytes(Concat(path, ending))) return text;
  return Bytes(path);
}

static std::vector<std::string> ListFiles(std::string_view folder, std::string_view ending,
                                          bool below) {
  std::set<std::string> found;
  const std::string dotted = ending.starts_with('.') ? std::string(ending) : Concat(".", ending);
  // An empty folder means the roots themselves, which IsInside would refuse.
  if (!folder.empty() && !IsInside(folder)) return {};
  for (const std::string& root : Roots()) Collect(root, std::string(folder), dotted, below, found);
  return {found.begin(), found.end()};
}

std::vector<std::string> Resources::List(std::string_view folder, std::string_view ending) {
  return ListFiles(folder, ending, false);
}

std::vector<std::string> Resources::ListBelow(std::string_view folder, std::string_view ending) {
  return ListFiles(folder, ending, true);
}

std::vector<std::string> Resources::All() {
  Paths all;
  for (const std::string& root : Roots()) {
    const auto files = walked.find(root);
    if (files == walked.end()) continue;  // made
    Paths both;
    // The union needs both sides sorted, which they are since each walk comes out of a std::set; a
    // path present in two roots is kept once. The get() waits for a walk still under way.
    std::ranges::set_union(std::move(all), files->second.get(), std::back_inserter(both));
    all = std::move(both);
  }
  return all;
}

SceneObject* Resources::Template(std::string_view path) {
  return Templates::Get(path);
}

bool Resources::HasTemplate(std::string_view path) {
  return Exists(Concat(path, ".xml"));
}

std::string Resources::PathOf(const SceneObject* original) {
  return Templates::PathOf(original);
}

std::vector<SceneObject*> Resources::Templates(std::string_view folder) {
  std::vector<SceneObject*> all;
  for (const std::string& path : List(folder, ".xml"))
    if (SceneObject* one = Template(path)) all.push_back(one);
  return all;
}

SceneObject* Resources::Make(std::string_view path, SceneObject* parent) {
  return SceneObject::Copy(Template(path), parent);
}
