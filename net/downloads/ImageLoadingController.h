#pragma once
// Pictures from files that are on the device already: of picture puzzles and mini-games.

#include "engine/draw/Sprite.h"

#include <string>

class ImageLoadingController {
 public:
  // None when there is no such file or it is no picture. It is read once it is prepared or drawn.
  static TextureRef GetTexture2D(const std::string& path);
  static SpriteRef GetSprite(const std::string& path);  // its pivot is the lower left corner
};
