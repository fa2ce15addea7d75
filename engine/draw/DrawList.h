#pragma once
// What is to be drawn, in order, already in screen pixels. `Screen` records its objects here and
// hands the list to the `Renderer`; while nothing changes it draws the same list again, which costs
// next to nothing.

#include "engine/draw/Mesh.h"
#include "engine/draw/ScreenFit.h"
#include "engine/draw/Texture.h"

#include <vector>

enum class Blend : uint8_t { Normal, Add, Multiply };

class DrawList {
 public:
  // Forgets everything but keeps the memory. A list stays good as long as the screen's fit
  // (`renderer.fit()`) is the one it was recorded for.
  void Begin(const ScreenFit& fit);
  const ScreenFit& fit() const { return fit_; }

  // No texture: plain colours. Things that share texture, blend and clip end up in one draw call,
  // also across others in between that they do not touch; plain ones share any with a white point.
  void Add(const Mesh& mesh, const Matrix& matrix, const Color& tint = {},
           const TextureRef& texture = nullptr, Blend blend = Blend::Normal);

  // Until the matching `PopClip` only what lies in `area` shows (and in the clips around it). A
  // turned area counts as the upright rectangle around it.
  void PushClip(const Rect& area, const Matrix& matrix);
  void PopClip();

  bool empty() const { return batches_.empty(); }
  // Prepares all its textures. True when drawing it would wait for none.
  bool Prepare() const;

 private:
  friend class Renderer;
  struct Bounds {  // pixels, y down
    float left, top, right, bottom;
    bool operator==(const Bounds&) const = default;
    bool Touches(const Bounds& o) const {
      return left < o.right && o.left < right && top < o.bottom && o.top < bottom;
    }
    bool Holds(const Bounds& o) const {
      return left <= o.left && top <= o.top && right >= o.right && bottom >= o.bottom;
    }
    Bounds Common(const Bounds& o) const;
    Bounds Around(const Bounds& o) const;
  };
  struct Piece {  // one mesh; pieces of a batch are chained, the latest first
    bool plain;
    int batch, previous;
    int firstVertex, vertexCount, firstIndex, indexCount;
    Bounds bounds;
  };
  struct Batch {  // one draw call
    TextureRef texture;
    std::optional<Vec2> white;  // of the texture
    Blend blend;
    Bounds clip, bounds;
    int lastPiece, pieceCount;
    int firstVertex, vertexCount, firstIndex, indexCount;  // in the sorted arrays
  };

  Bounds PixelBounds(const Rect& area, const Matrix& matrix) const;
  void AddPiece(Piece piece, const TextureRef& texture, Blend blend);
  int BatchFor(const Bounds& bounds, const TextureRef& texture, Blend blend, const Bounds& clip);
  static bool Takes(Batch& batch, const TextureRef& texture);
  bool Covers(const Batch& batch, const Bounds& bounds) const;
  void Sort() const;

  ScreenFit fit_;
  Matrix view_;
  std::vector<Vertex> vertices_;  // in pixels, colours premultiplied
  std::vector<int> indices_;      // from the piece's first vertex
  std::vector<Piece> pieces_;
  std::vector<Bounds> clips_;  // the first is the screen
  // What the card gets: everything a batch holds lies together.
  mutable std::vector<Batch> batches_;
  mutable std::vector<Vertex> sortedVertices_;
  mutable std::vector<int> sortedIndices_;
  mutable bool sorted_ = false;
};
