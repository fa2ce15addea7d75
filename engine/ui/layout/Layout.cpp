/*
 * Runs the enabled layouts until their results agree. OnEnabled lists a layout and hooks Phase
 * into World::layout once; Phase calls Settle only when a size counter has moved, while Now
 * settles one object's layouts at once. Settle calls Arrange in rounds, and there Put moves
 * children only if the slots or the surrounding rectangle differ from the last request.
 */
#include "engine/ui/layout/Layout.h"

#include "engine/data/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Value.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Graphic.h"

#include <algorithm>
#include <utility>

std::string ToText(const Padding& p) {
  return Join(std::vector{p.left, p.bottom, p.right, p.top}, " ");
}

bool FromText(std::string_view text, Padding& padding) {
  float sides[4];
  // Padding is left untouched unless all four numbers can be read.
  if (!NumbersFromText(text, sides, 4)) return false;
  padding = {sides[0], sides[1], sides[2], sides[3]};
  return true;
}

namespace {

struct Running {
  std::vector<Layout*> layouts;   // in the order in which they were enabled
  unsigned seen = 0, places = 0;  // how far sizes had changed at the end of the last phase
  bool hooked = false;
};

Running& Layouts() {
  static Running running;
  return running;
}

// Clears the flag alone, so that the next layout to be enabled adds Phase to World::layout again.
const ResetWith reset([] { Layouts().hooked = false; });

}  // namespace

void Layout::OnEnabled() {
  Seen::OnEnabled();
  // Makes the first Arrange after enabling place everything, even if the result is the same as
  // before.
  Forget();
  if (!std::exchange(Layouts().hooked, true)) World::layout.Add(Action(Phase));
  Layouts().layouts.push_back(this);
}

void Layout::OnDisabled() {
  Seen::OnDisabled();
  std::erase(Layouts().layouts, this);
}

void Layout::Phase() {
  Running& now = Layouts();
  if (now.seen == Seen::sizeChanges() && now.places == SceneObject::sizeChanges()) return;
  Settle(now.layouts);
  // Read after settling, so that the changes Settle made itself do not start another pass in the
  // next frame.
  now.seen = Seen::sizeChanges();
  now.places = SceneObject::sizeChanges();
}

void Layout::Now(SceneObject* object) {
  const std::vector<Layout*> below = object->GetAllBelow<Layout>();
  // Without this, Put would find the same slots as last time and leave moved children where they
  // are.
  for (Layout* layout : below) layout->Forget();
  Settle(below);
}

// Parents mostly come before their children. Sizes grow from the children outwards, room is handed
// down from the parents: so it goes to and fro until nobody has anything to change.
void Layout::Settle(const std::vector<Layout*>& layouts) {
  constexpr int kMostRounds = 16;
  for (int round = 0; round < kMostRounds; ++round) {
    Layout* changed = nullptr;
    const auto arrange = [&](Layout* layout) {
      if (layout->enabled() && layout->Arrange()) changed = layout;
    };
    // Even rounds go backwards, so that children mostly report their size before their parents
    // ask; odd rounds go forwards and hand the room down. A full round without a change ends it,
    // and the limit stops rules that keep undoing each other.
    if (round % 2 == 0) {
      std::for_each(layouts.rbegin(), layouts.rend(), arrange);
    } else {
      std::for_each(layouts.begin(), layouts.end(), arrange);
    }
    if (!changed) return;
    if (round == kMostRounds - 1) Log::Warning(changed->object()->Path(), " finds no layout");
  }
}

std::optional<Vec2> Layout::Wanted(const SceneObject* object, float maxWidth) {
  std::optional<Vec2> wanted;
  for (const Component* component : object->components()) {
    if (!component->enabled()) continue;
    if (const auto* layout = As<Layout>(component)) {
      // The first layout with a wish decides alone. One without, such as FitContent, is passed
      // over and does not answer for itself.
      if (const auto size = layout->wantedSize()) return size;
    } else if (const auto* graphic = As<Graphic>(component)) {
      const Vec2 size = graphic->wantedSize(maxWidth);
      if (size == Vec2{}) continue;
      if (!wanted) wanted = Vec2{};
      // The largest of each axis: graphics of 100 by 20 and 60 by 40 ask for 100 by 40. Empty ones
      // are skipped, so an object with nothing else has no wish.
      wanted = Vec2{std::max(wanted->x, size.x), std::max(wanted->y, size.y)};
    }
  }
  return wanted;
}

bool Layout::Put(std::vector<Slot> slots) {
  // Anchored children moved when the rectangle around them changed.
  const Rect around = object()->rect();
  // Compares requests, not where the children are now, so a child moved by a tween is not pulled
  // back.
  if (slots == slots_ && around == around_) return false;
  for (const Slot& slot : slots) {
    slot.child->SetSize(slot.place.size());
    // A position is that of the pivot, so the pivot's share of the size is added to the slot's
    // corner.
    slot.child->SetPosition(slot.place.position() + slot.child->pivot() * slot.place.size());
  }
  slots_ = std::move(slots);
  around_ = around;
  return true;
}

void Layout::Forget() {
  slots_.clear();
  // A negative size matches no real rectangle, so the next Put goes through even with an empty
  // list.
  around_ = {0, 0, -1, -1};
}
