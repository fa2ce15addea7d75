// What a frame of 2,000 objects, 200 of them labels, costs the processor before it is presented: at
// rest, with one of them moving, with all of them moving; and the same triangles handed to SDL
// alone.

#include "bench/engine/draw/DrawTime.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

namespace {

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
    World::draw = {};  // done by hand, to leave out the painting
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

// The argument: how many objects move.
void Frame(benchmark::State& state) {
  Board board;
  const auto moving = static_cast<size_t>(state.range(0));
  float way = 1;
  TimeDrawing(state, *board.renderer, [&] {
    way = -way;
    for (size_t i = 0; i < moving; ++i) {
      board.objects[i]->SetAnchored(board.objects[i]->anchored() + Vec2{way, way});
    }
    World::Frame(1.0 / 60);
    if (moving > 0) board.Record();
    board.renderer->Draw(board.list);
  });
}
BENCHMARK(Frame)->Arg(0)->Arg(1)->Arg(2000)->UseManualTime()->Unit(benchmark::kMicrosecond);

void SdlAlone(benchmark::State& state) {
  Board board;
  TimeSdlAlone(state, *board.renderer);
}
BENCHMARK(SdlAlone)->UseManualTime()->Unit(benchmark::kMicrosecond);

void HitTest(benchmark::State& state) {
  Board board;
  for (auto _ : state) benchmark::DoNotOptimize(Screen::Hit({500, 500}));
}
BENCHMARK(HitTest)->Unit(benchmark::kMicrosecond);

}  // namespace
