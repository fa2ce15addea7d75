/*
 * Puts the borders on a copy, so the sprite passed in, which must not be null, stays as it was.
 */
#include "common/pictures/WGSpriteSlicer.h"

SpriteRef WGSpriteSlicer::GetSlicedSprite(const SpriteRef& sprite, const Borders& border) {
  auto sliced = std::make_shared<Sprite>(*Sprite::Of(sprite->texture));
  sliced->borders = border;
  return sliced;
}
