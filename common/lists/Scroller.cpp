/*
 * Spins a strip of data past a few items: all move together, and the one furthest ahead goes round
 * to the other end, where it shows the next entry. Init measures the distance between items and
 * SetData fills the ring; StartSpin relies on both. A spin tweens one total distance,
 * UpdatePosition turns it into steps and wraps items as places are passed, and Stand settles the
 * end before the caller's callback runs.
 */
#include "common/lists/Scroller.h"

#include "common/controls/WidgetSounds.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/layout/ChildLayout.h"

#include <algorithm>

DESCRIBE(Scroller, Component) {
  REQUIRED(ScrollingItems);
  FIELDS(scrollHorizontal, invertScroll, isWindStart, windStart, windStartTime, isWindEnd, windEnd,
         windEndTime);
}

// Its row or column gives the items their places; from then on they are moved here.
void Scroller::TakeFromLayout() {
  auto* const layout = Get<ChildLayout>();
  if (!layout) return;
  layout->SetEnabled(true);
  Layout::Now(object());
  layout->SetEnabled(false);
}

void Scroller::Init(Callback<void(ScrollerIteam*)> onScrolledIteamChange) {
  onScrolledIteam_ = std::move(onScrolledIteamChange);
  TakeFromLayout();
  if (iteamCount() < 2) return;
  const Vec2 way =
      ScrollingItems[1]->object()->position() - ScrollingItems[0]->object()->position();
  itemSpace_ = std::abs(scrollHorizontal ? way.x : way.y);
}

void Scroller::Init(Callback<void(ScrollerIteam*)> onScrolledIteamChange, bool scrollDir,
                    bool invert) {
  scrollHorizontal = scrollDir;
  invertScroll = invert;
  Init(std::move(onScrolledIteamChange));
}

void Scroller::SetWind(float start, float end) {
  windStart = start;
  windEnd = end;
}

void Scroller::SetData(Strip data, bool invert, float windStartDis, float windEndDis) {
  iteamsmData_ = std::move(data);
  iteamDataIndex_ = 0;
  invertScroll = invert;
  // Back to the original order, as wrapping rotates the ring while the layout below gives the
  // items their first places again.
  ring_ = ScrollingItems;
  if (windStartDis > 0) windStart = windStartDis;
  if (windEndDis > 0) windEnd = windEndDis;
  movedItemSpace_ = 0;
  TakeFromLayout();
  // From the end that moves ahead.
  if (invert) {
    for (auto item = ring_.begin(); item != ring_.end(); ++item) ShowNext(*item);
  } else {
    // With three items the last shows entry 0 and the first entry 2, so the first to go round
    // takes entry 3.
    for (auto item = ring_.rbegin(); item != ring_.rend(); ++item) ShowNext(*item);
  }
}

void Scroller::InitScrollerIteam(const Strip& data) {
  for (size_t i = 0; i < std::min(data.size(), ScrollingItems.size()); ++i)
    ScrollingItems[i]->SetUp(*data[i]);
}

void Scroller::ShowNext(ScrollerIteam* item) {
  if (!iteamsmData_.empty()) item->SetUp(*iteamsmData_[iteamDataIndex_++ % iteamsmData_.size()]);
}

// ---- a spin ----

void Scroller::StartSpin(int scrollCount, float duration, Action callback) {
  Tween::KillAll(this);
  movedDistance_ = 0;
  isScrolling_ = true;
  // With a scrollCount of 10, a spacing of 100, windStart 0.5 and windEnd 0.2, the distance goes
  // from 0 to -50, on to 1020 and back to 1000.
  const float end = static_cast<float>(scrollCount) * itemSpace_;
  const float back = isWindStart ? -windStart * itemSpace_ : 0;
  const float beyond = end + (isWindEnd ? windEnd * itemSpace_ : 0);
  const auto move = [this](float from, float to, float seconds) {
    return Tween::Number(this, from, to, seconds, {this, &Scroller::UpdatePosition})
        .SetEase(Ease::kInOutQuad);
  };

  Sequence spin(this);
  if (back != 0) spin.Append(move(0, back, windStartTime));
  spin.Append(move(back, beyond, duration));
  spin.Call([] { WidgetSounds::Get().reelStops.Run(); });
  if (beyond != end) spin.Append(move(beyond, end, windEndTime));
  spin.OnComplete(this, [this, callback] {
    // Before the callback, so that the caller finds the items in place and isScrolling_ cleared.
    Stand();
    callback();
  });
}

void Scroller::UpdatePosition(float totalDistance) {
  const float way = totalDistance - movedDistance_;
  movedDistance_ = totalDistance;
  // One step may pass several places: 250 at a spacing of 100 wraps twice and leaves 50. A spacing
  // of 0 has to be kept out of the loop below, which would not end.
  movedItemSpace_ += way;
  for (ScrollerIteam* item : ring_) Move(item, invertScroll ? -way : way);
  while (itemSpace_ > 0 && movedItemSpace_ > itemSpace_) WrapOne();
}

// The item that is furthest ahead goes round to the other end.
void Scroller::WrapOne() {
  movedItemSpace_ -= itemSpace_;
  // Moving by the length of the whole ring, not to a fixed place, keeps the overshoot and so the
  // even spacing.
  const float length = itemSpace_ * static_cast<float>(ring_.size());
  if (invertScroll) {
    std::rotate(ring_.begin(), ring_.begin() + 1, ring_.end());
  } else {
    std::rotate(ring_.begin(), ring_.end() - 1, ring_.end());
  }
  ScrollerIteam* const item = invertScroll ? ring_.back() : ring_.front();
  Move(item, invertScroll ? length : -length);
  ShowNext(item);
  onScrolledIteam_(item);
}

void Scroller::Move(ScrollerIteam* item, float way) const {
  item->object()->SetPosition(item->object()->position() +
                              (scrollHorizontal ? Vec2{way, 0} : Vec2{0, way}));
}

// Without a way beyond its end, the last item stands exactly one place too far. Whether it has gone
// round already is up to rounding.
void Scroller::Stand() {
  // What is left is then close to 0 or to one full place, so half a place tells the two apart.
  if (itemSpace_ > 0 && movedItemSpace_ > itemSpace_ / 2) WrapOne();
  isScrolling_ = false;
}
