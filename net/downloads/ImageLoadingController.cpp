#include "net/downloads/ImageLoadingController.h"

#include "engine/data/Files.h"

TextureRef ImageLoadingController::GetTexture2D(const std::string& path) {
  return Files::Exists(path) ? Texture::Load(path) : nullptr;
}

SpriteRef ImageLoadingController::GetSprite(const std::string& path) {
  const TextureRef texture = GetTexture2D(path);
  if (!texture) return nullptr;
  Sprite sprite = *Sprite::Of(texture);
  sprite.pivot = {0, 0};
  return std::make_shared<const Sprite>(sprite);
}
