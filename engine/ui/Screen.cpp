#include "engine/ui/Screen.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/TextureLoader.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Patient.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Graphic.h"

#include <algorithm>
#include <chrono>
#include <optional>

Event<>& Screen::resized = PerWorld();

namespace {

using std::chrono::steady_clock;

// When the frame began. A part of a long one counts as one.
steady_clock::time_point began;

std::chrono::nanoseconds ShareOf(Patient& work) {
  constexpr std::chrono::nanoseconds kBusy(2'500'000);
  const std::chrono::nanoseconds left = kBusy - (steady_clock::now() - began);
  const Patient::Time whole = work.Share(Patient::Time(Time::realDelta()), left.count() < 0);
  const auto share = std::chrono::duration_cast<std::chrono::nanoseconds>(whole);
  // So that it does not make a busy frame of one that nearly is.
  return left.count() < 0 ? share : std::clamp(left, share / 4, share);
}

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
  bool newScene = false;  // until it shows
  int64_t busy = -1;      // the last frame that built a scene or brought it to life
  Patient uploads, newLetters;
  // What can be touched in the picture on the display, and in the one that was there while the last
  // frame was made: the next one is told what the player did meanwhile.
  std::vector<Ref<Graphic>> touchable, seen;
};

State& Now() {
  static State& state = PerWorld();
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

// False when there is more to do than this frame has time for: the next one goes on with it.
bool Record(const ScreenFit& fit,
            std::chrono::nanoseconds forNewLetters = DrawOrder::kAsLongAsItTakes) {
  State& now = Now();
  const Moment moment;
  if (now.drawn == moment && now.list.fit() == fit) return true;
  now.list.Begin(fit);
  const bool whole = Collect().Draw(now.list, forNewLetters);
  now.drawn = whole ? std::optional(moment) : std::nullopt;
  return whole;
}

// In real time the last picture stays while something new is not fit to be seen: until its letters
// are made and, of a whole scene, its art is there.
bool HoldsLastPicture() {
  State& now = Now();
  if (!Record(now.fit, ShareOf(now.newLetters))) return true;
  return now.newScene && !now.list.Prepare();
}

std::vector<Ref<Graphic>> Touchable() {
  std::vector<Ref<Graphic>> found;
  for (const DrawOrder::Item& item : Collect().items())
    if (item.graphic->touch()) found.emplace_back(item.graphic);
  return found;
}

void Draw() {
  Renderer* renderer = Renderer::current();
  if (!renderer) return;
  State& now = Now();
  now.seen = now.touchable;
  const bool mayHold = now.shown && TextureLoader::streaming();
  if (mayHold && now.busy == Time::frame()) return;
  TextureLoader::Continue(ShareOf(now.uploads));
  if (mayHold && HoldsLastPicture()) return;
  now.newScene = false;
  now.touchable = Touchable();

  renderer->Begin(now.background);
  Record(renderer->fit());
  // Before the very first picture there is nothing that waiting for art could disturb.
  if (!now.shown) TextureLoader::Finish(now.list);
  renderer->Draw(now.list, Renderer::Late::kLeaveOut);
  now.shown |= !now.list.empty();
  if (now.shown || !TextureLoader::streaming()) renderer->Present();
}

}  // namespace

void Screen::Start() {
  World::input.Add([] { began = steady_clock::now(); });
  World::rest.Add([] { began = steady_clock::now(); });
  World::layout.Add(Layout);
  World::draw.Add(Draw);
  World::draw.Add(TextureLoader::UsePause);
  Sprites::FollowScenes();
  Scenes::built.Add([] { Now().busy = Time::frame(); });
  Scenes::loaded.Add([](Scene* scene, LoadKind) {
    Now().newScene = true;
    Now().busy = Time::frame();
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
    // For an object without area, such as one at scale 0, every point would fall on its pivot.
    const Matrix& place = graphic->object()->world();
    if (place.a * place.d == place.b * place.c) continue;
    if (!graphic->Contains(graphic->object()->FromWorld(point))) continue;
    if (order.Shows(*item, point)) hits.push_back(graphic);
  }
  return hits;
}

Graphic* Screen::Hit(Vec2 point) {
  const std::vector<Graphic*> hits = HitAll(point);
  return hits.empty() ? nullptr : hits.front();
}

bool Screen::HadShown(Vec2 point) {
  const Graphic* const hit = Hit(point);
  const auto& seen = Now().seen;
  return !hit || !TextureLoader::streaming() ||
         std::ranges::find(seen, hit, &Ref<Graphic>::get) != seen.end();
}

Picture Screen::Screenshot() {
  Renderer* renderer = Renderer::current();
  if (!renderer) return {};
  // The list may be half done, while the window still holds the picture before it.
  const bool held = Now().newScene || !Now().drawn;
  if (held && TextureLoader::streaming()) Record(renderer->fit());
  renderer->Begin(Now().background);
  renderer->Draw(Now().list);
  return renderer->Screenshot();
}

void Screen::SetBackground(const Color& color) {
  Now().background = color;
}
