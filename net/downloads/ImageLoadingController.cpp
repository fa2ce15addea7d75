/*
 * Measures a picture file to get a texture whose pixels are loaded later; a sprite is a copy of
 * the texture's own with the pivot moved.
 */
#include "net/downloads/ImageLoadingController.h"

TextureRef ImageLoadingController::GetTexture2D(const std::string& path) {
  const auto size = Picture::Measure(path);
  return size ? Texture::LoadLater(path, size->width, size->height) : nullptr;
}

SpriteRef ImageLoadingController::GetSprite(const std::string& path) {
  const TextureRef texture = GetTexture2D(path);
  if (!texture) return nullptr;
  Sprite sprite = *Sprite::Of(texture);
  sprite.pivot = {0, 0};
  return std::make_shared<const Sprite>(sprite);
}
