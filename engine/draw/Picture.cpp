/*
 * Decodes, measures, crops, scales and saves pixel images. The first bytes of the data, not a file
 * name, choose a codec, which brings the size that the header claims and a function that unpacks.
 * `Decode` checks that size before it allocates the pixels, then lets the codec fill them;
 * `Measure` stops at the header and the end mark. Colours stay in straight alpha until
 * `Premultiply` is called, and `Scaled` relies on that.
 */
#include "engine/draw/Picture.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/draw/Qoi.h"

#include <SDL_image.h>
#include <algorithm>
#include <cstring>

namespace {

// A small file can claim to be gigantic; 64 MB of pixels is the most that is unpacked.
constexpr int64_t kMaxPixels = 4096 * 4096;

using Size = Picture::Size;

// Gives 0 behind the end, so the header parsers can read at fixed offsets without checking the
// length first.
int ByteAt(std::string_view bytes, size_t at) {
  return at < bytes.size() ? static_cast<uint8_t>(bytes[at]) : 0;
}
// What does not fit an int becomes 0, a side that `IsAllowed` refuses.
int BigEndian(std::string_view bytes, size_t at, int count) {
  uint32_t value = 0;
  for (int i = 0; i < count; ++i) value = value << 8 | ByteAt(bytes, at + i);
  return value > INT32_MAX ? 0 : static_cast<int>(value);
}
int LittleEndian(std::string_view bytes, size_t at, int count) {
  int value = 0;
  for (int i = count - 1; i >= 0; --i) value = value << 8 | ByteAt(bytes, at + i);
  return value;
}

// The size stands in a frame header somewhere behind other segments.
Size JpegSize(std::string_view bytes) {
  // Behind the two bytes of the start mark, each segment is 0xff, a marker and a length that
  // counts its own two bytes but not the marker's.
  size_t at = 2;
  while (at + 9 < bytes.size()) {
    if (ByteAt(bytes, at) != 0xff) return {};
    const int marker = ByteAt(bytes, at + 1);
    if (marker == 0xff) {  // padding
      ++at;
      continue;
    }
    // c4, c8 and cc lie within the range of the frame markers but do not begin a frame with a
    // size.
    const bool frame =
        marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
    // The height stands before the width.
    if (frame) return {BigEndian(bytes, at + 7, 2), BigEndian(bytes, at + 5, 2)};
    // At least 2 for the length, so that a broken one still moves the loop on.
    at += 2 + std::max(BigEndian(bytes, at + 2, 2), 2);
  }
  return {};
}

Size WebpSize(std::string_view bytes) {
  // `substr` throws when it starts behind the end, hence the `min`.
  const std::string_view kind = bytes.substr(std::min<size_t>(12, bytes.size()), 4);
  if (kind == "VP8X") return {LittleEndian(bytes, 24, 3) + 1, LittleEndian(bytes, 27, 3) + 1};
  if (kind == "VP8 ") {
    // The upper two bits of each number are a scaling hint, not size.
    return {LittleEndian(bytes, 26, 2) & 0x3fff, LittleEndian(bytes, 28, 2) & 0x3fff};
  }
  if (kind == "VP8L") {
    // Two fields of 14 bits, each one less than the side, lie back to back: the height begins at
    // bit 14, which is bit 6 of byte 22.
    return {(LittleEndian(bytes, 21, 2) & 0x3fff) + 1,
            ((LittleEndian(bytes, 22, 3) >> 6) & 0x3fff) + 1};
  }
  return {};
}

bool ReadQoi(std::string_view bytes, Picture& picture) {
  return QoiReader(bytes).Read(reinterpret_cast<uint8_t*>(picture.data()),
                               size_t(picture.width()) * picture.height());
}

// The loader is a template argument, so that each instance is a plain function that fits
// `Codec::read`.
template <SDL_Surface* (*load)(SDL_RWops*)>
bool Read(std::string_view bytes, Picture& picture) {
  SDL_RWops* stream = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  SDL_Surface* surface = load(stream);
  SDL_RWclose(stream);
  if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
    SDL_Surface* const raw = surface;
    surface = SDL_ConvertSurfaceFormat(raw, SDL_PIXELFORMAT_RGBA32, 0);
    SDL_FreeSurface(raw);
  }
  if (!surface) return false;
  // The header may have claimed another size than the decoder found; the decoder's counts, as the
  // copy below writes that many pixels.
  if (surface->w != picture.width() || surface->h != picture.height())
    picture = Picture(surface->w, surface->h);
  // Row by row, because a surface's rows may be padded to a longer pitch.
  for (int y = 0; y < surface->h; ++y) {
    std::memcpy(&picture.At(0, y), static_cast<char*>(surface->pixels) + size_t(y) * surface->pitch,
                size_t(surface->w) * sizeof(Rgba));
  }
  SDL_FreeSurface(surface);
  return true;
}

struct Codec {
  // Fills a picture of the size that the file claims to have, or gives it the true one.
  bool (*read)(std::string_view bytes, Picture& picture) = nullptr;
  Size size;
  std::string_view end;  // of a whole file, as far as all have one
};

Codec CodecFor(std::string_view bytes) {
  if (bytes.starts_with(kQoiMark))
    return {ReadQoi, {BigEndian(bytes, 4, 4), BigEndian(bytes, 8, 4)}, "\1"};
  if (bytes.starts_with("\x89PNG"))
    return {Read<IMG_LoadPNG_RW>,
            {BigEndian(bytes, 16, 4), BigEndian(bytes, 20, 4)},
            "IEND\xae\x42\x60\x82"};
  if (bytes.starts_with("\xff\xd8")) return {Read<IMG_LoadJPG_RW>, JpegSize(bytes)};
  if (bytes.starts_with("RIFF")) return {Read<IMG_LoadWEBP_RW>, WebpSize(bytes)};
  return {};
}

// Multiplied in 64 bits. 8192 x 2048 is just allowed, 8192 x 2049 is not.
bool IsAllowed(Size size) {
  const auto [width, height] = size;
  return width >= 1 && height >= 1 && width <= Picture::kMaxSide && height <= Picture::kMaxSide &&
         int64_t(width) * height <= kMaxPixels;
}

// How much each pixel of a row or column adds to one pixel of its scaled form.
struct Share {
  int first = 0;
  std::vector<float> weights;
};

// A triangle of weights around each target pixel's centre in the source. From 4 to 2 pixels, step
// and reach are 2 and the first centre is 0.5: pixels 0, 1, 2 weigh 0.75, 0.75, 0.25, which become
// 3/7, 3/7, 1/7. When growing, the reach stays 1, which blends neighbours.
std::vector<Share> Shares(int from, int to) {
  std::vector<Share> shares(to);
  const float step = float(from) / to, reach = std::max(step, 1.f);
  for (int i = 0; i < to; ++i) {
    const float centre = (i + 0.5f) * step - 0.5f;
    const int first = std::max(0, int(std::ceil(centre - reach)));
    const int last = std::min(from - 1, int(std::floor(centre + reach)));
    Share& share = shares[i];
    share.first = first;
    float sum = 0;
    for (int j = first; j <= last; ++j) {
      share.weights.push_back(std::max(0.f, 1 - std::abs(j - centre) / reach));
      sum += share.weights.back();
    }
    // At the edges part of the triangle is cut off; dividing by the sum keeps the brightness
    // there.
    for (float& weight : share.weights) weight /= sum;
  }
  return shares;
}

}  // namespace

Picture::Picture(int width, int height, Rgba fill)
    : width_(std::max(width, 0)), height_(std::max(height, 0)) {
  pixels_.assign(size_t(width_) * height_, fill);
}

std::optional<Picture> Picture::Decode(std::string_view bytes, std::string_view what) {
  const Codec codec = CodecFor(bytes);
  if (!codec.read) {
    Log::Warning(what, ": neither PNG, JPEG, WebP nor QOI");
    return {};
  }
  const auto [width, height] = codec.size;
  if (!IsAllowed(codec.size)) {
    Log::Warning(what, ": a picture of ", width, " x ", height, " pixels is not read");
    return {};
  }

  Picture picture(width, height);  // first, so that what is freed below leaves no hole in the heap
  if (codec.read(bytes, picture)) return picture;
  Log::Warning(what, ": broken picture (", SDL_GetError(), ")");
  return {};
}

std::optional<Picture> Picture::Load(const std::string& path) {
  const std::optional<std::string> bytes = Files::Read(path);
  if (!bytes) {
    Log::Warning(path, ": no such picture");
    return {};
  }
  return Decode(*bytes, path);
}

// A file that cannot be read counts as empty bytes, which match no codec. Nothing is logged.
std::optional<Picture::Size> Picture::Measure(const std::string& path) {
  const std::string bytes = Files::Read(path).value_or("");
  const Codec codec = CodecFor(bytes);
  const bool whole = codec.read && bytes.ends_with(codec.end) && IsAllowed(codec.size);
  return whole ? std::optional(codec.size) : std::nullopt;
}

bool Picture::SavePng(const std::string& path) const {
  if (empty()) return false;
  // The surface only borrows the pixels, so freeing it leaves the picture intact.
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Rgba*>(data()), width_, height_, 32,
                                         width_ * int(sizeof(Rgba)), SDL_PIXELFORMAT_RGBA32);
  const bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  if (!saved) Log::Error(path, ": cannot save the picture (", SDL_GetError(), ")");
  SDL_FreeSurface(surface);
  return saved;
}

// Both edges are clamped, not the size: x = -3 with width 5 leaves columns 0 and 1. A part wholly
// outside is empty.
Picture Picture::Crop(int x, int y, int width, int height) const {
  const int left = std::clamp(x, 0, width_), top = std::clamp(y, 0, height_);
  const int right = std::clamp(x + width, left, width_);
  const int bottom = std::clamp(y + height, top, height_);
  Picture part(right - left, bottom - top);
  for (int row = 0; row < part.height_ && part.width_ > 0; ++row) {
    std::copy_n(&At(left, top + row), part.width_, &part.At(0, row));
  }
  return part;
}

// Two passes, first across into `narrow`, which has the new width and the old height, then down.
// That takes far fewer steps than weighing a whole block for each pixel.
Picture Picture::Scaled(int width, int height) const {
  Picture result(width, height);
  if (empty() || result.empty()) return result;
  struct Sum {
    float r = 0, g = 0, b = 0, a = 0;
  };
  // Colours count by their alpha, or transparent pixels would darken the edges.
  std::vector<Sum> narrow(size_t(width) * height_);
  const std::vector<Share> columns = Shares(width_, width), rows = Shares(height_, height);
  for (int y = 0; y < height_; ++y) {
    for (int x = 0; x < width; ++x) {
      Sum& sum = narrow[size_t(y) * width + x];
      int from = columns[x].first;
      for (const float weight : columns[x].weights) {
        const Rgba& pixel = At(from++, y);
        const float alpha = weight * pixel.a;
        sum.r += pixel.r * alpha, sum.g += pixel.g * alpha, sum.b += pixel.b * alpha;
        sum.a += alpha;
      }
    }
  }
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Sum sum;
      int from = rows[y].first;
      for (const float weight : rows[y].weights) {
        const Sum& part = narrow[size_t(from++) * width + x];
        sum.r += part.r * weight, sum.g += part.g * weight, sum.b += part.b * weight;
        sum.a += part.a * weight;
      }
      // Nothing visible here: the pixel stays transparent black, and the division by zero is
      // avoided.
      if (sum.a <= 0) continue;
      // Dividing by the alpha sum takes the weighting out again; 255 brings bytes to the 0 to 1 of
      // `Color`.
      const float unit = 1 / (sum.a * 255);
      result.At(x, y) = Color{sum.r * unit, sum.g * unit, sum.b * unit, sum.a / 255};
    }
  }
  return result;
}

// Not to be called twice, or translucent pixels darken again. Adding 127 rounds to nearest: 101 at
// alpha 128 gives 51, not 50.
void Picture::Premultiply() {
  for (Rgba& pixel : pixels_) {
    const int alpha = pixel.a;
    if (alpha == 0) pixel = {0, 0, 0, 0};
    if (alpha == 0 || alpha == 255) continue;
    const auto part = [alpha](int value) { return uint8_t((value * alpha + 127) / 255); };
    pixel = {part(pixel.r), part(pixel.g), part(pixel.b), pixel.a};
  }
}
