/*
 * Moves a content object under a view and keeps its place as an offset from the beginning. Drags,
 * the wheel, glides and the run after a flick all go through Place(), which moves the content and
 * notes the sizes that the offset belongs to. OnUpdate() lets the content run only while neither a
 * drag nor a glide has it. OnLateUpdate() compares where the content really is with what was last
 * announced, so it also tells of moves by others. After a change of size, Arrange() has to place
 * the content before its real place counts again.
 */
#include "engine/ui/controls/ScrollView.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/touch/Input.h"

#include <algorithm>
#include <cmath>

const bool ScrollView::described_ = [] {
  Describe<ScrollView>("ScrollView")
      .Required("content", &ScrollView::content)
      .Field("horizontal", &ScrollView::horizontal)
      .Field("vertical", &ScrollView::vertical)
      .Field("elastic", &ScrollView::elastic)
      .Field("inertia", &ScrollView::inertia)
      .Field("bar", &ScrollView::bar)
      .Field("scrolled", &ScrollView::scrolled);
  return true;
}();

static constexpr std::string_view kGlide = "glide";

// ---- where the content is ----

// A place on something below the view, seen from the view. Not by way of the screen: a window that
// opens may just be growing from nothing.
Vec2 ScrollView::FromBelow(const SceneObject* below, Vec2 place) const {
  for (; below && below != object(); below = below->parent()) {
    // Scale before position, for the position is already in the parent's units.
    place = place * below->scale() + below->position();
  }
  return place;
}

// From the upper left corner of the view to that of the content.
Vec2 ScrollView::OffsetOfContent() const {
  const Rect view = object()->rect(), own = content->rect();
  const Vec2 corner = FromBelow(content, {own.left(), own.top()});
  // The offset grows as the content goes up: with its corner 100 above that of the view, y is 100.
  return {horizontal ? view.left() - corner.x : 0, vertical ? corner.y - view.top() : 0};
}

// Others may move the content, too. But while a size has changed and nothing is placed anew, its
// place means nothing.
Vec2 ScrollView::offset() const {
  constexpr float kRounding = 0.05f;
  if (!content || SizesChanged()) return offset_;
  const Vec2 now = OffsetOfContent();
  // Tiny differences from the reckoning keep the stored offset. Otherwise `scrolled` would tell of
  // moves that nobody made.
  return now.DistanceTo(offset_) < kRounding ? offset_ : now;
}

bool ScrollView::SizesChanged() const {
  return viewSize_ != object()->size() || contentSize_ != content->size();
}

Vec2 ScrollView::maxOffset() const {
  if (!content) return {};
  // A content 1000 high at a scale of 0.5 in a view of 400 can move by 100.
  const Vec2 more = content->size() * content->scale() - object()->size();
  return {horizontal ? std::max(more.x, 0.f) : 0, vertical ? std::max(more.y, 0.f) : 0};
}

Vec2 ScrollView::Limited(Vec2 offset) const {
  const Vec2 max = maxOffset();
  return {std::clamp(offset.x, 0.f, max.x), std::clamp(offset.y, 0.f, max.y)};
}

void ScrollView::SetOffset(Vec2 offset) {
  // A glide still running would carry the content off again in the next frame.
  Stop();
  if (content) Place(Limited(offset));
}

// A direction that does not scroll is left to the content's own anchors.
void ScrollView::Place(Vec2 offset) {
  // Noted with each placing: from here on SizesChanged() is false, and offset() reads the real
  // place again.
  viewSize_ = object()->size();
  contentSize_ = content->size();
  const Vec2 off = offset - OffsetOfContent();
  if (const Vec2 move{-off.x, off.y}; move != Vec2{}) {
    const SceneObject* const around = content->parent();
    // How long one unit of the content's parent is, seen from the view. If the parent is scaled by
    // 2, a move of 10 in the view changes the position by 5.
    const Vec2 unit = FromBelow(around, {1, 1}) - FromBelow(around, {0, 0});
    content->SetPosition(content->position() + Vec2{move.x / unit.x, move.y / unit.y});
  }
  offset_ = offset;
  ShowBar();
}

bool ScrollView::Arrange() {
  if (!content || !SizesChanged()) return false;
  // Under a finger the content may be beyond its edge and stays there. Otherwise content that
  // became shorter is brought back to its new end.
  Place(dragging_ ? offset_ : Limited(offset_));
  return true;
}

Vec2 ScrollView::position() const {
  const Vec2 max = maxOffset(), now = offset();
  // A direction with nothing to scroll reads as its beginning, which also avoids a division by
  // zero.
  return {max.x > 0 ? now.x / max.x : 0, max.y > 0 ? 1 - now.y / max.y : 1};
}

void ScrollView::SetPosition(Vec2 position) {
  if (!content) return;
  Layout::Now(content);
  SetOffset(Vec2{position.x, 1 - position.y} * maxOffset());
}

void ScrollView::ScrollTo(const SceneObject* target, float seconds) {
  if (!content) return;
  Layout::Now(content);
  // After a change of size offset() gives the stored number, while `way` is measured from the real
  // place. Placing first makes the two belong together.
  Arrange();
  const Vec2 way = FromBelow(target, target->rect().centre()) - object()->rect().centre();
  GlideTo(offset() + Vec2{way.x, -way.y}, seconds);
}

void ScrollView::GlideTo(Vec2 offset, float seconds) {
  if (seconds <= 0) return SetOffset(offset);
  Stop();
  const Vec2 from = this->offset(), to = Limited(offset);
  Tween::Number(this, 0, 1, seconds,
                [this, from, to](float part) {
                  // Asked at each step, for the content may go while the tween runs.
                  if (content) Place(Lerp(from, to, part));
                })
      .SetName(kGlide)
      .InRealTime();
}

void ScrollView::Stop() {
  speed_ = {};
  Tween::KillAll(this, kGlide);
}

// ---- in each frame ----

void ScrollView::OnUpdate() {
  const float seconds = Time::realDelta();
  if (!content || SizesChanged() || seconds <= 0) return;
  if (dragging_ || Tween::IsTweening(this, kGlide)) return;
  // A finger stops it, unless it has come, flicked and gone within this frame.
  const Vec2 finger = object()->FromWorld(Input::position());
  if (Input::pressed() && flickedIn_ != Time::frame() && object()->rect().Contains(finger))
    speed_ = {};
  Glide(seconds);
}

// One axis of a content that moves by itself: it slows down, and a spring pulls it back inside.
static void GlideAxis(float& offset, float& speed, float max, bool elastic, float seconds) {
  constexpr float kLeftAfterSecond = 0.135f, kStiffness = 20, kRest = 0.5f;
  const float edge = std::clamp(offset, 0.f, max), beyond = offset - edge;
  if (beyond == 0) {
    // The power makes the slowing independent of the frame rate: a speed of 1000 is 135 after a
    // second, however many frames that took.
    speed *= std::pow(kLeftAfterSecond, seconds);
    if (std::abs(speed) < 10) speed = 0;
    // An elastic content may cross its edge here with its speed kept. The spring below takes over
    // in the next frame.
    offset += speed * seconds;
    if (!elastic && offset != std::clamp(offset, 0.f, max)) {
      offset = std::clamp(offset, 0.f, max);
      speed = 0;
    }
    return;
  }
  // Critically damped: back without swinging.
  const float fading = std::exp(-kStiffness * seconds);
  // The exact movement of the spring over the frame, so a long frame does not make it swing. From
  // 100 beyond the edge at speed 0, 0.05 seconds give a `pull` of 100 and a fading of 0.368: it is
  // then 73.6 beyond, at a speed of about -736.
  const float pull = (speed + kStiffness * beyond) * seconds;
  offset = edge + (beyond + pull) * fading;
  speed = (speed - kStiffness * pull) * fading;
  // The spring only ever comes nearer to the edge, so the last bit is cut off.
  if (std::abs(offset - edge) < kRest) {
    offset = edge;
    speed = 0;
  }
}

void ScrollView::Glide(float seconds) {
  const Vec2 max = maxOffset(), before = offset();
  Vec2 now = before;
  if (horizontal) GlideAxis(now.x, speed_.x, max.x, elastic, seconds);
  if (vertical) GlideAxis(now.y, speed_.y, max.y, elastic, seconds);
  if (now != before) Place(now);
}

void ScrollView::OnLateUpdate() {
  if (!content) return;
  offset_ = offset();
  if (offset_ == announced_) return;
  // Noted before the listeners are called: if one of them moves the content, the next frame tells
  // of that.
  announced_ = offset_;
  ShowBar();
  scrolled(position());
}

void ScrollView::ShowBar() {
  if (!bar) return;
  const Vec2 all = content->size() * content->scale(), view = object()->size();
  // Limited, so that the bar stays within its track while the content is stretched beyond an edge.
  const Vec2 start = Limited(offset_);
  const bool upright = vertical;
  const float length = upright ? all.y : all.x, seen = upright ? view.y : view.x;
  bar->SetActive(length > seen);
  if (length <= seen) return;
  const float from = (upright ? start.y : start.x) / length, to = from + seen / length;
  if (upright) {
    // Anchors count from the bottom. A content of 1000 in a view of 400 at offset 200 shows 0.2 to
    // 0.6 from the top, which gives anchors from 0.4 to 0.8.
    bar->SetAnchors({bar->anchorMin().x, 1 - to}, {bar->anchorMax().x, 1 - from});
  } else {
    bar->SetAnchors({from, bar->anchorMin().y}, {to, bar->anchorMax().y});
  }
}

// ---- fingers ----

bool ScrollView::WantsDrag(const Pointer& pointer) const {
  const Vec2 way = pointer.position - pointer.pressedAt;
  return std::abs(way.x) > std::abs(way.y) ? horizontal : vertical;
}

void ScrollView::OnDragBegin(const Pointer& pointer) {
  if (!content) return;
  Stop();
  dragging_ = true;
  dragFrom_ = object()->FromWorld(pointer.position);
  // Each drag step is reckoned from this start and not from the step before, so no error adds up
  // and the content comes back when the finger does.
  offsetFrom_ = offset();
  finger_.Begin(dragFrom_);
}

void ScrollView::OnDrag(const Pointer& pointer) {
  if (!content || !dragging_) return;
  const Vec2 finger = object()->FromWorld(pointer.position), way = finger - dragFrom_;
  finger_.Add(finger);
  const Vec2 wanted = offsetFrom_ + Vec2{horizontal ? -way.x : 0, vertical ? way.y : 0};
  Place(elastic ? Stretched(wanted) : Limited(wanted));
}

// Beyond its edges the content follows the finger less and less, and never further than the view is
// long.
Vec2 ScrollView::Stretched(Vec2 offset) const {
  const auto stretch = [](float beyond, float view) {
    constexpr float kSoftness = 0.55f;
    if (view <= 0) return 0.f;
    const float way = std::abs(beyond) * kSoftness / view;
    // With a view of 400, a finger 400 beyond the edge moves the content about 142, since 400 *
    // 0.55 / 1.55 is 141.9.
    return std::copysign(view * way / (way + 1), beyond);
  };
  const Vec2 edge = Limited(offset), beyond = offset - edge, view = object()->size();
  return edge + Vec2{stretch(beyond.x, view.x), stretch(beyond.y, view.y)};
}

void ScrollView::OnDragEnd(const Pointer&) {
  dragging_ = false;
  const Vec2 speed = inertia ? finger_.UnitsPerSecond() : Vec2{};
  // A finger going left or up makes the offset grow, hence the one minus sign.
  speed_ = {-speed.x, speed.y};
  flickedIn_ = Time::frame();
}

bool ScrollView::OnPointerScroll(const Pointer& pointer) {
  const Vec2 way{horizontal ? -pointer.scroll.x : 0, vertical ? -pointer.scroll.y : 0};
  if (!content || way == Vec2{}) return false;
  const Vec2 before = offset();
  SetOffset(before + way);
  // False when the content was at its end in that direction already.
  return offset() != before;
}
