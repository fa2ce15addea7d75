#include "engine/draw/GlyphPages.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/TextureLoader.h"

#include <algorithm>

std::shared_ptr<GlyphPages> GlyphPages::Shared() {
  static std::weak_ptr<GlyphPages> shared;
  std::shared_ptr<GlyphPages> pages = shared.lock();
  if (!pages) shared = pages = std::make_shared<GlyphPages>();
  return pages;
}

bool GlyphPages::Fit(Page& page, int width, int height, int& x, int& y) {
  Row* best = nullptr;
  for (Row& row : page.rows) {
    const bool fits = row.height >= height && row.used + width <= page.side;
    // A low letter in a high row would waste most of it.
    if (fits && row.height <= height * 5 / 4 + 2 && (!best || row.height < best->height)) {
      best = &row;
    }
  }
  if (!best) {
    if (page.used + height > page.side) return false;
    page.rows.push_back({page.used, height, 0});
    page.used += height;
    best = &page.rows.back();
  }
  x = best->used;
  y = best->top;
  best->used += width;
  return true;
}

// With a white spot in the corner, and a free row below it.
GlyphPages::Page GlyphPages::NewPage(int side) {
  constexpr int kWhite = 3;
  Picture picture(side, side);
  for (int y = 0; y < kWhite; ++y) std::fill_n(&picture.At(0, y), kWhite, Rgba());
  const TextureRef texture = Texture::FromPicture(std::move(picture));
  texture->SetWhite(Vec2{kWhite, kWhite} * (0.5f / side));
  return {texture, side, {}, kWhite + 1};
}

GlyphPages::Place GlyphPages::Add(const Picture& picture) {
  const int width = picture.width() + 1, height = picture.height() + 1;
  if (width >= kSide || height >= kSide) return {};
  int x = 0, y = 0;
  size_t index = 0;
  while (index < pages_.size() && !Fit(pages_[index], width, height, x, y)) ++index;
  if (index == pages_.size()) {
    if (index == kMostPages) {
      pages_.clear();
      ++generation_;
      index = 0;
    }
    // A game in real time begins with a page for most that it will write, while no frame is there
    // to stutter. On a large screen letters take four times as much.
    const bool ahead = pages_.empty() && generation_ == 1 && TextureLoader::streaming();
    const bool large = ahead && Renderer::current()->fit().scale > 0.6f;
    pages_.push_back(NewPage(large ? 2 * kSide : kSide));
    pages_.back().rows.reserve(64);
    if (ahead) TextureLoader::BringNow(*pages_.back().texture);
    Fit(pages_[index], width, height, x, y);
  }
  // The free pixel lies left of each letter and above each row.
  x += 1;
  pages_[index].texture->Update(x, y, picture);
  const float unit = 1.f / float(pages_[index].side);
  return {static_cast<int>(index),
          {x * unit, y * unit, picture.width() * unit, picture.height() * unit}};
}

int GlyphPages::ClusterId(std::string_view cluster) {
  const auto known = std::find(clusters_.begin(), clusters_.end(), cluster);
  const int id = kFirstCluster + static_cast<int>(known - clusters_.begin());
  if (known == clusters_.end()) clusters_.emplace_back(cluster);
  return id;
}
