/*
 * Flattens object trees into a list of graphics, each with the state its ancestors left it, and
 * draws that list. Add hands the state down by value, so one branch does not affect the next.
 * Finish belongs after the last Add, since canvases are sorted there. Masks are chained by index
 * through clips_, which Draw and Shows follow outwards.
 */
#include "engine/ui/DrawOrder.h"

#include "engine/draw/DrawList.h"
#include "engine/draw/GlyphPages.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/graphics/Graphic.h"

#include <algorithm>

void DrawOrder::Clear() {
  items_.clear();
  clips_.clear();
  sorted_ = true;
}

void DrawOrder::Add(SceneObject* object, DrawState state) {
  if (!object->activeInTree()) return;
  // Without this, everything below a mask would become a mask too; the clip index carries the cut
  // further down.
  state.maskBelow = false;

  // A fade beside an image counts for that image too, whichever was added first.
  const size_t first = items_.size();
  for (Component* component : object->components()) {
    if (!component->running()) continue;
    auto* seen = As<Seen>(component);
    if (!seen) continue;
    seen->Apply(state);
    if (Graphic* graphic = seen->graphic()) items_.push_back({graphic, {}});
  }
  if (!state.visible) {
    items_.resize(first);
    return;
  }
  for (size_t i = first; i < items_.size(); ++i) items_[i].state = state;
  if (state.order != 0) sorted_ = false;

  // The object's own graphics already have the outer clip, so its mask cuts just the children.
  if (state.maskBelow) {
    clips_.push_back({object, state.clip});
    state.clip = static_cast<int>(clips_.size()) - 1;
  }
  for (SceneObject* child : object->children()) Add(child, state);
}

void DrawOrder::Finish() {
  if (sorted_) return;
  // Stable, because items of equal order have to stay in tree order.
  std::stable_sort(items_.begin(), items_.end(),
                   [](const Item& a, const Item& b) { return a.state.order < b.state.order; });
  sorted_ = true;
}

bool DrawOrder::Draw(DrawList& list, std::chrono::nanoseconds forNewLetters) const {
  const auto before = GlyphPages::timeSpent;
  int clip = -1, pushed = 0;
  const auto leave = [&] {
    for (; pushed > 0; --pushed) list.PopClip();
  };
  for (const Item& item : items_) {
    if (item.state.alpha <= 0) continue;
    // Neighbours under the same mask share what was pushed; the stack is rebuilt when the clip
    // changes.
    if (item.state.clip != clip) {
      leave();
      clip = item.state.clip;
      pushed = PushClips(list, clip);
    }
    item.graphic->Draw(list, item.state.alpha);
    // Tested after drawing, so a call gets at least one visible item done, even when its letters
    // exceed the limit.
    if (GlyphPages::timeSpent - before > forNewLetters) break;
  }
  leave();
  return GlyphPages::timeSpent - before <= forNewLetters;
}

// Pushes the outermost mask first and returns how many to pop. If clip 1 lies in clip 0, a call
// for 1 pushes 0, then 1, and returns 2.
int DrawOrder::PushClips(DrawList& list, int clip) const {
  if (clip < 0) return 0;
  const int around = PushClips(list, clips_[clip].around);
  const SceneObject* object = clips_[clip].object;
  list.PushClip(object->rect(), object->world());
  return around + 1;
}

bool DrawOrder::Shows(const Item& item, Vec2 point) const {
  for (int clip = item.state.clip; clip >= 0; clip = clips_[clip].around) {
    const SceneObject* object = clips_[clip].object;
    if (!object->rect().Contains(object->FromWorld(point))) return false;
  }
  return true;
}
