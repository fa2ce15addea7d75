#include "common/resources/WGResources.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"

#include <initializer_list>
#include <map>

static constexpr const char* kTemplate = ".xml";

std::string WGResources::gameResourcesPath() {
  return Concat("game/", App::Configuration()->appConfig->gamePathName, "/");
}

std::string WGResources::genericResourcesPath() {
  return "game/WordGame/Generic/";
}

// With its ending; empty when neither folder has such a file.
static std::string Locate(std::string_view fileName, std::initializer_list<const char*> endings,
                          bool warn) {
  const std::string own = WGResources::gameResourcesPath();
  for (const std::string& folder : {own, WGResources::genericResourcesPath()})
    for (const char* ending : endings)
      if (std::string path = Concat(folder, fileName, ending); Resources::Exists(path)) return path;
  if (warn) Log::Warning("WordGameResources: Could not load ", own, fileName);
  return "";
}

SceneObject* WGResources::ReadTemplate(std::string_view fileName, bool warn) {
  const std::string path = Locate(fileName, {kTemplate}, warn);
  return path.empty() ? nullptr : Resources::Template(path.substr(0, path.rfind('.')));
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
  std::map<std::string, std::string> paths;  // by file name; the game's own come first and stay
  for (std::string in : {gameResourcesPath(), genericResourcesPath()}) {
    in += folder;
    if (in.ends_with('/')) in.pop_back();
    for (const std::string& path : Resources::List(in, kTemplate))
      paths.emplace(path.substr(path.rfind('/') + 1), path);
  }
  std::vector<SceneObject*> all;
  for (const auto& [name, path] : paths)
    if (SceneObject* one = Resources::Template(path)) all.push_back(one);
  return all;
}
