#include "engine/ui/layout/ChildLayout.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/layout/LayoutItem.h"

#include <typeinfo>

const bool ChildLayout::described_ = [] {
  Describe<ChildLayout>("ChildLayout")
      .Field("padding", &ChildLayout::padding_)
      .Field("align", &ChildLayout::align_);
  return true;
}();

// In a frame where anything moves, this runs for every child of every row: comparing types is much
// cheaper than a search with Get.
static const LayoutItem* WishOf(const SceneObject* child) {
  for (const Component* component : child->components()) {
    if (typeid(*component) == typeid(LayoutItem)) return static_cast<const LayoutItem*>(component);
  }
  return nullptr;
}

std::vector<ChildLayout::Child> ChildLayout::Children() const {
  std::vector<Child> children;
  children.reserve(object()->children().size());
  for (SceneObject* child : object()->children()) {
    if (!child->active()) continue;
    const LayoutItem* wish = WishOf(child);
    if (!wish || !wish->ignore()) children.push_back({child, wish});
  }
  return children;
}

Rect ChildLayout::room() const {
  return padding_.Inside(object()->rect());
}
