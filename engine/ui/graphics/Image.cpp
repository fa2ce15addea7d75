/*
 * Turns a sprite into triangles in the way its kind asks for and keeps them through Graphic's
 * mesh. A sprite with sides also gets strips out to the screen's edges; these are made anew at
 * each draw, because they depend on where the object stands on the screen and not just on its
 * rectangle.
 */
#include "engine/ui/graphics/Image.h"

#include "engine/draw/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/Screen.h"

const bool Image::described_ = [] {
  Describe<Image, Surface>("Image")
      .Field("sprite", &Image::sprite_)
      .Field("kind", &Image::kind_)
      .Field("fill", &Image::fill_)
      .Field("fillFrom", &Image::fillFrom_)
      .Field("keepAspect", &Image::keepAspect_);
  return true;
}();

namespace {

// The smaller of the two scales wins and the result is centred: 100 by 50 in 200 by 200 gives 200
// by 100, starting 50 above the lower edge. A sprite without a size would divide by zero, so it
// takes the whole rectangle.
Rect FitInside(const Rect& rect, Vec2 size) {
  if (size.x <= 0 || size.y <= 0) return rect;
  const Vec2 fitted = size * std::min(rect.w / size.x, rect.h / size.y);
  const Vec2 corner = rect.centre() - fitted / 2;
  return {corner.x, corner.y, fitted.x, fitted.y};
}

// The part of a bar that is full: never so short that its ends would lose their shape.
Rect FilledPart(const Rect& rect, const Sprite& sprite, Sprite::Fill from, float fill) {
  const Vec2 ends{sprite.borders.left + sprite.borders.right,
                  sprite.borders.bottom + sprite.borders.top};
  // The shortest length is both end borders, scaled down when the bar is lower than its borders.
  // With borders adding up to 40 each way, a bar of 200 by 20 at 0.05 would be 10 wide but gets 40
  // * 20 / 40 = 20.
  const float w =
      std::max(rect.w * fill, std::min(ends.x, ends.x * rect.h / std::max(ends.y, 1.f)));
  const float h =
      std::max(rect.h * fill, std::min(ends.y, ends.y * rect.w / std::max(ends.x, 1.f)));
  return from == Sprite::Fill::FromLeft ? Rect{rect.x, rect.y, w, rect.h}
                                        : Rect{rect.x, rect.y, rect.w, h};
}

}  // namespace

void Image::SetSprite(std::string_view name) {
  SetSprite(Sprites::Get(name));
}

void Image::SetFill(float fill) {
  // Clamping comes before the comparison, so 1.2 on a full bar builds nothing.
  ChangeShape(fill_, std::clamp(fill, 0.f, 1.f));
}

void Image::SetNativeSize() {
  if (sprite_) object()->SetSize(sprite_->size);
}

Vec2 Image::wantedSize(float) const {
  return sprite_ ? sprite_->size : Vec2{};
}

void Image::Draw(DrawList& list, float alpha) {
  if (sprite_ && sprite_->sides) DrawSides(list, alpha);
  Graphic::Draw(list, alpha);
}

void Image::DrawSides(DrawList& list, float alpha) const {
  const Rect rect = object()->rect(), screen = Screen::visible();
  // The screen's edges in own coordinates; a mirrored object would swap them, hence the sorting.
  const auto [left, right] = std::minmax({object()->FromWorld(screen.position()).x,
                                          object()->FromWorld({screen.right(), screen.y}).x});
  constexpr float kHair = 1;  // what rounding leaves is no gap
  if (left > rect.x - kHair && right < rect.right() + kHair) return;
  Mesh mesh;
  // A pattern repeats its sides row by row; at least 1, or the loop below would not advance.
  const float row = kind_ == ImageKind::Tiled ? std::max(sprite_->size.y, 1.f) : rect.h;
  for (float y = rect.y; y < rect.top(); y += row)
    sprite_->AddSides(mesh, {rect.x, y, rect.w, row}, left, right);
  Shade(mesh, rect);
  list.Add(mesh, place(), color_.WithAlpha(color_.a * alpha), sprite_->sides->texture);
}

void Image::Build(Mesh& mesh, const Rect& rect) {
  if (!sprite_) return;
  const Rect place = keepAspect_ ? FitInside(rect, sprite_->size) : rect;
  switch (kind_) {
    case ImageKind::Tiled:
      sprite_->AddTiled(mesh, place);
      break;
    case ImageKind::Filled:
      BuildFilled(mesh, place);
      break;
    case ImageKind::Plain:
      if (sprite_->hasBorders()) {
        sprite_->AddSliced(mesh, place);
      } else {
        sprite_->AddPlain(mesh, place);
      }
  }
  Shade(mesh, place);
}

// A bar with borders keeps its round end wherever it stops; other sprites are cut.
void Image::BuildFilled(Mesh& mesh, const Rect& place) const {
  const float fill = std::clamp(fill_, 0.f, 1.f);
  // Without this an empty bar would still show the shortest piece that FilledPart allows.
  if (fill <= 0) return;
  // A ring cannot be had by shortening the rectangle, so it is cut even with borders.
  if (sprite_->hasBorders() && fillFrom_ != Sprite::Fill::Clockwise) {
    sprite_->AddSliced(mesh, FilledPart(place, *sprite_, fillFrom_, fill));
  } else {
    sprite_->AddFilled(mesh, place, fillFrom_, fill);
  }
}
