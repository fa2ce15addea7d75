/*
 * Finds files for the running game by trying places in a fixed order, the game's own before the
 * shared ones. Texts and textures go through Locate, which looks in two folders; templates go
 * through ReadTemplate, which also asks Shelves. LoadAll only gathers names and lets ReadTemplate
 * choose the version of each.
 */
#include "common/resources/WGResources.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "common/resources/MoldkitLoader.h"
#include "common/resources/Shelves.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

#include <initializer_list>
#include <set>

static constexpr const char* kTemplate = ".xml";

static const std::string& Game() {
  return App::Configuration()->appConfig->gamePathName;
}

std::string WGResources::gameResourcesPath() {
  return Concat("game/", Game(), "/");
}

// With its ending; empty when neither folder has such a file.
static std::string Locate(std::string_view fileName, std::initializer_list<const char*> endings,
                          bool warn) {
  const std::string own = WGResources::gameResourcesPath();
  // The folder counts before the ending: the game's own .csv wins over a shared .txt of the same
  // name.
  for (const std::string& folder : {own, WGResources::genericResourcesPath()})
    for (const char* ending : endings)
      if (std::string path = Concat(folder, fileName, ending); Resources::Exists(path)) return path;
  if (warn) Log::Warning("WordGameResources: Could not load ", own, fileName);
  return "";
}

// Shelves leave out "Moldkits/", and the default theme lies right on them.
static std::string OnShelf(std::string_view path) {
  constexpr std::string_view kMoldkits = "Moldkits/";
  if (path.starts_with(kMoldkits)) path.remove_prefix(kMoldkits.size());
  return Replace(path, Concat("/", MoldkitLoader::kDefaultTheme, "/"), "/");
}

SceneObject* WGResources::ReadTemplate(std::string_view fileName, bool warn) {
  const std::string own = Concat(gameResourcesPath(), fileName), name = OnShelf(fileName);
  // The order is the rule here: own folder, own version on a shelf, generic folder, shared version
  // on a shelf. Moving one changes which template a game gets.
  for (const std::string& path : {own, Shelves::Find(name, Game()),
                                  Concat(genericResourcesPath(), fileName), Shelves::Find(name)})
    if (!path.empty() && Resources::HasTemplate(path)) return Resources::Template(path);
  if (warn) Log::Warning("WordGameResources: Could not load ", own);
  return nullptr;
}

std::optional<std::string> WGResources::ReadText(std::string_view fileName, bool warn) {
  const std::string path = Locate(fileName, {".txt", ".json", ".csv"}, warn);
  return path.empty() ? std::nullopt : Resources::Bytes(path);
}

TextureRef WGResources::ReadTexture(std::string_view fileName, bool warn) {
  const std::string path = Locate(fileName, {".png", ".jpg"}, warn);
  return path.empty() ? nullptr : Texture::Load(Resources::Locate(path));
}

std::vector<SceneObject*> WGResources::LoadAll(std::string_view folder) {
  if (folder.ends_with('/')) folder.remove_suffix(1);
  const std::string inside = folder.empty() ? "" : Concat(folder, "/");
  // A set, so that a template found in several places is loaded once, and the result is sorted by
  // name.
  std::set<std::string> names;
  for (std::string in : {gameResourcesPath() + inside, genericResourcesPath() + inside}) {
    // The slash at the end is dropped only now, so that an empty folder also gives a proper path.
    in.pop_back();
    for (const std::string& path : Resources::List(in, kTemplate))
      names.insert(path.substr(path.rfind('/') + 1));
  }
  // The closing slash must still be there, since OnShelf removes the default theme only between
  // two slashes.
  std::string shelf = OnShelf(inside);
  if (!shelf.empty()) shelf.pop_back();
  for (const std::string& owner : {Game(), std::string()})
    for (const std::string& name : Shelves::List(shelf, owner)) names.insert(name);

  std::vector<SceneObject*> all;
  for (const std::string& name : names)
    if (SceneObject* one = ReadTemplate(inside + name, true)) all.push_back(one);
  return all;
}
