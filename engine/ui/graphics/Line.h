#pragma once
// A line through points in the object's own coordinates: the one that follows the finger over the
// letters, paths on a map, lightning. Joints and ends are round; a sprite, if there is one, repeats
// along it instead, and can run along it.

#include "engine/ui/Sprites.h"
#include "engine/ui/graphics/Graphic.h"

#include <vector>

class Line : public Graphic {
 public:
  const std::vector<Vec2>& points() const { return points_; }
  void SetPoints(std::vector<Vec2> points) { ChangeShape(points_, points); }
  void AddPoint(Vec2 point);
  void Clear() { SetPoints({}); }

  float width() const { return width_; }
  float widthEnd() const { return widthEnd_ < 0 ? width_ : widthEnd_; }  // at the last point
  void SetWidth(float width) { SetWidths(width, kAsAtStart); }
  void SetWidths(float start, float end);
  const Color& colorEnd() const { return colorEnd_; }
  // Both tint what `color` tints too.
  void SetColors(const Color& start, const Color& end);

  const SpriteRef& sprite() const { return sprite_; }
  void SetSprite(SpriteRef sprite) { ChangeShape(sprite_, sprite); }
  // How far the sprites are shifted towards the last point, in lengths of one of them.
  float offset() const { return offset_; }
  void SetOffset(float offset) { ChangeShape(offset_, offset); }
  float scroll = 0;  // added to the offset each second

  bool Contains(Vec2 own) const override;  // on the line itself
  void OnUpdate() override;

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
  TextureRef texture() const override { return sprite_ ? sprite_->texture : nullptr; }

 private:
  static const bool described_;
  static constexpr float kAsAtStart = -1;

  void BuildOfSprites(Mesh& mesh) const;

  std::vector<Vec2> points_;
  float width_ = 20, widthEnd_ = kAsAtStart;
  Color colorStart_, colorEnd_;
  SpriteRef sprite_;
  float offset_ = 0;
};
