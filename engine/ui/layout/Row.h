#pragma once
// Rows and columns: children side by side, or one below the other. Each keeps its own size, or what
// its LayoutItem asks, unless the children stretch to share the room.

#include "engine/ui/layout/ChildLayout.h"

class Row : public ChildLayout {
 public:
  Row() : Row(false) {}

  float spacing() const { return spacing_; }
  void SetSpacing(float spacing) { Change(spacing_, spacing); }
  bool reverse() const { return reverse_; }                     // the last child first
  void SetReverse(bool reverse) { Change(reverse_, reverse); }  // For tests.

  bool Arrange() override;
  std::optional<Vec2> wantedSize() const override;

 protected:
  explicit Row(bool vertical) : vertical_(vertical) {}

 private:
  static const bool described_;
  // A length along the row and one across it, whichever way it runs.
  struct Size {
    float along, across;
  };
  struct Item {
    SceneObject* child;
    Size size;
    float grow, most;
  };

  Size Turn(Vec2 v) const { return vertical_ ? Size{v.y, v.x} : Size{v.x, v.y}; }
  std::vector<Item> Items() const;
  float Length(const std::vector<Item>& items) const;

  const bool vertical_;
  float spacing_ = 0;
  bool stretchX_ = false, stretchY_ = false, reverse_ = false;
};

class Column : public Row {
 public:
  Column() : Row(true) {}
};
