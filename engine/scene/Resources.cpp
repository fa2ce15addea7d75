#include "engine/scene/Resources.h"

#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "engine/scene/Templates.h"

#include <algorithm>
#include <map>
#include <set>

static int revision = 0;
// All files, by root, in order.
static std::map<std::string, std::vector<std::string>, std::less<>> walked;

static std::vector<std::string>& Roots() {
  static std::vector<std::string> roots;
  return roots;
}

// Paths come from templates and levels too: none may lead out of the roots.
static bool IsInside(std::string_view path) {
  if (path.empty() || path.find_first_of(std::string_view("\\:\0", 3)) != path.npos) return false;
  const auto parts = Split(path, "/");
  return std::none_of(parts.begin(), parts.end(), [](const std::string& part) {
    return part.empty() || part == "." || part == "..";
  });
}

void Resources::AddLastingRoot(std::string_view folder) {
  if (std::ranges::count(Roots(), folder) == 0) Roots().emplace_back(folder);
  ++revision;
}

void Resources::AddRoot(std::string_view folder) {
  walked.erase(std::string(folder));
  AddLastingRoot(folder);
}

void Resources::AddRootInFront(std::string_view folder) {
  std::erase(Roots(), folder);
  walked.erase(std::string(folder));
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
  for (const char* ending : {".txt", ".json", ".csv"})
    if (auto text = Bytes(Concat(path, ending))) return text;
  return Bytes(path);
}

static void Collect(const std::string& root, const std::string& folder, const std::string& ending,
                    bool below, std::set<std::string>& found) {
  const std::string inside = folder.empty() ? "" : folder + "/";
  for (std::string name : Files::List(Concat(root, "/", folder))) {
    if (name.ends_with('/')) {
      name.pop_back();
      // In an installed game one root stands inside the other.
      const bool isRoot = std::ranges::count(Roots(), Concat(root, "/", inside, name)) > 0;
      if (below && !isRoot) Collect(root, inside + name, ending, below, found);
    } else if (name.size() > ending.size() && name.ends_with(ending)) {
      found.insert(inside + name.substr(0, name.size() - ending.size()));
    }
  }
}

static std::vector<std::string> ListFiles(std::string_view folder, std::string_view ending,
                                          bool below) {
  std::set<std::string> found;
  const std::string dotted = ending.starts_with('.') ? std::string(ending) : Concat(".", ending);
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
  std::vector<std::string> all;
  for (const std::string& root : Roots()) {
    const auto [files, isNew] = walked.try_emplace(root);
    if (isNew) {
      std::set<std::string> found;
      Collect(root, "", "", true, found);
      files->second.assign(found.begin(), found.end());
    }
    std::vector<std::string> both;
    both.reserve(all.size() + files->second.size());
    std::ranges::set_union(std::move(all), files->second, std::back_inserter(both));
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
