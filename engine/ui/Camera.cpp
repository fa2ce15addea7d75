/*
 * Maps points between the object's world rectangle and the visible screen, and draws a tree into a
 * texture as seen from that rectangle. Both directions use the same matrix, one of them inverted,
 * so they have to change together.
 */
#include "engine/ui/Camera.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Screen.h"

DESCRIBE(Camera) {}

namespace {

// The first rectangle lies in the middle of the second, as large as it fits.
Matrix Between(const Rect& from, const Rect& to) {
  if (from.w <= 0 || from.h <= 0) return {};
  // The smaller ratio wins, so nothing is cut off: 100 by 100 on 200 by 300 is scaled by 2.
  const float scale = std::min(to.w / from.w, to.h / from.h);
  const Vec2 move = to.centre() - from.centre() * scale;
  return {scale, 0, 0, scale, move.x, move.y};
}

}  // namespace

Vec2 Camera::ToScreen(Vec2 world) const {
  return Between(object()->worldRect(), Screen::visible()).Apply(world);
}

Vec2 Camera::ToWorld(Vec2 screen) const {
  return Between(object()->worldRect(), Screen::visible()).Inverse().Apply(screen);
}

TextureRef Camera::Snapshot(SceneObject* seen, int width, int height) const {
  Renderer* renderer = Renderer::current();
  if (!renderer || width <= 0 || height <= 0) return nullptr;
  DrawOrder order;
  order.Add(seen);
  order.Finish();

  const Rect area = object()->worldRect();
  ScreenFit fit = ScreenFit::For({float(width), float(height)}, {}, area.size());
  // The fit was made from the area's size alone, so it is moved to where the area lies.
  fit.visible.x += area.x;
  fit.visible.y += area.y;
  DrawList list;
  list.Begin(fit);
  order.Draw(list);
  TextureRef picture = Texture::Target(width, height);
  renderer->DrawInto(*picture, list);
  return picture;
}
