#include "engine/draw/DrawList.h"

#include <algorithm>
#include <limits>

namespace {

// How far back a mesh looks for a draw call to join, and how many meshes of a draw call it
// compares itself with one by one. Beyond that, searching costs more than another call.
constexpr size_t kBatchesBack = 16;
constexpr int kPiecesToCompare = 64;

constexpr uint32_t Part(uint32_t a, uint32_t b) {  // a * b / 255, rounded
  const uint32_t product = a * b + 128;
  return (product + (product >> 8)) >> 8;
}

// Premultiplied, so that soft edges do not darken and light (which has no alpha of its own) can
// be drawn together with everything else.
Rgba Tinted(Rgba color, Rgba tint, uint32_t alphaMask) {
  const uint32_t alpha = Part(color.a, tint.a);
  return {static_cast<uint8_t>(Part(Part(color.r, tint.r), alpha)),
          static_cast<uint8_t>(Part(Part(color.g, tint.g), alpha)),
          static_cast<uint8_t>(Part(Part(color.b, tint.b), alpha)),
          static_cast<uint8_t>(alpha & alphaMask)};
}

}  // namespace

DrawList::Bounds DrawList::Bounds::Common(const Bounds& o) const {
  return {std::max(left, o.left), std::max(top, o.top), std::min(right, o.right),
          std::min(bottom, o.bottom)};
}

DrawList::Bounds DrawList::Bounds::Around(const Bounds& o) const {
  return {std::min(left, o.left), std::min(top, o.top), std::max(right, o.right),
          std::max(bottom, o.bottom)};
}

void DrawList::Begin(const ScreenFit& fit) {
  fit_ = fit;
  view_ = fit.ToPixels();
  vertices_.clear();
  indices_.clear();
  pieces_.clear();
  batches_.clear();
  clips_.assign(1, {0, 0, fit.pixels.x, fit.pixels.y});
  sorted_ = false;
}

void DrawList::Add(const Mesh& mesh, const Matrix& matrix, const Color& tint,
                   const TextureRef& texture, Blend blend) {
  if (mesh.empty() || tint.a <= 0 || clips_.empty()) return;

  // Light adds its colour and covers nothing: that is normal blending without alpha.
  const uint32_t alphaMask = blend == Blend::Add ? 0 : 255;
  if (blend == Blend::Add) blend = Blend::Normal;

  const Matrix toPixels = view_ * matrix;
  const Rgba tintBytes = tint;
  Rgba last, lastTinted = Tinted(last, tintBytes, alphaMask);
  constexpr float kFar = std::numeric_limits<float>::max();
  Bounds bounds{kFar, kFar, -kFar, -kFar};

  const size_t first = vertices_.size();
  vertices_.resize(first + mesh.vertices.size());
  Vertex* out = vertices_.data() + first;
  for (const Vertex& vertex : mesh.vertices) {
    const Vec2 p = toPixels.Apply(vertex.position);
    if (vertex.color != last) {
      last = vertex.color;
      lastTinted = Tinted(last, tintBytes, alphaMask);
    }
    // The card refuses a whole batch for one coordinate that rounding left outside.
    *out++ = {
        p, lastTinted, {std::clamp(vertex.uv.x, 0.f, 1.f), std::clamp(vertex.uv.y, 0.f, 1.f)}};
    bounds = {std::min(bounds.left, p.x), std::min(bounds.top, p.y), std::max(bounds.right, p.x),
              std::max(bounds.bottom, p.y)};
  }
  const size_t firstIndex = indices_.size();
  indices_.insert(indices_.end(), mesh.indices.begin(), mesh.indices.end());

  AddPiece({!texture, 0, 0, static_cast<int>(first), static_cast<int>(mesh.vertices.size()),
            static_cast<int>(firstIndex), static_cast<int>(mesh.indices.size()), bounds},
           texture, blend);
}

// The piece's vertices and indices are the last ones.
void DrawList::AddPiece(Piece piece, const TextureRef& texture, Blend blend) {
  const Bounds seen = piece.bounds.Common(clips_.back());
  if (!(seen.left < seen.right && seen.top < seen.bottom)) {
    vertices_.resize(piece.firstVertex);
    indices_.resize(piece.firstIndex);
    return;
  }
  // A clip that cuts nothing off would only keep the piece from joining the others.
  const Bounds& clip = clips_.back().Holds(piece.bounds) ? clips_.front() : clips_.back();
  piece.bounds = seen;

  sorted_ = false;
  piece.batch = BatchFor(seen, texture, blend, clip);
  Batch& batch = batches_[piece.batch];
  piece.previous = batch.lastPiece;
  batch.lastPiece = static_cast<int>(pieces_.size());
  batch.bounds = batch.pieceCount++ ? batch.bounds.Around(seen) : seen;
  batch.vertexCount += piece.vertexCount;
  batch.indexCount += piece.indexCount;
  pieces_.push_back(piece);
}

int DrawList::BatchFor(const Bounds& bounds, const TextureRef& texture, Blend blend,
                       const Bounds& clip) {
  const size_t end = batches_.size();
  for (size_t i = end; i > 0 && end - i < kBatchesBack; --i) {
    Batch& batch = batches_[i - 1];
    if (batch.blend == blend && batch.clip == clip && Takes(batch, texture))
      return static_cast<int>(i - 1);
    if (Covers(batch, bounds)) break;  // must be drawn after this one
  }
  const auto white = texture ? texture->white() : std::nullopt;
  batches_.push_back({texture, white, blend, clip, bounds, -1, 0, 0, 0, 0, 0});
  return static_cast<int>(end);
}

// Plain shapes can be drawn with any texture that has a white point, also one that comes later.
bool DrawList::Takes(Batch& batch, const TextureRef& texture) {
  if (batch.texture == texture) return true;
  if (!texture) return batch.white.has_value();
  if (batch.texture || !texture->white()) return false;
  batch.texture = texture;
  batch.white = texture->white();
  return true;
}

bool DrawList::Covers(const Batch& batch, const Bounds& bounds) const {
  if (!batch.bounds.Touches(bounds)) return false;
  if (batch.pieceCount > kPiecesToCompare) return true;
  for (int i = batch.lastPiece; i >= 0; i = pieces_[i].previous) {
    if (pieces_[i].bounds.Touches(bounds)) return true;
  }
  return false;
}

void DrawList::Sort() const {
  if (sorted_) return;
  sorted_ = true;
  int vertex = 0, index = 0;
  for (Batch& batch : batches_) {
    batch.firstVertex = vertex;
    batch.firstIndex = index;
    vertex += batch.vertexCount;
    index += batch.indexCount;
    batch.vertexCount = batch.indexCount = 0;  // counted again while they fill up
  }
  sortedVertices_.resize(vertex);
  sortedIndices_.resize(index);
  for (const Piece& piece : pieces_) {
    Batch& batch = batches_[piece.batch];
    const auto vertices = sortedVertices_.begin() + batch.firstVertex + batch.vertexCount;
    std::copy_n(vertices_.begin() + piece.firstVertex, piece.vertexCount, vertices);
    if (piece.plain && batch.white)
      std::for_each_n(vertices, piece.vertexCount, [&](Vertex& v) { v.uv = *batch.white; });
    int* out = sortedIndices_.data() + batch.firstIndex + batch.indexCount;
    for (int i = 0; i < piece.indexCount; ++i) {
      out[i] = batch.vertexCount + indices_[piece.firstIndex + i];
    }
    batch.vertexCount += piece.vertexCount;
    batch.indexCount += piece.indexCount;
  }
}

DrawList::Bounds DrawList::PixelBounds(const Rect& area, const Matrix& matrix) const {
  const Matrix m = view_ * matrix;
  const Vec2 centre = m.Apply(area.centre());
  const float x = (std::abs(m.a) * area.w + std::abs(m.c) * area.h) / 2;
  const float y = (std::abs(m.b) * area.w + std::abs(m.d) * area.h) / 2;
  return {centre.x - x, centre.y - y, centre.x + x, centre.y + y};
}

void DrawList::PushClip(const Rect& area, const Matrix& matrix) {
  Bounds clip = PixelBounds(area, matrix);
  clip = {std::round(clip.left), std::round(clip.top), std::round(clip.right),
          std::round(clip.bottom)};
  clips_.push_back(clips_.back().Common(clip));
}

void DrawList::PopClip() {
  if (clips_.size() > 1) clips_.pop_back();
}

bool DrawList::Prepare() const {
  bool ready = true;
  for (const Batch& batch : batches_) ready &= !batch.texture || batch.texture->Prepare();
  return ready;
}
