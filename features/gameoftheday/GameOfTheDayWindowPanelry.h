#pragma once
// Shows the game of the day with its icon, and leads to its page in the store.

#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

#include <string>

class GameOfTheDayWindowPanelry : public Component {
 public:
  Ref<Label> gameNameLabel;
  Ref<TextureImage> assetIconTexture;  // switched on when it has its picture

  void OnInstallButtonClick();

  void OnEnabled() override { Refresh(); }

 private:
  void Refresh();
  void LoadAsset();
  void OnImageLoaded(const std::string& filename, const TextureRef& texture);

  std::string assetName, gamePackage, gameName;
  bool imageLoaded = false;
};
