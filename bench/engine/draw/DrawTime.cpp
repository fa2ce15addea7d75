#include "bench/engine/draw/DrawTime.h"

#include <SDL.h>
#include <vector>

void TimeSdlAlone(benchmark::State& state, Renderer& renderer) {
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
  for (int i = 0; i < renderer.triangles() / 2; ++i) {
    const auto x = static_cast<float>(i % 25 * 20), y = static_cast<float>(i / 25 * 5);
    for (const SDL_FPoint corner : {SDL_FPoint{0, 0}, {1, 0}, {1, 1}, {0, 1}})
      vertices.push_back({{x + corner.x * 20, y + corner.y * 11}, {255, 255, 255, 255}, corner});
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(i * 4 + corner);
  }
  SDL_Renderer* const sdl = SDL_GetRenderer(SDL_GetWindowFromID(1));
  SDL_Texture* const texture =
      SDL_CreateTexture(sdl, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 64, 64);
  TimeDrawing(state, renderer, [&] {
    SDL_RenderGeometry(sdl, texture, vertices.data(), static_cast<int>(vertices.size()),
                       indices.data(), static_cast<int>(indices.size()));
  });
  state.counters["triangles"] = static_cast<double>(indices.size()) / 3;
  SDL_DestroyTexture(texture);
}
