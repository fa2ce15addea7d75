#include "tools/atlas/Pages.h"

#include "engine/draw/Qoi.h"
#include "tools/atlas/Cache.h"
#include "tools/atlas/Drawing.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <future>
#include <numeric>
#include <optional>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

namespace {

constexpr int kUsualSide = 1024, kLargestSide = 2048;
// From so many pixels on, a picture has a page to itself: whoever shows one of a folder should not
// have to wait and pay for the others. Among those that show together only huge ones do.
constexpr int kLarge = 200 * 200, kHuge = 512 * 512;
// Each picture's edge is repeated this far around it, so that smoothing between pixels never
// catches a neighbour.
constexpr int kPadding = 2;
// A spot this wide on each page with room for it, so that plain shapes can be drawn along with its
// pictures.
constexpr int kWhite = 6;

struct Place {
  size_t picture;
  int x, y;  // of the picture itself, inside its padding
};

// A page fills like a well into which boxes fall: `floor` is how far each column is filled.
struct Page {
  std::vector<int> floor;
  int depth;
  std::vector<Place> places;
  std::optional<SDL_Point> white;  // the spot's corner

  std::optional<SDL_Point> Take(int width, int height) {
    int x = 0, y = depth;
    for (int left = 0; left + width <= std::ssize(floor); ++left) {
      if (left > 0 && floor[left] == floor[left - 1]) continue;  // no lower than further left
      const int top = *std::max_element(&floor[left], &floor[left] + width);
      if (top < y) x = left, y = top;
    }
    if (y + height > depth) return std::nullopt;
    std::fill_n(&floor[x], width, y + height);
    return SDL_Point{x, y};
  }
  bool Add(size_t picture, int width, int height) {
    const auto corner = Take(width, height);
    if (corner) places.push_back({picture, corner->x + kPadding, corner->y + kPadding});
    return corner.has_value();
  }
  int Width() const { return std::find(floor.begin(), floor.end(), 0) - floor.begin(); }
  int Height() const { return *std::ranges::max_element(floor); }
};

std::vector<Page> Pack(const std::vector<Drawing>& drawings, const std::vector<Picture>& pictures,
                       SDL_Point usual, int alone) {
  // The high ones first: they leave the most even floor.
  std::vector<size_t> order(pictures.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, [&](size_t a, size_t b) {
    return std::pair(pictures[a]->h, pictures[a]->w) > std::pair(pictures[b]->h, pictures[b]->w);
  });
  std::vector<Page> pages;
  for (const size_t i : order) {
    const int width = pictures[i]->w + 2 * kPadding, height = pictures[i]->h + 2 * kPadding;
    const auto takes = [&](Page& page) { return page.Add(i, width, height); };
    const bool large = pictures[i]->w * pictures[i]->h >= alone;
    if (!large && std::ranges::any_of(pages, takes)) continue;
    if (std::max(width, height) > kLargestSide)
      throw std::runtime_error(drawings[i].name + ": is larger than a page");
    const SDL_Point least = large ? SDL_Point{0, 0} : usual;
    pages.push_back({std::vector<int>(std::max(width, least.x)), std::max(height, least.y)});
    takes(pages.back());
  }
  for (Page& page : pages) page.white = page.Take(kWhite, kWhite);
  return pages;
}

// On as few pages as can be, and those as small as can be.
std::vector<Page> PackTogether(const std::vector<Drawing>& drawings,
                               const std::vector<Picture>& pictures) {
  const auto cost = [](const std::vector<Page>& pages) {
    int pixels = 0;
    for (const Page& page : pages) pixels += page.Width() * page.Height();
    return std::pair(pages.size(), pixels);
  };
  std::vector<Page> best;
  for (int width = kUsualSide; width <= kLargestSide; width += 64) {
    std::vector<Page> pages = Pack(drawings, pictures, {width, kLargestSide}, kHuge);
    if (best.empty() || cost(pages) < cost(best)) best = std::move(pages);
  }
  return best;
}

uint32_t& Pixel(SDL_Surface* surface, int x, int y) {
  return reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(surface->pixels) +
                                     y * surface->pitch)[x];
}

void Draw(SDL_Surface* page, SDL_Surface* picture, int left, int top) {
  for (int y = -kPadding; y < picture->h + kPadding; ++y)
    for (int x = -kPadding; x < picture->w + kPadding; ++x)
      Pixel(page, left + x, top + y) =
          Pixel(picture, std::clamp(x, 0, picture->w - 1), std::clamp(y, 0, picture->h - 1));
}

void WritePage(const Page& page, const std::vector<Picture>& pictures, const fs::path& file) {
  const Picture image(
      SDL_CreateRGBSurfaceWithFormat(0, page.Width(), page.Height(), 32, SDL_PIXELFORMAT_RGBA32));
  if (!image) throw std::runtime_error(SDL_GetError());
  for (const Place& place : page.places)
    Draw(image.get(), pictures[place.picture].get(), place.x, place.y);
  if (page.white) {
    const SDL_Rect spot{page.white->x, page.white->y, kWhite, kWhite};
    SDL_FillRect(image.get(), &spot, ~Uint32(0));
  }
  WriteText(file, EncodeQoi(static_cast<const uint8_t*>(image->pixels), image->w, image->h));
}

}  // namespace

void WritePages(const std::vector<Drawing>& drawings, const std::vector<Picture>& pictures,
                float scale, bool together, const fs::path& folder, const std::string& name) {
  const std::vector<Page> pages = together
                                      ? PackTogether(drawings, pictures)
                                      : Pack(drawings, pictures, {kUsualSide, kUsualSide}, kLarge);
  const auto fileOf = [&](size_t page) { return name + "." + std::to_string(page + 1) + ".qoi"; };
  const auto pixels = [&](float units) { return std::lround(units * scale); };

  std::ostringstream list;
  std::vector<std::future<void>> writing;
  for (size_t i = 0; i < pages.size(); ++i) {
    const Page& page = pages[i];
    writing.push_back(
        std::async(std::launch::async, [&, i] { WritePage(page, pictures, folder / fileOf(i)); }));
    list << "page " << fileOf(i) << ' ' << page.Width() << ' ' << page.Height() << ' ' << scale
         << '\n';
    if (page.white)
      list << "white " << page.white->x + kWhite / 2 << ' ' << page.white->y + kWhite / 2 << '\n';
    for (const Place& place : page.places) {
      const Drawing& drawing = drawings[place.picture];
      const Picture& picture = pictures[place.picture];
      list << "sprite " << drawing.name << ' ' << place.x << ' ' << place.y << ' ' << picture->w
           << ' ' << picture->h << ' ' << pixels(drawing.left) << ' ' << pixels(drawing.bottom)
           << ' ' << pixels(drawing.right) << ' ' << pixels(drawing.top) << '\n';
    }
  }
  for (std::future<void>& page : writing) page.get();
  WriteText(folder / (name + ".atlas"), list.str());
}
