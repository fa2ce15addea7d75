#include "engine/ui/Screen.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Sprites.h"

#include <optional>

Event<> Screen::resized;

namespace {

// Seconds of a frame that go to bringing art to the graphics card.
constexpr double kUpload = 0.0015, kUploadWhileWaiting = 0.003;

// How far the world had changed; while that stands still, so does everything made from it.
struct Moment {
  unsigned seen = Seen::changes(), places = SceneObject::changes();
  bool operator==(const Moment&) const = default;
};

struct State {
  ScreenFit fit;
  Color background{0, 0, 0, 1};
  DrawOrder order;
  std::optional<Moment> ordered;
  DrawList list;  // the last picture
  std::optional<Moment> drawn;
  bool shown = false;     // anything, ever
  bool newScene = false;  // not shown yet
};

State& Now() {
  static State state;
  return state;
}

void Layout() {
  State& now = Now();
  const Renderer* renderer = Renderer::current();
  const ScreenFit fit = renderer ? renderer->fit() : ScreenFit{};
  const bool changed = fit != now.fit;
  now.fit = fit;
  SceneObject::SetScreen(fit.visible);
  if (changed) Screen::resized();
}

// In the order of the scenes, which stand above one another.
const DrawOrder& Collect() {
  DrawOrder& order = Now().order;
  if (Now().ordered == Moment()) return order;
  Now().ordered = Moment();
  order.Clear();
  for (const Scene* scene : Scenes::all()) {
    for (SceneObject* root : scene->roots()) order.Add(root);
  }
  order.Finish();
  return order;
}

void Draw() {
  Renderer* renderer = Renderer::current();
  if (!renderer) return;
  State& now = Now();
  TextureLoader::Continue(now.newScene ? kUploadWhileWaiting : kUpload);
  renderer->Begin(now.background);
  const Moment moment;
  if (now.drawn != moment || now.list.fit() != renderer->fit()) {
    now.drawn = moment;
    now.list.Begin(renderer->fit());
    Collect().Draw(now.list);
  }
  // A new scene shows when its art is all there; until then the last picture stays. Before the very
  // first picture there is nothing that waiting could disturb.
  const bool ready = now.list.Prepare();
  now.newScene &= !ready && now.shown;
  if (now.newScene) return;
  renderer->Draw(now.list, now.shown ? Renderer::Late::kLeaveOut : Renderer::Late::kWaitFor);
  now.shown |= !now.list.empty();
  renderer->Present();
}

const ResetWith reset([] {
  Now() = {};
  Screen::resized = {};
});

}  // namespace

void Screen::Start() {
  World::layout.Add(Layout);
  World::draw.Add(Draw);
  Sprites::FollowScenes();
  Scenes::loaded.Add([](Scene* scene, LoadKind) {
    Now().newScene = true;
    for (SceneObject* root : scene->roots()) {
      if (root->anchorMin() == root->anchorMax()) root->Stretch();
    }
  });
  Layout();
}

const ScreenFit& Screen::fit() {
  return Now().fit;
}

std::vector<Graphic*> Screen::HitAll(Vec2 point) {
  std::vector<Graphic*> hits;
  const DrawOrder& order = Collect();
  for (auto item = order.items().rbegin(); item != order.items().rend(); ++item) {
    Graphic* graphic = item->graphic;
    // A component destroyed in this frame may still be listed.
    if (!graphic->alive() || !graphic->touch() || !item->state.blocksInput) continue;
    if (!graphic->Contains(graphic->object()->FromWorld(point))) continue;
    if (order.Shows(*item, point)) hits.push_back(graphic);
  }
  return hits;
}

Graphic* Screen::Hit(Vec2 point) {
  const std::vector<Graphic*> hits = HitAll(point);
  return hits.empty() ? nullptr : hits.front();
}

Picture Screen::Screenshot() {
  Renderer* renderer = Renderer::current();
  if (!renderer) return {};
  renderer->Begin(Now().background);
  renderer->Draw(Now().list);
  return renderer->Screenshot();
}

void Screen::SetBackground(const Color& color) {
  Now().background = color;
}
