/*
 * Picks the children that a row or grid arranges and the room they get inside the padding.
 * Inactive children are left out, and so are those whose LayoutItem says so; a child without a
 * LayoutItem takes part with a null wish.
 */
#include "engine/ui/layout/ChildLayout.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/layout/LayoutItem.h"

const bool ChildLayout::described_ = [] {
  Describe<ChildLayout>("ChildLayout")
      .Field("padding", &ChildLayout::padding_)
      .Field("align", &ChildLayout::align_);
  return true;
}();

std::vector<ChildLayout::Child> ChildLayout::Children() const {
  std::vector<Child> children;
  children.reserve(object()->children().size());
  for (SceneObject* child : object()->children()) {
    if (!child->active()) continue;
    const LayoutItem* wish = child->Get<LayoutItem>();
    if (!wish || !wish->ignore()) children.push_back({child, wish});
  }
  return children;
}

Rect ChildLayout::room() const {
  return padding_.Inside(object()->rect());
}
