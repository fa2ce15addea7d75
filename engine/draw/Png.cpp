/*
 * Packs a picture as PNG in memory: the pixels are copied into a surface without alpha, then
 * written to a string sized beforehand and cut to what was used.
 */
#include "engine/draw/Png.h"

#include "engine/draw/Picture.h"

#include <SDL_image.h>

std::string EncodeOpaquePng(const Picture& picture) {
  if (picture.empty()) return {};
  const int width = picture.width(), height = picture.height();
  SDL_Surface* const surface =
      SDL_CreateRGBSurfaceWithFormat(0, width, height, 24, SDL_PIXELFORMAT_RGB24);
  if (!surface) return {};
  // Drops alpha without blending, so translucent pixels keep their full colour.
  SDL_ConvertPixels(width, height, SDL_PIXELFORMAT_RGBA32, picture.data(),
                    width * int(sizeof(Rgba)), SDL_PIXELFORMAT_RGB24, surface->pixels,
                    surface->pitch);
  // Room for a picture that does not shrink at all.
  std::string bytes(size_t(width) * height * 4 + size_t(height) + 1024, '\0');
  SDL_RWops* const out = SDL_RWFromMem(bytes.data(), int(bytes.size()));
  // The stream's position is the length written, so it is asked before closing.
  bytes.resize(IMG_SavePNG_RW(surface, out, 0) == 0 ? size_t(SDL_RWtell(out)) : 0);
  SDL_RWclose(out);
  SDL_FreeSurface(surface);
  return bytes;
}
