/*
 * Collects a root's children, lays the active ones out at steps of one item size and gives the
 * root the length they need. SetRoot has to come before UpdateList, which uses the root at once.
 * The setters for direction, snapping and size take effect only at the next layout.
 */
#include "common/lists/ListView.h"

#include "engine/scene/SceneObject.h"

ListView& ListView::SetType(Type type) {
  type_ = type;
  return *this;
}

ListView& ListView::SetSnapScroll(bool isSnap) {
  isSnapScroll_ = isSnap;
  return *this;
}

ListView& ListView::SetRoot(SceneObject* root) {
  root_ = root;
  items_.insert(items_.end(), root->children().begin(), root->children().end());
  return *this;
}

ListView& ListView::SetItemSize(float itemSize) {
  itemSize_ = itemSize;
  return *this;
}

std::vector<SceneObject*> ListView::GetActiveItems() const {
  std::vector<SceneObject*> active;
  for (SceneObject* item : items_)
    if (item && item->active()) active.push_back(item);
  return active;
}

void ListView::UpdateList() {
  const std::vector<SceneObject*> items = GetActiveItems();
  const float room = isSnapScroll_ ? itemSize_ : 0;
  const float length = room + itemSize_ * static_cast<float>(items.size());
  const bool down = type_ == Verticle;
  root_->SetSize(down ? Vec2{root_->width(), length} : Vec2{length, root_->height()});

  // With steps of 100, snapping and items 80 high, two items stand at -90 and -190 in a root 300
  // long.
  float start = room / 2;
  for (SceneObject* item : items) {
    const Vec2 place = item->position();
    item->SetPosition(down ? Vec2{place.x, -(start + item->height() / 2)}
                           : Vec2{start + item->width() / 2, place.y});
    start += itemSize_;
  }
}

void ListView::DisappearItems(const std::vector<int>& indexes) {
  // Indexes count all items that SetRoot took, hidden ones too; at() throws for one out of range.
  for (const int index : indexes)
    if (SceneObject* item = items_.at(index)) item->SetActive(false);
  UpdateList();
}

void ListView::DisappearItemsAfterTime(float delay, std::vector<int> indexes) {
  behaviour_->After(delay, "", {this, [this, indexes] { DisappearItems(indexes); }});
}
