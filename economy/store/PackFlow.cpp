/*
 * Groups the children into lines of at most three cards or one other item; the wanted size and the
 * placement both use this grouping, so they agree.
 */
#include "economy/store/PackFlow.h"

#include "engine/scene/Type.h"
#include "engine/ui/layout/LayoutItem.h"

#include <algorithm>

const bool PackFlow::described_ = [] {
  Describe<PackFlow, ChildLayout>("PackFlow").Field("spacing", &PackFlow::spacing_);
  return true;
}();

// Seven cards stand as 3, 2 and 2, so none is left alone.
std::vector<PackFlow::Line> PackFlow::Lines() const {
  constexpr ptrdiff_t kMost = 3;
  const auto isCard = [](const Child& child) { return child.wish && child.wish->grow() > 0; };
  const auto share = [](ptrdiff_t all, ptrdiff_t parts) { return (all + parts - 1) / parts; };
  const std::vector<Child> children = Children();
  std::vector<Line> lines;
  for (auto next = children.begin(); next != children.end();) {
    const ptrdiff_t cards = std::find_if_not(next, children.end(), isCard) - next;
    Line& line = lines.emplace_back(Line{.ofCards = cards > 0});
    // Takes one line's worth, rounded up, then counts the rest anew. Seven cards need 3 lines, so
    // 3 go first; the 4 left need 2 lines, so 2 and 2 follow.
    for (ptrdiff_t left = cards ? share(cards, share(cards, kMost)) : 1; left > 0; --left, ++next) {
      line.children.push_back(next->object);
      line.height = std::max(line.height, next->object->height());
    }
  }
  return lines;
}

std::optional<Vec2> PackFlow::wantedSize() const {
  float height = 0;
  for (const Line& line : Lines()) height += line.height + spacing_.y;
  // The loop adds a gap after the last line too, which is taken off here. Without children that
  // would be negative, hence the limit at 0.
  return Vec2{object()->width(), std::max(height - spacing_.y, 0.f) + padding().size().y};
}

bool PackFlow::Arrange() {
  const Rect room = this->room();
  std::vector<Slot> slots;
  float top = room.top();
  for (const Line& line : Lines()) {
    // One extra gap makes the division even: 648 wide with gaps of 24 gives three cards a step of
    // 224 and a width of 200.
    const float step = (room.w + spacing_.x) / static_cast<float>(line.children.size());
    const float width = line.ofCards ? step - spacing_.x : line.children[0]->width();
    float left = line.ofCards ? room.left() : room.centre().x - width / 2;
    for (SceneObject* const child : line.children) {
      slots.push_back({child, {left, top - child->height(), width, child->height()}});
      left += step;
    }
    top -= line.height + spacing_.y;
  }
  return Put(std::move(slots));
}
