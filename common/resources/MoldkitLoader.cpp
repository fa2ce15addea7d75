/*
 * Finds a template by trying folders in a fixed order. Search begins with the current theme's
 * folder, goes on to the default theme's, then to the extra folders it was given, and returns the
 * first hit. A miss in the first folder is logged as a warning even if a later one succeeds; null
 * comes back after an error.
 */
#include "common/resources/MoldkitLoader.h"

#include "app/App.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"

static std::string Folder(std::string_view folder, std::string_view theme) {
  std::string path(folder);
  // "Moldkits/StatViews" becomes "Moldkits/StatViews/", with the theme's name and a slash after it
  // if there is one. An empty folder gets no leading slash.
  if (!path.empty() && !path.ends_with('/')) path += '/';
  return theme.empty() ? path : Concat(path, theme, "/");
}

std::string MoldkitLoader::ThemedFolder(std::string_view folder) {
  return Folder(folder, App::CurrentThemeName());
}

SceneObject* MoldkitLoader::Search(std::string_view caller, std::string_view folder,
                                   std::string_view moldkitName,
                                   const std::vector<std::string>& subFolders) {
  const auto load = [&](const std::string& from) {
    return WGResources::Load<SceneObject>(from + std::string(moldkitName));
  };
  const std::string theme = App::CurrentThemeName();
  std::string from = Folder(folder, theme);
  if (SceneObject* found = load(from)) return found;
  Log::Warning(caller, " No moldkit found for type ", from, moldkitName);

  // Without a theme, or with the default one, this would only repeat the search above or look for
  // a theme not in use.
  if (!theme.empty() && theme != kDefaultTheme) {
    from = Folder(folder, kDefaultTheme);
    Log::Warning(caller, " Attempting to load backup mldkit from ", from, moldkitName);
    if (SceneObject* found = load(from)) return found;
  }
  // These are tried with the current theme, not with the default one.
  for (const std::string& subFolder : subFolders)
    if (SceneObject* found = load(Folder(subFolder, theme))) return found;

  // Here `from` is the last main folder tried; the extra folders are not named.
  Log::Error(caller, " No moldkit found for type ", from, moldkitName);
  return nullptr;
}

SceneObject* MoldkitLoader::LoadMoldkit(std::string_view featureName,
                                        std::string_view moldkitName) {
  return Search("MoldkitLoader.LoadMoldkit()", Concat("Moldkits/", featureName), moldkitName);
}
