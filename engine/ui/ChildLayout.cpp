/*
 * Finds the children that a layout has to place and the space inside its padding.
 */
#include "engine/ui/ChildLayout.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/LayoutItem.h"

const bool ChildLayout::described_ = [] {
  Describe<ChildLayout>("ChildLayout")
      .Field("padding", &ChildLayout::padding_)
      .Field("align", &ChildLayout::align_);
  return true;
}();

std::vector<SceneObject*> ChildLayout::Children() const {
  std::vector<SceneObject*> children;
  for (SceneObject* child : object()->children()) {
    const auto* item = child->Get<LayoutItem>();
    // A child without a LayoutItem counts; an inactive one, or one whose item says ignore, takes
    // no place.
    if (child->active() && !(item && item->ignore())) children.push_back(child);
  }
  return children;
}

Rect ChildLayout::room() const {
  return padding_.Inside(object()->rect());
}
