#pragma once
// What rows, columns and grids have in common: the padding around the children, where these gather
// when there is room to spare, and who of them takes part.

#include "engine/data/Names.h"
#include "engine/ui/layout/Layout.h"

enum class LayoutAlign : uint8_t {
  UpperLeft,
  UpperCentre,
  UpperRight,
  MiddleLeft,
  MiddleCentre,
  MiddleRight,
  LowerLeft,
  LowerCentre,
  LowerRight,
};
ENUM_NAMES(LayoutAlign, UpperLeft, UpperCentre, UpperRight, MiddleLeft, MiddleCentre, MiddleRight,
           LowerLeft, LowerCentre, LowerRight)

class LayoutItem;

class ChildLayout : public Layout {
 public:
  const Padding& padding() const { return padding_; }
  void SetPadding(const Padding& padding) { Change(padding_, padding); }
  LayoutAlign align() const { return align_; }
  void SetAlign(LayoutAlign align) { Change(align_, align); }

 protected:
  struct Child {
    SceneObject* object;
    const LayoutItem* wish;  // may be none
  };
  // Active ones that do not ignore the layout, in their order.
  std::vector<Child> Children() const;
  Rect room() const;
  // The part of spare room that stays free on the left and above, 0 to 1.
  Vec2 alignment() const { return Vec2{float(int(align_) % 3), float(int(align_) / 3)} / 2; }

 private:
  static const bool described_;

  Padding padding_;
  LayoutAlign align_ = LayoutAlign::MiddleCentre;
};
