#pragma once
// A named picture as designers think of it: a region of a texture with a size in design units and
// the borders that stay unstretched. Image components keep a `SpriteRef` and let the sprite write
// the triangles they need.

#include "engine/draw/Mesh.h"
#include "engine/draw/Texture.h"

#include <memory>

struct Borders {
  float left = 0, bottom = 0, right = 0, top = 0;
  constexpr bool operator==(const Borders&) const = default;
};

struct Sprite {
  TextureRef texture;
  Rect uv{0, 0, 1, 1};
  Vec2 size;        // design units
  Borders borders;  // design units; all 0: the sprite stretches as a whole
  Vec2 pivot{0.5f, 0.5f};
  std::string name;  // of one from an atlas
  // Of a ground: what it shows beyond its sides, the left part beside the right one. None for
  // others.
  std::shared_ptr<const Sprite> sides;

  // The whole texture as one sprite.
  static std::shared_ptr<const Sprite> Of(TextureRef texture, float pixelsPerUnit = 1);

  bool hasBorders() const { return borders != Borders{}; }

  // Each adds triangles that cover `place`.
  void AddPlain(Mesh& mesh, const Rect& place, Rgba color = {}) const;
  // Corners keep their size (they shrink together when `place` is smaller than both), edges and
  // middle stretch.
  void AddSliced(Mesh& mesh, const Rect& place) const;
  void AddTiled(Mesh& mesh, const Rect& place) const;

  // With the texture of `sides`: from the sides of `place`, where the sprite itself is, as far out
  // as `left` and `right`. Each strip mirrors the one before, so that all lines go on.
  void AddSides(Mesh& mesh, const Rect& place, float left, float right) const;

  // The part of the sprite up to `amount` (0 to 1).
  enum class Fill { FromLeft, FromBottom, Clockwise };
  // Rings start at the top and turn around the centre.
  void AddFilled(Mesh& mesh, const Rect& place, Fill fill, float amount) const;
};
using SpriteRef = std::shared_ptr<const Sprite>;
