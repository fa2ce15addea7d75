// What a frame of 2,000 sprites and 200 labels costs the processor before it is presented, beside
// the same triangles handed to SDL at once.

#include "bench/engine/draw/DrawTime.h"
#include "engine/draw/TextLayout.h"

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

void DrawStill(benchmark::State& state) {
  Scene scene;
  TimeDrawing(state, *scene.renderer, [&] { scene.renderer->Draw(scene.list); });
}
BENCHMARK(DrawStill)->UseManualTime()->Unit(benchmark::kMicrosecond);

void DrawMoving(benchmark::State& state) {
  Scene scene;
  float shift = 0;
  TimeDrawing(state, *scene.renderer, [&] {
    scene.Record(shift = shift < 20 ? shift + 0.7f : 0);
    scene.renderer->Draw(scene.list);
  });
}
BENCHMARK(DrawMoving)->UseManualTime()->Unit(benchmark::kMicrosecond);

void DrawSdlAlone(benchmark::State& state) {
  Scene scene;
  scene.renderer->Begin();
  scene.renderer->Draw(scene.list);
  TimeSdlAlone(state, *scene.renderer);
}
BENCHMARK(DrawSdlAlone)->UseManualTime()->Unit(benchmark::kMicrosecond);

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
