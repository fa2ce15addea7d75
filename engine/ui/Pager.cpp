/*
 * Lays the active children of content side by side and turns them by call or by finger. page_ is
 * the chosen page; shown_ is the position in view, counted in pages, and may lie between two.
 * Slides and drags move shown_ alone, and Arrange makes places of it. When a drag ends, SetPage
 * chooses the page and slides there.
 */
#include "engine/ui/Pager.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Tween.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Graphic.h"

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
  page = std::clamp(page, 0, std::max(pageCount() - 1, 0));
  const bool turned = page != std::exchange(page_, page);
  // Before the first arrangement, or while not running, the page jumps instead.
  if (slide && placed_ && running()) {
    Slide();
  } else {
    // A slide still under way would pull shown_ off the page again.
    Tween::KillAll(this, kSlide);
    Change(shown_, float(page_));
  }
  // Comes last, so that a listener finds page_ and the slide already set.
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
  // Jumps to a page that exists, at first or when pages have gone. This does not call changed.
  if (!placed_ || page_ >= int(pages.size())) {
    page_ = std::clamp(page_, 0, int(pages.size()) - 1);
    shown_ = float(page_);
    placed_ = true;
  }
  std::vector<Slot> slots;
  for (size_t i = 0; i < pages.size(); ++i) {
    const Vec2 size = pages[i]->size();
    // At width 400 and shown_ 0.25, page 0 lies 100 left of the middle and page 1 lies 300 right
    // of it.
    const Vec2 centre = content->rect().centre() + Vec2{(float(i) - shown_) * object()->width(), 0};
    const Vec2 corner = centre - size / 2;
    slots.push_back({pages[i], {corner.x, corner.y, size.x, size.y}});
  }
  ShowDots(int(pages.size()));
  return Put(std::move(slots));
}

void Pager::ShowDots(int pages) const {
  constexpr float kDim = 0.35f;
  // The first dot is the pattern for the others, so without one there is nothing to copy.
  if (!dots || dots->children().empty()) return;
  while (int(dots->children().size()) < pages) SceneObject::Copy(dots->child(0), dots);
  for (int i = 0; i < int(dots->children().size()); ++i) {
    SceneObject* const dot = dots->child(i);
    // Surplus dots are hidden, not removed, and a single page shows none.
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
  // A running slide would work against the finger.
  Tween::KillAll(this, kSlide);
  dragFrom_ = object()->FromWorld(pointer.position).x;
  shownFrom_ = shown_;
  speed_ = 0;
}

void Pager::OnDrag(const Pointer& pointer) {
  constexpr float kSoftness = 0.3f;  // beyond the first and the last page
  const float width = object()->width();
  if (width <= 0) return;
  const float way = object()->FromWorld(pointer.position).x - dragFrom_;
  const float wanted = shownFrom_ - way / width;
  // Between the first and last page, edge equals wanted and nothing is softened. With three pages,
  // wanted 2.5 gives edge 2 and shows 2.15.
  const float edge = std::clamp(wanted, 0.f, float(std::max(pageCount() - 1, 0)));
  Change(shown_, edge + (wanted - edge) * kSoftness);
  // Mixes old and new by halves, so that one uneven frame does not decide about a flick.
  if (Time::realDelta() > 0) speed_ = Lerp(speed_, pointer.moved.x / Time::realDelta(), 0.5f);
}

// A quick flick turns the page, however short it was.
void Pager::OnDragEnd(const Pointer&) {
  constexpr float kFlick = 600;
  int page = int(std::lround(shown_));
  const int before = int(std::lround(shownFrom_));
  // Counts when the drag itself has not reached another page. A finger going left has negative
  // speed and turns to the next page: from 1 at -800 to 2. SetPage clamps the result at both ends.
  if (page == before && std::abs(speed_) > kFlick) page += speed_ < 0 ? 1 : -1;
  SetPage(page);
}
