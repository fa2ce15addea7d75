/*
 * Lays the active children of the content in a row, one pager's width apart, and moves the row by
 * a page number with a fraction. `page_` is the page that is meant, `shown_` the place where the
 * row is now. Slides and drags change only `shown_`, and Arrange() turns it into places. A drag
 * ends in SetPage(), which slides the rest of the way.
 */
#include "engine/ui/controls/Pager.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Graphic.h"

#include <algorithm>
#include <cmath>

const bool Pager::described_ = [] {
  Describe<Pager>("Pager")
      .Required("content", &Pager::content)
      .Field("page", &Pager::page_)
      .Field("dots", &Pager::dots)
      .Field("changed", &Pager::changed);
  return true;
}();

static constexpr std::string_view kSlide = "slide";

std::vector<SceneObject*> Pager::Pages() const {
  std::vector<SceneObject*> pages;
  if (!content) return pages;
  for (SceneObject* child : content->children()) {
    if (child->active()) pages.push_back(child);
  }
  return pages;
}

int Pager::pageCount() const {
  return static_cast<int>(Pages().size());
}

void Pager::SetPage(int page, bool slide) {
  page = std::max(page, 0);
  // Without pages the number is kept, and Arrange() clamps it once there are some.
  if (const int count = pageCount(); count > 0) page = std::min(page, count - 1);
  const bool turned = page != std::exchange(page_, page);
  if (slide && placed_ && running()) {
    Slide();
  } else {
    Tween::KillAll(this, kSlide);
    Change(shown_, float(page_));
  }
  if (turned) changed(page_);
}

void Pager::Slide() {
  Tween::KillAll(this, kSlide);
  Tween::Number(this, shown_, float(page_), 0.25f, [this](float at) { Change(shown_, at); })
      .SetName(kSlide)
      .InRealTime();
}

bool Pager::Arrange() {
  const std::vector<SceneObject*> pages = Pages();
  if (pages.empty()) return false;
  if (!placed_ || page_ >= int(pages.size())) {
    page_ = std::clamp(page_, 0, int(pages.size()) - 1);
    shown_ = float(page_);
    placed_ = true;
  }
  std::vector<Slot> slots;
  for (size_t i = 0; i < pages.size(); ++i) {
    const Vec2 size = pages[i]->size();
    // With a width of 400 and `shown_` at 1.25, page 1 stands 100 left of the middle and page 2
    // stands 300 right of it.
    const Vec2 centre = content->rect().centre() + Vec2{(float(i) - shown_) * object()->width(), 0};
    const Vec2 corner = centre - size / 2;
    slots.push_back({pages[i], {corner.x, corner.y, size.x, size.y}});
  }
  ShowDots(int(pages.size()));
  return Put(std::move(slots));
}

void Pager::ShowDots(int pages) const {
  constexpr float kDim = 0.35f;
  if (!dots || dots->children().empty()) return;
  while (int(dots->children().size()) < pages) SceneObject::Copy(dots->child(0), dots);
  for (int i = 0; i < int(dots->children().size()); ++i) {
    SceneObject* const dot = dots->child(i);
    // A single page needs no dot. Dots beyond the count are only hidden and serve again when pages
    // come back.
    dot->SetActive(i < pages && pages > 1);
    if (auto* graphic = dot->Get<Graphic>()) graphic->SetAlpha(i == page_ ? 1 : kDim);
  }
}

// ---- fingers ----

bool Pager::WantsDrag(const Pointer& pointer) const {
  const Vec2 way = pointer.position - pointer.pressedAt;
  return std::abs(way.x) > std::abs(way.y);
}

void Pager::OnDragBegin(const Pointer& pointer) {
  // A slide that went on would pull `shown_` against the finger.
  Tween::KillAll(this, kSlide);
  const Vec2 finger = object()->FromWorld(pointer.position);
  dragFrom_ = finger.x;
  shownFrom_ = shown_;
  finger_.Begin(finger);
}

void Pager::OnDrag(const Pointer& pointer) {
  constexpr float kSoftness = 0.3f;  // beyond the first and the last page
  const float width = object()->width();
  if (width <= 0) return;
  const Vec2 finger = object()->FromWorld(pointer.position);
  finger_.Add(finger);
  const float wanted = shownFrom_ - (finger.x - dragFrom_) / width;
  const float edge = std::clamp(wanted, 0.f, float(std::max(pageCount() - 1, 0)));
  // Half a width before the first page, `wanted` is -0.5 and `edge` 0, so the row goes to -0.15.
  Change(shown_, edge + (wanted - edge) * kSoftness);
}

// A quick flick turns the page, however short it was.
void Pager::OnDragEnd(const Pointer&) {
  constexpr float kFlick = 600;
  int page = int(std::lround(shown_));
  const int before = int(std::lround(shownFrom_));
  const float speed = finger_.UnitsPerSecond().x;
  // Only if the row still rounds to the page it came from: a drag past the half has turned the
  // page already, and the flick would skip one.
  if (page == before && std::abs(speed) > kFlick) page += speed < 0 ? 1 : -1;
  SetPage(page);
}
