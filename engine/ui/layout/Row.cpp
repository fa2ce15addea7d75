/*
 * Measures and places children with one set of arithmetic for rows and columns: Turn swaps x and y
 * for a column, so all sizes are kept as along and across. Both wantedSize and Arrange start from
 * a fresh list by Items. The first adds it up, the second also shares out spare room, aligns the
 * children and hands their slots to Put.
 */
#include "engine/ui/layout/Row.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/layout/LayoutItem.h"

#include <algorithm>

const bool Row::described_ = [] {
  Describe<Row, ChildLayout>("Row")
      .Field("spacing", &Row::spacing_)
      .Field("stretchX", &Row::stretchX_)
      .Field("stretchY", &Row::stretchY_)
      .Field("reverse", &Row::reverse_);
  Describe<Column, Row>("Column");
  return true;
}();

// What grows starts from nothing, not from the size that it was given the last time.
std::vector<Row::Item> Row::Items() const {
  const bool stretches = vertical_ ? stretchY_ : stretchX_;
  std::vector<Item> items;
  for (const auto& [child, wish] : Children()) {
    Item& item = items.emplace_back(Item{child, Turn(child->size()), 0, 0});
    const Size wanted = wish ? Turn({wish->width(), wish->height()}) : Size{0, 0};
    item.grow = wish ? wish->grow() : 0;
    item.most = wish ? wish->most() : 0;
    // In a stretching row, a child that asks for neither a length nor a share gets one share.
    if (stretches && wanted.along <= 0 && item.grow <= 0) item.grow = 1;
    if (wanted.along > 0 || item.grow > 0) item.size.along = wanted.along;
    if (wanted.across > 0) item.size.across = wanted.across;
  }
  if (reverse_) std::reverse(items.begin(), items.end());
  return items;
}

float Row::Length(const std::vector<Item>& items) const {
  // max keeps the unsigned count from wrapping when there are no items: none and one have no gap,
  // three have two.
  float length = spacing_ * float(std::max<size_t>(items.size(), 1) - 1);
  for (const Item& item : items) length += item.size.along;
  return length;
}

std::optional<Vec2> Row::wantedSize() const {
  const std::vector<Item> items = Items();
  const float along = Length(items);
  float across = 0;
  for (const Item& item : items) across = std::max(across, item.size.across);
  return padding().size() + (vertical_ ? Vec2{across, along} : Vec2{along, across});
}

bool Row::Arrange() {
  std::vector<Item> items = Items();
  const Rect room = this->room();
  const Size size = Turn(room.size()), align = Turn(alignment());

  float shares = 0;
  for (const Item& item : items) shares += item.grow;
  if (const float spare = size.along - Length(items); spare > 0 && shares > 0) {
    for (Item& item : items) {
      // With 90 to spare, shares of 1 and 2 add 30 and 60. What a child cannot take because of its
      // most is not offered to the others.
      item.size.along += spare * item.grow / shares;
      if (item.most > 0) item.size.along = std::min(item.size.along, item.most);
    }
  }

  std::vector<Slot> slots;
  // Measured anew after the growth. Children that are too long make this negative, so centred ones
  // stick out at both ends.
  float along = (size.along - Length(items)) * align.along;  // from the left, or from above
  for (Item& item : items) {
    if (vertical_ ? stretchX_ : stretchY_) item.size.across = size.across;
    const float across = (size.across - item.size.across) * align.across;
    const Vec2 own = vertical_ ? Vec2{item.size.across, item.size.along}
                               : Vec2{item.size.along, item.size.across};
    const Vec2 corner = vertical_ ? Vec2{across, along} : Vec2{along, across};
    slots.push_back(
        {item.child, {room.left() + corner.x, room.top() - corner.y - own.y, own.x, own.y}});
    along += item.size.along + spacing_;
  }
  return Put(std::move(slots));
}
