#pragma once
// A picture that does not come from an atlas: an avatar, a file, a snapshot.

#include "engine/ui/graphics/Graphic.h"

class TextureImage : public Graphic {
 public:
  const TextureRef& picture() const { return picture_; }
  void SetPicture(TextureRef picture) { ChangeShape(picture_, picture); }
  const Rect& area() const { return area_; }  // the part that shows, 0 to 1 from the lower left
  void SetArea(const Rect& area) { ChangeShape(area_, area); }
  void SetRadius(float radius) { ChangeShape(radius_, radius); }  // For tests: of its corners.

  Vec2 wantedSize(float maxWidth = 0) const override;

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
  TextureRef texture() const override { return picture_; }

 private:
  static const bool described_;

  TextureRef picture_;
  Rect area_{0, 0, 1, 1};
  float radius_ = 0;
};
