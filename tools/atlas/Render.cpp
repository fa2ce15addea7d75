#include "tools/atlas/Render.h"

#include "tools/atlas/Drawing.h"

#include <SDL.h>
#include <algorithm>
#include <atomic>
#include <cmath>
#include <future>
#include <librsvg/rsvg.h>
#include <semaphore>
#include <stdexcept>
#include <thread>

void FreeSurface::operator()(SDL_Surface* surface) const {
  SDL_FreeSurface(surface);
}
void FreeSurface::operator()(cairo_surface_t* surface) const {
  cairo_surface_destroy(surface);
}

namespace {

const unsigned kProcessors = std::max(1u, std::thread::hardware_concurrency());

// Eight bits a channel leave steps in a long gradient from top to bottom, which show as bands. Here
// the colour runs evenly from the middle of one step to the middle of the next, as rows of both
// take turns. What is not opaque above and below, as at a round corner, stays.
void HideSteps(SDL_Surface& picture) {
  constexpr double kGolden = 0.618034;  // its multiples spread most evenly between 0 and 1
  const auto at = [&](int x, int y) -> Uint8& {
    return static_cast<Uint8*>(picture.pixels)[y * picture.pitch + x];
  };
  for (int x = 0; x < picture.w * 4; ++x) {
    const auto opaque = [&](int y) { return at(x | 3, y) == 255; };
    int top = 0, bottom = picture.h;
    while (top < bottom && !opaque(top)) ++top;
    while (top < bottom && !opaque(bottom - 1)) --bottom;
    if (top == bottom) continue;
    double middle = top;  // of the step before
    int before = at(x, top);
    for (int begin = top, end; begin < bottom; begin = end) {
      const int value = at(x, begin);
      for (end = begin; end < bottom && at(x, end) == value;) ++end;
      const double next = (begin + end - 1) / 2.0;
      for (int y = int(std::ceil(middle)); y <= next; ++y) {
        const double even = before + (value - before) * (y - middle) / std::max(next - middle, 1.0);
        at(x, y) = Uint8(even + std::fmod(y * kGolden, 1));
      }
      middle = next;
      before = value;
    }
  }
}

// What is painted holds its colours multiplied by their opacity; a picture holds them as they are.
Picture ToPicture(cairo_surface_t* painted) {
  const int width = cairo_image_surface_get_width(painted);
  const int height = cairo_image_surface_get_height(painted);
  Picture picture(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
  if (!picture) throw std::runtime_error(SDL_GetError());
  cairo_surface_flush(painted);
  for (int y = 0; y < height; ++y) {
    const auto* from = reinterpret_cast<const uint32_t*>(
        cairo_image_surface_get_data(painted) + y * cairo_image_surface_get_stride(painted));
    auto* to = static_cast<uint8_t*>(picture->pixels) + y * picture->pitch;
    for (int x = 0; x < width; ++x, to += 4) {
      const uint32_t alpha = from[x] >> 24;
      for (int i = 0; i < 3 && alpha; ++i)
        to[i] = uint8_t(((from[x] >> (16 - 8 * i) & 255) * 255 + alpha / 2) / alpha);
      to[3] = uint8_t(alpha);
    }
  }
  return picture;
}

// Several atlases are made at a time, each on all processors; to paint more than these can would
// only take memory.
class Turn {
 public:
  Turn() { free_.acquire(); }
  ~Turn() { free_.release(); }

 private:
  static inline std::counting_semaphore<> free_{kProcessors};
};

}  // namespace

Painted Paint(const Drawing& drawing, float scale) {
  const Turn turn;
  const auto pixels = [&](float units) { return std::max(1L, std::lround(units * scale)); };
  const long width = pixels(drawing.width), height = pixels(drawing.height);
  Painted painted(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(width), int(height)));
  const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> brush(cairo_create(painted.get()),
                                                                 cairo_destroy);
  cairo_scale(brush.get(), width / drawing.width, height / drawing.height);
  const RsvgRectangle whole{0, 0, drawing.width, drawing.height};

  GError* error = nullptr;
  const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> svg(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.svg.data()),
                                drawing.svg.size(), &error),
      g_object_unref);
  if (!svg || !rsvg_handle_render_document(svg.get(), brush.get(), &whole, &error)) {
    const std::unique_ptr<GError, decltype(&g_error_free)> reason(error, g_error_free);
    throw std::runtime_error(drawing.name + ": " + reason->message);
  }
  return painted;
}

void WritePng(cairo_surface_t& painted, const std::filesystem::path& file) {
  const cairo_status_t status = cairo_surface_write_to_png(&painted, file.c_str());
  if (status) throw std::runtime_error(file.string() + ": " + cairo_status_to_string(status));
}

std::vector<Picture> Render(const std::vector<Drawing>& drawings, float scale) {
  std::vector<Picture> pictures(drawings.size());
  InParallel(drawings.size(), [&](size_t i) {
    pictures[i] = ToPicture(Paint(drawings[i], scale).get());
    if (drawings[i].soft) HideSteps(*pictures[i]);
  });
  return pictures;
}

void InParallel(size_t count, const std::function<void(size_t)>& work) {
  std::atomic<size_t> next = 0;
  std::vector<std::future<void>> workers(std::min<size_t>(count, kProcessors));
  for (std::future<void>& worker : workers) {
    worker = std::async(std::launch::async, [&] {
      for (size_t i; (i = next++) < count;) work(i);
    });
  }
  for (std::future<void>& worker : workers) worker.get();
}
