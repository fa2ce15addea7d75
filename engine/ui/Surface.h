#pragma once
// A graphic that covers an area and can be shaded from top to bottom: images and shapes.

#include "engine/ui/graphics/Graphic.h"

class Surface : public Graphic {
 public:
  // Both tint what `color` tints too.
  const Color& colorTop() const { return colorTop_; }
  const Color& colorBottom() const { return colorBottom_; }
  void SetGradient(const Color& top, const Color& bottom);

 protected:
  // At the end of `Build`.
  void Shade(Mesh& mesh, const Rect& rect) const;

 private:
  static const bool described_;

  Color colorTop_, colorBottom_;
};
