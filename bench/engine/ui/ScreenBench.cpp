// What a frame of 2,000 objects, 200 of them labels, costs the processor before it is presented: at
// rest, with one of them moving, with all of them moving; and the same triangles handed to SDL
// alone.

#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Screen.h"

#include <SDL.h>
#include <benchmark/benchmark.h>
#include <ctime>

namespace {

// Of this thread alone: neither other programs nor the driver's painting threads count.
double ProcessorSeconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

struct Board {
  std::unique_ptr<Renderer> renderer =
      Renderer::Open({.width = 540, .height = 960, .hidden = true});
  std::vector<SceneObject*> objects;
  SceneObject* root;
  DrawOrder order;
  DrawList list;

  Board() {
    World::Reset();
    if (!Fonts::standard()) Fonts::Load("/usr/share/fonts/truetype/quicksand");
    Screen::Start();
    const SpriteRef sprite = Sprite::Of(Texture::FromPicture(Picture(64, 64, {255, 200, 60, 255})));
    root = SceneObject::Make("Board");
    root->Stretch();
    for (int i = 0; i < 2000; ++i) {
      SceneObject* object = SceneObject::Make("Object", root);
      object->SetSize({40, 22});
      object->SetAnchored({float(i % 25) * 42 - 520, float(i / 25) * 23 - 920});
      if (i % 10 == 0) {
        auto* label = object->Add<Label>();
        label->SetText(ToText(i));
        label->SetSize(16);
      } else {
        object->Add<Image>()->SetSprite(sprite);
      }
      objects.push_back(object);
    }
    World::Frame(1.0 / 60);
    Record();
  }
  ~Board() { World::Reset(); }

  // What Screen does when anything changed.
  void Record() {
    order.Clear();
    order.Add(root);
    order.Finish();
    list.Begin(renderer->fit());
    order.Draw(list);
  }
};

template <class Frame>
void Time(benchmark::State& state, Renderer& renderer, Frame frame) {
  for (auto _ : state) {
    renderer.Begin();
    const double start = ProcessorSeconds();
    frame();
    state.SetIterationTime(ProcessorSeconds() - start);
    renderer.Present();
  }
  state.counters["calls"] = renderer.drawCalls();
  state.counters["triangles"] = renderer.triangles();
}

// The argument: how many objects move.
void Frame(benchmark::State& state) {
  Board board;
  const auto moving = static_cast<size_t>(state.range(0));
  float way = 1;
  Time(state, *board.renderer, [&] {
    way = -way;
    for (size_t i = 0; i < moving; ++i) {
      board.objects[i]->SetAnchored(board.objects[i]->anchored() + Vec2{way, way});
    }
    if (moving > 0) board.Record();
    board.renderer->Draw(board.list);
  });
}
BENCHMARK(Frame)->Arg(0)->Arg(1)->Arg(2000)->UseManualTime()->Unit(benchmark::kMicrosecond);

void SdlAlone(benchmark::State& state) {
  Board board;
  SDL_Renderer* sdl = SDL_GetRenderer(SDL_GetWindowFromID(1));
  SDL_Texture* texture =
      SDL_CreateTexture(sdl, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 64, 64);
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
  for (int i = 0; i < board.renderer->triangles() / 2; ++i) {
    const float x = float(i % 25) * 4, y = float(i / 25) * 2;
    for (const SDL_FPoint corner : {SDL_FPoint{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
      vertices.push_back({{x + corner.x * 8, y + corner.y * 4}, {255, 255, 255, 255}, corner});
    }
    for (const int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(i * 4 + corner);
  }
  Time(state, *board.renderer, [&] {
    SDL_RenderGeometry(sdl, texture, vertices.data(), int(vertices.size()), indices.data(),
                       int(indices.size()));
  });
  SDL_DestroyTexture(texture);
}
BENCHMARK(SdlAlone)->UseManualTime()->Unit(benchmark::kMicrosecond);

void HitTest(benchmark::State& state) {
  Board board;
  for (auto _ : state) benchmark::DoNotOptimize(Screen::Hit({500, 500}));
}
BENCHMARK(HitTest)->Unit(benchmark::kMicrosecond);

}  // namespace
