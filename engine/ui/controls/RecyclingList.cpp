/*
 * Keeps row objects only for the entries in or near the view and uses them again as the content
 * moves. Each late update turns the scroll offset into a range of entries, frees the rows outside
 * it and gives free rows, or new copies of the template, to entries that have none. The content is
 * as long as all entries together, so the scroll view needs to know nothing of rows. SetCount()
 * and Refresh() only leave a mark for the next ShowRows().
 */
#include "engine/ui/controls/RecyclingList.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/ScrollView.h"

#include <algorithm>
#include <cmath>

const bool RecyclingList::described_ = [] {
  Describe<RecyclingList>("RecyclingList")
      .Required("row", &RecyclingList::row)
      .Field("spacing", &RecyclingList::spacing)
      .Field("count", &RecyclingList::count_);
  return true;
}();

ScrollView* RecyclingList::scroll() const {
  return object()->GetAbove<ScrollView>();
}

bool RecyclingList::sideways() const {
  return !scroll()->vertical;
}

float RecyclingList::Step() const {
  return (sideways() ? row->width() : row->height()) + spacing;
}

void RecyclingList::SetCount(int count) {
  count_ = std::max(count, 0);
  refresh_ = true;
}

void RecyclingList::Refresh() {
  refresh_ = true;
}

// The content's length is set at once, so that places in it can be reckoned with.
void RecyclingList::SetLength() {
  // Starts at -1, so even a count of 0 sets the length once. Later only another count does.
  if (shownCount_ == count_) return;
  shownCount_ = count_;
  SceneObject* const content = scroll()->content;
  // No spacing follows the last row: 3 rows of 100 with a spacing of 10 make 320.
  const float length = count_ > 0 ? float(count_) * Step() - spacing : 0;
  content->SetSize(sideways() ? Vec2{length, content->height()} : Vec2{content->width(), length});
  scroll()->Arrange();
}

void RecyclingList::JumpTo(int index, float seconds) {
  if (!row || !scroll() || !scroll()->content) return;
  SetLength();
  const Vec2 view = scroll()->object()->size();
  // Row 2 of such a list reaches from 220 to 320, and 2.5 * 110 - 5 gives its middle, 270.
  const float middle = (float(index) + 0.5f) * Step() - spacing / 2;
  const Vec2 offset = sideways() ? Vec2{middle - view.x / 2, 0} : Vec2{0, middle - view.y / 2};
  scroll()->GlideTo(offset, seconds);
  ShowRows();
}

SceneObject* RecyclingList::RowOf(int index) {
  for (const Row& row : rows_) {
    if (row.index == index) return row.object;
  }
  return nullptr;
}

void RecyclingList::OnLateUpdate() {
  if (row && scroll() && scroll()->content) ShowRows();
}

void RecyclingList::ShowRows() {
  SetLength();
  const Vec2 offset = scroll()->offset(), view = scroll()->object()->size();
  const float start = sideways() ? offset.x : offset.y, length = sideways() ? view.x : view.y;
  const float step = std::max(Step(), 1.f);
  // One more at each end: there in time, whoever moves the content next.
  const int first = std::max(int(std::floor(start / step)) - 1, 0);
  const int last = std::min(int(std::floor((start + length) / step)) + 1, count_ - 1);

  std::erase_if(rows_, [](const Row& row) { return !row.object; });
  for (Row& row : rows_) {
    // Such a row keeps its index, so nobody else uses it and its entry is not shown twice.
    const bool elsewhere = row.object->parent() != scroll()->content;  // lifted by a tutorial
    if (!elsewhere && (row.index < first || row.index > last)) row.index = -1;
  }
  if (std::exchange(refresh_, false)) {
    // Before new rows are handed out: Show() tells those itself, and so each hears its number
    // once.
    for (int index = first; index <= last; ++index) Tell(RowOf(index), index);
  }
  for (int index = first; index <= last; ++index) {
    if (!RowOf(index)) Show(index);
  }
  // Hidden last, so that a row used again above is not switched off and on.
  for (const Row& row : rows_) {
    if (row.index < 0 && row.object) row.object->SetActive(false);
  }
}

void RecyclingList::Show(int index) {
  auto free = std::find_if(rows_.begin(), rows_.end(),
                           [](const Row& row) { return row.index < 0 && row.object; });
  if (free == rows_.end()) {
    SceneObject* made = SceneObject::Copy(row, scroll()->content);
    free = rows_.insert(rows_.end(), {made, -1});
  }
  free->index = index;
  SceneObject* const object = free->object;

  // From the beginning of the content, whatever the template says; across it, the template holds.
  const Vec2 min = object->anchorMin(), max = object->anchorMax(), size = row->size();
  const float at = float(index) * Step();
  if (sideways()) {
    object->SetAnchors({0, min.y}, {0, max.y});
    object->SetAnchored({at + object->pivot().x * size.x, object->anchored().y});
  } else {
    object->SetAnchors({min.x, 1}, {max.x, 1});
    // Measured down from the top edge to the pivot: entry 2 at 220, 100 high with its pivot in the
    // middle, comes to -270.
    object->SetAnchored({object->anchored().x, -at - (1 - object->pivot().y) * size.y});
  }
  object->SetActive(true);
  Tell(object, index);
}

void RecyclingList::Tell(SceneObject* object, int index) {
  if (!object) return;
  for (ListRow* cell : object->GetAll<ListRow>()) {
    Guard::Run(object, [&] { cell->ScrollCellIndex(index); });
  }
}
