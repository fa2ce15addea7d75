#pragma once
// Nothing uses this yet. A picture drawn askew. It covers one unit, whatever its object measures:
// scale the object.

#include "engine/ui/graphics/TextureImage.h"

class RawImageSkew : public TextureImage {
 public:
  Vec2 skewAmount;  // in parts of the picture

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
};
