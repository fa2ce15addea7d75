#pragma once
// Nothing uses this yet. Makes a picture that came from elsewhere stretch like a button: its
// borders keep their size.

#include "engine/draw/Sprite.h"

struct WGSpriteSlicer {
  // Of the sprite's whole texture; borders in its pixels.
  static SpriteRef GetSlicedSprite(const SpriteRef& sprite, const Borders& border);
};
