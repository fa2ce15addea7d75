// What a frame of 2,000 sprites and 200 labels costs the processor before it is presented, beside
// the same triangles handed to SDL at once. Times are processor time of this thread in the calls
// alone; the graphics driver works outside of them.

#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

#include <SDL.h>
#include <benchmark/benchmark.h>
#include <ctime>

namespace {

constexpr int kSprites = 2000, kLabels = 200;

struct Scene {
  std::unique_ptr<Renderer> renderer =
      Renderer::Open({.width = 1080, .height = 1920, .hidden = true});
  TextureRef texture = Texture::FromPicture(Picture(64, 64, {255, 200, 60, 255}));
  Mesh tile;
  std::vector<TextLayout> labels = std::vector<TextLayout>(kLabels);
  DrawList list;

  Scene() {
    tile.AddQuad({-20, -11, 40, 22});
    const FontRef font = Font::Load("/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf");
    for (int i = 0; i < kLabels; ++i) {
      labels[i].Set(std::to_string(1000 + i), {.font = font, .size = 16}, {-20, -11, 40, 22});
    }
    Record(0);
  }

  // Sprites and labels lie among each other, as on a real screen.
  void Record(float shift) {
    list.Begin(renderer->fit());
    for (int i = 0; i < kSprites; ++i) {
      const Matrix place{1, 0, 0, 1, 20 + shift + i % 25 * 42.f, 20 + i / 25 * 23.5f};
      list.Add(tile, place, {}, texture);
      if (i % (kSprites / kLabels) == 0) labels[i * kLabels / kSprites].Draw(list, place);
    }
  }
};

double ThreadSeconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

template <class Frame>
void Time(benchmark::State& state, Scene& scene, Frame frame) {
  for (auto _ : state) {
    scene.renderer->Begin();
    const double start = ThreadSeconds();
    frame();
    state.SetIterationTime(ThreadSeconds() - start);
    scene.renderer->Present();
  }
  state.counters["calls"] = scene.renderer->drawCalls();
  state.counters["triangles"] = scene.renderer->triangles();
}

void StillFrame(benchmark::State& state) {
  Scene scene;
  Time(state, scene, [&] { scene.renderer->Draw(scene.list); });
}
BENCHMARK(StillFrame)->UseManualTime()->Unit(benchmark::kMicrosecond);

void MovingFrame(benchmark::State& state) {
  Scene scene;
  float shift = 0;
  Time(state, scene, [&] {
    scene.Record(shift = shift < 20 ? shift + 0.7f : 0);
    scene.renderer->Draw(scene.list);
  });
}
BENCHMARK(MovingFrame)->UseManualTime()->Unit(benchmark::kMicrosecond);

void SdlAlone(benchmark::State& state) {
  Scene scene;
  SDL_Renderer* sdl = SDL_GetRenderer(SDL_GetWindowFromID(1));
  SDL_Texture* texture =
      SDL_CreateTexture(sdl, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 64, 64);
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
  scene.renderer->Begin();
  scene.renderer->Draw(scene.list);
  for (int i = 0; i < scene.renderer->triangles() / 2; ++i) {
    const float x = i % 25 * 42.f, y = i / 25 * 11.f;
    for (const SDL_FPoint corner : {SDL_FPoint{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
      vertices.push_back({{x + corner.x * 40, y + corner.y * 40}, {255, 255, 255, 255}, corner});
    }
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(i * 4 + corner);
  }
  Time(state, scene, [&] {
    SDL_RenderGeometry(sdl, texture, vertices.data(), int(vertices.size()), indices.data(),
                       int(indices.size()));
  });
  SDL_DestroyTexture(texture);
}
BENCHMARK(SdlAlone)->UseManualTime()->Unit(benchmark::kMicrosecond);

void ChangeLabel(benchmark::State& state) {
  const TextStyle style{.font =
                            Font::Load("/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf")};
  TextLayout layout;
  DrawList list;
  int i = 0;
  for (auto _ : state) {
    list.Begin({});
    layout.Set(++i % 2 ? "Level 24" : "Quiet Valley", style, {0, 0, 400, 60});
    layout.Draw(list, {});
  }
}
BENCHMARK(ChangeLabel);

}  // namespace
