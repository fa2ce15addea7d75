/*
 * Registers the five fields of LayoutItem under their names, once, while the program sets up its
 * static objects.
 */
#include "engine/ui/layout/LayoutItem.h"

#include "engine/scene/Type.h"

const bool LayoutItem::described_ = [] {
  Describe<LayoutItem>("LayoutItem")
      .Field("ignore", &LayoutItem::ignore_)
      .Field("width", &LayoutItem::width_)
      .Field("height", &LayoutItem::height_)
      .Field("grow", &LayoutItem::grow_)
      .Field("most", &LayoutItem::most_);
  return true;
}();
