#pragma once
// A line through points in the object's own coordinates: the one that follows the finger over the
// letters, paths on a map. Joints and ends are round; a sprite, if there is one, repeats along it.

#include "engine/ui/Graphic.h"
#include "engine/ui/Sprites.h"

#include <vector>

class Line : public Graphic {
 public:
  const std::vector<Vec2>& points() const { return points_; }
  void SetPoints(std::vector<Vec2> points) { ChangeShape(points_, points); }
  void SetPoint(size_t index, Vec2 point);
  void AddPoint(Vec2 point);
  void Clear() { SetPoints({}); }

  float width() const { return width_; }
  void SetWidth(float width) { ChangeShape(width_, width); }
  const SpriteRef& sprite() const { return sprite_; }
  void SetSprite(SpriteRef sprite) { ChangeShape(sprite_, sprite); }

  bool Contains(Vec2 own) const override;  // on the line itself

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
  TextureRef texture() const override { return sprite_ ? sprite_->texture : nullptr; }

 private:
  static const bool described_;
  void BuildOfSprites(Mesh& mesh) const;

  std::vector<Vec2> points_;
  float width_ = 20;
  SpriteRef sprite_;
};
