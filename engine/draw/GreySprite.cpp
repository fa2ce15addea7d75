/*
 * Draws a sprite into a small offscreen target, reads the pixels back, turns each into a cool grey
 * and wraps the result as a new sprite. When the sprite or renderer is missing, or reading gives
 * nothing, the caller gets the original back, still coloured.
 */
#include "engine/draw/GreySprite.h"

#include "engine/draw/Renderer.h"

#include <algorithm>

// A cool grey of little contrast, which stands back on light and on dark ground.
static Rgba Grey(Rgba pixel) {
  // The weights add up to 0.45, so black becomes 0.17, 0.25, 0.32 and white 0.62, 0.70, 0.77.
  // Alpha stays.
  const float light = (0.14f * pixel.r + 0.26f * pixel.g + 0.05f * pixel.b) / 255;
  return Color{light + 0.17f, light + 0.25f, light + 0.32f, pixel.a / 255.f};
}

SpriteRef GreySprite(const SpriteRef& sprite) {
  constexpr float kLongestSide = 160;  // pixels
  Renderer* const renderer = Renderer::current();
  if (!sprite || !renderer) return sprite;
  // Never enlarges: 320 x 80 gets scale 0.5 and a target of 160 x 40.
  const float scale = std::min(1.f, kLongestSide / std::max(sprite->size.x, sprite->size.y));
  const TextureRef target = Texture::Target(std::max(1, int(sprite->size.x * scale)),
                                            std::max(1, int(sprite->size.y * scale)));
  const Vec2 pixels{float(target->width()), float(target->height())};

  Mesh mesh;
  sprite->AddPlain(mesh, {0, 0, pixels.x, pixels.y});
  DrawList list;
  list.Begin(ScreenFit::For(pixels, {}, pixels));
  list.Add(mesh, {}, {}, sprite->texture);
  renderer->DrawInto(*target, list);

  Picture picture = renderer->Read(*target);
  if (picture.empty()) return sprite;
  Rgba* const first = picture.data();
  std::transform(first, first + picture.width() * picture.height(), first, Grey);
  return Sprite::Of(Texture::FromPicture(std::move(picture)), scale);
}
