#pragma once
// A sprite in the object's rectangle: as it is, with fixed corners, as a pattern, or filled up to
// an amount like a bar or a clock. Without a sprite it draws nothing but can still be touched. A
// ground goes on beyond the rectangle to both sides of the screen, however wide that is.

#include "engine/data/Names.h"
#include "engine/ui/Sprites.h"
#include "engine/ui/Surface.h"

enum class ImageKind : uint8_t { Plain, Tiled, Filled };
ENUM_NAMES(ImageKind, Plain, Tiled, Filled)

template <>
struct EnumNames<Sprite::Fill> {
  static constexpr EnumName<Sprite::Fill> kAll[] = {{Sprite::Fill::FromLeft, "Left"},
                                                    {Sprite::Fill::FromBottom, "Bottom"},
                                                    {Sprite::Fill::Clockwise, "Ring"}};
};

class Image : public Surface {
 public:
  Image() { touch_ = true; }

  const SpriteRef& sprite() const { return sprite_; }
  void SetSprite(SpriteRef sprite) { ChangeShape(sprite_, sprite); }
  void SetSprite(std::string_view name);
  // A plain one with borders in its sprite is sliced.
  ImageKind kind() const { return kind_; }
  void SetKind(ImageKind kind) { ChangeShape(kind_, kind); }  // For tests.
  float fill() const override { return fill_; }               // 0 to 1, of a filled one
  void SetFill(float fill) override;
  void SetFillFrom(Sprite::Fill from) { ChangeShape(fillFrom_, from); }  // For tests.
  void SetKeepAspect(bool keep) { ChangeShape(keepAspect_, keep); }

  void SetNativeSize();  // the object takes the size at which the sprite was drawn
  Vec2 wantedSize(float maxWidth = 0) const override;
  void Draw(DrawList& list, float alpha) override;

 protected:
  void Build(Mesh& mesh, const Rect& rect) override;
  TextureRef texture() const override { return sprite_ ? sprite_->texture : nullptr; }

 private:
  static const bool described_;
  void BuildFilled(Mesh& mesh, const Rect& rect) const;
  void DrawSides(DrawList& list, float alpha) const;

  SpriteRef sprite_;
  ImageKind kind_ = ImageKind::Plain;
  Sprite::Fill fillFrom_ = Sprite::Fill::FromLeft;
  bool keepAspect_ = false;
  float fill_ = 1;
};
