#pragma once
// Finds a template by its shelf and its name: "StatViews" and "AnimatedCoin" for any folder's
// "StatViews/AnimatedCoin.xml" (see Shelves.h), or "Moldkits/FEATURE/NAME" in the game's folder. A
// theme's version lies one folder deeper, named after the theme; a theme that lacks one falls back
// to the default theme. What it returns is the template itself: copy it.

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <string>
#include <string_view>
#include <vector>

class MoldkitLoader {
 public:
  static constexpr std::string_view kDefaultTheme = "Skeuomorphic";

  // None, with an error in the log, when there is no such template.
  static SceneObject* LoadMoldkit(std::string_view featureName, std::string_view moldkitName);
  // The T on the template that is named after it.
  template <class T>
  static T* LoadMoldkit(std::string_view featureName) {
    SceneObject* const found = LoadMoldkit(featureName, TypeName<T>());
    return found ? found->Get<T>() : nullptr;
  }

  // ---- for others that keep templates in folders ----
  // With the theme's subfolder, if any. A folder may be empty.
  static std::string ThemedFolder(std::string_view folder);
  // The whole search: the themed folder, the default theme's, then the themed subfolders in order.
  // `caller` begins the lines in the log.
  static SceneObject* Search(std::string_view caller, std::string_view folder,
                             std::string_view moldkitName,
                             const std::vector<std::string>& subFolders = {});
};
