/*
 * Each call finds the Pointer of its finger, brings its place and the hovered objects up to date,
 * and then tells the nearest object upwards that has a running handler. What the press struck is
 * kept in the Pointer, so up, click and drag end reach it wherever the finger went, unless a drag
 * by another object takes the press away; Release clears it all. Beside this, taps_ remembers the
 * last tap across all fingers, to tell whether the next is meant for what it strikes.
 */
#include "engine/ui/touch/Pointers.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/Screen.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Graphic.h"

#include <algorithm>

static constexpr double kImpatience = 0.5;  // seconds between two taps of an impatient finger

namespace {

template <class Handler>
bool Handles(const SceneObject* object) {
  const auto& all = object->components();
  return std::any_of(all.begin(), all.end(), [](Component* component) {
    return component->running() && As<Handler>(component);
  });
}

// Starts with the object itself; null when neither it nor anything above it handles the event.
template <class Handler>
SceneObject* Nearest(SceneObject* object) {
  while (object && !Handles<Handler>(object)) object = object->parent();
  return object;
}

// Calls every such handler on one object. Any of them may end the others.
template <class Handler, class Call>
void Tell(SceneObject* object, const Call& call) {
  if (!object) return;
  // A copy, since a handler may change the object's list while this walks it. Each component is
  // tested just before its turn, so one that an earlier handler stopped hears nothing.
  const std::vector<Component*> components = object->components();
  for (Component* component : components) {
    if (!component->running() || !component->alive()) continue;
    if (auto* handler = As<Handler>(component)) {
      Guard::Run(component, [&] { call(*handler); });
    }
  }
}

bool Wants(SceneObject* object, const Pointer& pointer) {
  bool wants = false;
  // Every drag handler on the object is asked; a single yes is enough.
  Tell<DragHandler>(object, [&](DragHandler& h) { wants |= h.WantsDrag(pointer); });
  return wants;
}

SceneObject* FindDragged(SceneObject* from, const Pointer& pointer) {
  SceneObject* const nearest = Nearest<DragHandler>(from);
  for (SceneObject* o = nearest; o; o = Nearest<DragHandler>(o->parent())) {
    if (Wants(o, pointer)) return o;
  }
  return nearest;
}

SceneObject* ObjectAt(Vec2 place) {
  const Graphic* graphic = Screen::Hit(place);
  return graphic ? graphic->object() : nullptr;
}

// Nothing, as long as the player can only have aimed at what was there before.
SceneObject* ShownAt(Vec2 place) {
  return Screen::HadShown(place) ? ObjectAt(place) : nullptr;
}

// What a player sees there and aims at, though a window that is still leaving takes his tap.
SceneObject* BehindWhatFades(Vec2 place) {
  if (!Screen::HadShown(place)) return nullptr;
  for (const Graphic* const graphic : Screen::HitAll(place)) {
    const auto* const fade = graphic->object()->GetAbove<FadeGroup>();
    if (!fade || fade->alpha() >= 1) return graphic->object();
  }
  return nullptr;
}

}  // namespace

void Pointers::Down(int finger, Vec2 at) {
  Pointer& pointer = Open(finger, at);
  if (pointer.down_) Release(pointer, false);  // the system forgot to say so
  MoveTo(pointer, at);
  Look();  // another tap of this frame may have changed what is there
  // Set only after Look, which would otherwise count this finger as one that is already tapping.
  pointer.down_ = true;
  pointer.pressedAt = at;

  SceneObject* const under = ShownAt(at);
  pointer.clicked_ = Nearest<ClickHandler>(under);
  pointer.pressed_ = Nearest<PressHandler>(under);
  // An object that handles clicks alone still shows up as pressed(), though it has no down or up
  // to hear.
  if (!pointer.pressed_) pointer.pressed_ = pointer.clicked_;
  pointer.start_ = under;
  // Needs clicked_ and must come before OnPointerDown, where handlers may already ask for meant()
  // and unseen().
  CountTap(pointer);
  // Where a finger can drag something, it may only rest.
  if (pointer.pressed_ && !Nearest<DragHandler>(pointer.pressed_)) Begin(pointer.pressed_);
  Tell<PressHandler>(pointer.pressed_, [&](PressHandler& h) { h.OnPointerDown(pointer); });
}

// Who scrolls has begun nothing else, and a control that is switched off only swallows the touch.
void Pointers::Begin(SceneObject* with) {
  const auto* const control = with->Get<Control>();
  if (with->Get<ScrollView>() || (control && !control->answers())) return;
  // The same object twice in a row counts once: A, A, B, A makes three.
  if (with != std::exchange(busyWith_, with)) ++begun_;
}

bool Pointers::IsPlaceOfTaps(Vec2 place) const {
  constexpr float kSamePlace = 100;
  return taps_.at.DistanceTo(place) < kSamePlace;
}

bool Pointers::WouldMean(const SceneObject* object, Vec2 at) const {
  // Any one of these will do: the same target as before, the half second since the last release
  // has run out, or the tap is at least 100 units away.
  return taps_.target == object || Time::realNow() >= taps_.until || !IsPlaceOfTaps(at);
}

bool Pointers::WouldStartle(const SceneObject* object, Vec2 at) const {
  // Apart from places not shown long enough, only an object that newly came to the place of the
  // last tap can startle, and only if that tap neither struck nor aimed at it. Noticed at 10.0
  // seconds, it does so until 10.5.
  return !Screen::HadShown(at) ||
         (taps_.there == object && taps_.target != object && taps_.aim != object &&
          Time::realNow() < taps_.cameAt + kImpatience && IsPlaceOfTaps(at));
}

void Pointers::Look() {
  const bool taps = std::ranges::any_of(
      pointers_, [](const Pointer& pointer) { return pointer.down_ && !pointer.dragged_; });
  // He has tapped by what he saw, which on a slow phone is long ago.
  const double seen = Time::realNow() - 2 * Time::realDelta();
  // With no finger resting, the watch goes on for two frames beyond until. If that is 10.5 and a
  // frame takes 0.1 seconds, it ends at 10.7.
  if (!taps && seen >= taps_.until) return;
  SceneObject* const there = Nearest<ClickHandler>(ShownAt(taps_.at));
  // cameAt must keep the moment of the change; set anew every frame, it would make the object look
  // new for as long as the watch lasts.
  if (there == taps_.there) return;
  taps_.there = there;
  taps_.cameAt = Time::realNow();
}

void Pointers::CountTap(Pointer& pointer) {
  // Both answers compare with the tap before, so they must be taken before taps_ is overwritten
  // below.
  pointer.meant_ = WouldMean(pointer.clicked_, pointer.pressedAt);
  pointer.unseen_ = WouldStartle(pointer.clicked_, pointer.pressedAt);
  // A tap that was not meant leaves the target alone, so the whole series stays tied to what it
  // struck first.
  if (pointer.meant_) taps_.target = pointer.clicked_;
  // What the player could see is no longer new to the next tap. Otherwise cameAt stays, and the
  // half second runs on instead of starting again.
  if (!pointer.unseen_) taps_.cameAt = kLongAgo;
  taps_.aim = pointer.clicked_ ? nullptr
                               : Nearest<ClickHandler>(BehindWhatFades(pointer.pressedAt));
  taps_.there = pointer.clicked_;
  taps_.at = pointer.pressedAt;
}

void Pointers::Move(int finger, Vec2 at, bool hovers) {
  // A hovering mouse gets its Pointer with its first move; a finger without one, as after
  // CancelAll, is ignored until it goes down again.
  Pointer* pointer = hovers ? &Open(finger, at) : Find(finger);
  if (!pointer) return;
  MoveTo(*pointer, at);
  if (!pointer->down_) return;
  // The move that crosses the threshold brings OnDragBegin and, right after it, the first OnDrag.
  if (!pointer->dragged_) TryDrag(*pointer);
  Tell<DragHandler>(pointer->dragged_, [&](DragHandler& h) { h.OnDrag(*pointer); });
}

void Pointers::TryDrag(Pointer& pointer) {
  if (pointer.position.DistanceTo(pointer.pressedAt) < dragThreshold) return;
  // Searches from what lay under the finger when it went down, not from where it is now.
  SceneObject* const dragged = FindDragged(pointer.start_, pointer);
  // If nobody takes the drag, later moves of this press search from null and find nothing.
  pointer.start_ = nullptr;  // asked once
  if (!dragged) return;
  taps_ = {};  // what a finger pulls under itself is no surprise
  Begin(dragged);
  // Another object takes the drag, so the pressed one gets its up now and can no longer be
  // clicked. If it drags itself, it keeps both.
  if (pointer.pressed_ != dragged) {
    Tell<PressHandler>(pointer.pressed_, [&](PressHandler& h) { h.OnPointerUp(pointer); });
    pointer.pressed_ = pointer.clicked_ = nullptr;
  }
  pointer.dragged_ = dragged;
  Tell<DragHandler>(dragged, [&](DragHandler& h) { h.OnDragBegin(pointer); });
}

void Pointers::Up(int finger, Vec2 at, bool hovers) {
  Pointer* pointer = Find(finger);
  if (!pointer) return;
  MoveTo(*pointer, at);  // something may have come between it and the object meanwhile
  if (pointer->down_) Release(*pointer, true);
  if (hovers) return;
  // A lifted finger is nowhere, so what it was over hears the exit before the Pointer goes. The
  // mouse stays and keeps hovering.
  Enter(*pointer, nullptr);
  std::erase_if(pointers_, [&](const Pointer& p) { return p.finger == finger; });
}

void Pointers::Release(Pointer& pointer, bool click) {
  // Cleared first, so that the handlers below already see down() as false.
  pointer.down_ = false;
  // A tap within the next half second at this place belongs to the same series; the end of a drag
  // starts no such time.
  if (!pointer.dragged_) taps_.until = Time::realNow() + kImpatience;
  Tell<PressHandler>(pointer.pressed_, [&](PressHandler& h) { h.OnPointerUp(pointer); });
  if (click && IsClick(pointer)) {
    Begin(pointer.clicked_);
    Tell<ClickHandler>(pointer.clicked_, [&](ClickHandler& h) { h.OnPointerClick(pointer); });
  }
  Tell<DragHandler>(pointer.dragged_, [&](DragHandler& h) { h.OnDragEnd(pointer); });
  // Cleared only after everybody has been told, so a click handler can still ask dragging()
  // whether the press had become a drag.
  pointer.pressed_ = pointer.clicked_ = pointer.dragged_ = pointer.start_ = nullptr;
}

bool Pointers::IsClick(const Pointer& pointer) {
  if (!pointer.clicked_) return false;
  if (Nearest<ClickHandler>(pointer.under_) == pointer.clicked_) return true;
  // A pressed button shrinks, away from a finger at its edge.
  constexpr float kTolerance = 0.08f;
  // Tries again 8 percent of the way to the centre: a finger at 100 on a button centred at 50 is
  // tested at 96.
  const Vec2 inwards = Lerp(pointer.position, pointer.clicked_->worldRect().centre(), kTolerance);
  return Nearest<ClickHandler>(ObjectAt(inwards)) == pointer.clicked_;
}

void Pointers::Wheel(int finger, Vec2 at, Vec2 scroll) {
  Pointer& pointer = Open(finger, at);
  MoveTo(pointer, at);
  pointer.scroll = scroll;
  bool used = false;
  for (SceneObject* o = Nearest<ScrollHandler>(pointer.under_); o && !used;
       o = Nearest<ScrollHandler>(o->parent())) {
    // All scroll handlers of one object are told, even after one has said true; only the way
    // further up ends there.
    Tell<ScrollHandler>(o, [&](ScrollHandler& h) { used |= h.OnPointerScroll(pointer); });
  }
  pointer.scroll = {};
}

void Pointers::CancelAll() {
  for (Pointer& pointer : pointers_) {
    if (pointer.down_) Release(pointer, false);
    Enter(pointer, nullptr);
  }
  pointers_.clear();
}

bool Pointers::anyDown() const {
  return std::any_of(pointers_.begin(), pointers_.end(), [](const Pointer& p) { return p.down_; });
}

bool Pointers::isDown(int finger) const {
  return std::any_of(pointers_.begin(), pointers_.end(),
                     [finger](const Pointer& p) { return p.finger == finger && p.down_; });
}

Pointer* Pointers::Find(int finger) {
  for (Pointer& pointer : pointers_) {
    if (pointer.finger == finger) return &pointer;
  }
  return nullptr;
}

Pointer& Pointers::Open(int finger, Vec2 at) {
  if (Pointer* known = Find(finger)) return *known;
  // This may move the other pointers in memory, so a reference from Find or Open must not be kept
  // across the arrival of a new finger.
  Pointer& pointer = pointers_.emplace_back();
  pointer.finger = finger;
  pointer.position = at;
  return pointer;
}

void Pointers::MoveTo(Pointer& pointer, Vec2 at) {
  pointer.moved = at - pointer.position;
  pointer.position = at;
  Enter(pointer, ObjectAt(at));
}

// Tells all objects around the new place and those around the last one what has changed.
void Pointers::Enter(Pointer& pointer, SceneObject* under) {
  pointer.under_ = under;
  std::vector<Ref<SceneObject>> around;
  for (SceneObject* o = Nearest<HoverHandler>(under); o; o = Nearest<HoverHandler>(o->parent())) {
    around.push_back(o);
  }
  // The new list is in place before anyone is told. Objects in both lists hear nothing, those that
  // died are skipped, and all exits come before the first enter.
  const std::vector<Ref<SceneObject>> before = std::exchange(pointer.entered_, around);
  const auto tellOthers = [&](const auto& objects, const auto& known, auto event) {
    for (SceneObject* object : objects) {
      if (!object || std::find(known.begin(), known.end(), object) != known.end()) continue;
      Tell<HoverHandler>(object, [&](HoverHandler& h) { (h.*event)(pointer); });
    }
  };
  tellOthers(before, around, &HoverHandler::OnPointerExit);
  tellOthers(around, before, &HoverHandler::OnPointerEnter);
}
