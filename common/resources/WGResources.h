#pragma once
// The files of the running game. Each game has a folder of its own, "game/NAME/". What the games
// share lies in "game/WordGame/Generic/" and counts as part of every game's folder, unless the game
// has a file of the same name. Templates also count that features keep in their own folders, see
// Shelves.h. Files that belong to no game are read with Resources.
//
//   SceneObject* moldkit = WGResources::Load<SceneObject>("Moldkits/Store/StoreItem");
//   std::optional<std::string> table = WGResources::Load<std::string>("GameEvents/Prizes");

#include "engine/draw/Texture.h"
#include "engine/scene/SceneObject.h"

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class WGResources {
 public:
  static std::string gameResourcesPath();
  static std::string genericResourcesPath() { return "game/WordGame/Generic/"; }

  // `fileName` is a path below the game's folder, without ending. T says what it is: SceneObject (a
  // template), a component (that of a template), std::string (a text, as optional) or Texture.
  // None, with a warning, when there is no such file.
  template <class T>
  static auto Load(std::string_view fileName) {
    return Read<T>(fileName, true);
  }
  // The same without the warning, for files that may be missing.
  template <class T>
  static auto Find(std::string_view fileName) {
    return Read<T>(fileName, false);
  }
  // All templates right below a folder, by name.
  static std::vector<SceneObject*> LoadAll(std::string_view folder);

 private:
  template <class T>
  static auto Read(std::string_view fileName, bool warn) {
    if constexpr (std::is_same_v<T, SceneObject>) {
      return ReadTemplate(fileName, warn);
    } else if constexpr (std::is_same_v<T, std::string>) {
      return ReadText(fileName, warn);
    } else if constexpr (std::is_same_v<T, Texture>) {
      return ReadTexture(fileName, warn);
    } else {
      SceneObject* const found = ReadTemplate(fileName, warn);
      return found ? found->Get<T>() : static_cast<T*>(nullptr);
    }
  }
  static SceneObject* ReadTemplate(std::string_view fileName, bool warn);
  static std::optional<std::string> ReadText(std::string_view fileName, bool warn);
  static TextureRef ReadTexture(std::string_view fileName, bool warn);
};
