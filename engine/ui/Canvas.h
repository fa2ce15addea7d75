#pragma once
// Draws everything below its object together: above the rest of the screen, or not at all.

#include "engine/ui/Seen.h"

class Canvas : public Seen {
 public:
  // 0: in its place in the tree. Others are drawn in ascending order above (below 0: behind) all
  // that have none, and masks around them do not cut them.
  int order() const { return order_; }
  void SetOrder(int order) { ChangeLook(order_, order); }
  // Hides without deactivating: updates and routines go on.
  bool visible() const { return visible_; }
  void SetVisible(bool visible) { ChangeLook(visible_, visible); }

  void Apply(DrawState& state) const override;

 private:
  static const bool described_;

  int order_ = 0;
  bool visible_ = true;
};
