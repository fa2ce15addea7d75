#pragma once
// A pixel image in ordinary memory: what a file, a server or a screenshot gives, before it is
// drawn. Avatars are cropped and scaled here, screenshots saved. To draw one, make a `Texture`.

#include "engine/data/Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One pixel or vertex colour: straight alpha, in the order in which it lies in memory.
struct Rgba {
  uint8_t r = 255, g = 255, b = 255, a = 255;

  constexpr Rgba() = default;
  constexpr Rgba(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha = 255)
      : r(red), g(green), b(blue), a(alpha) {}
  constexpr Rgba(const Color& c) : r(Byte(c.r)), g(Byte(c.g)), b(Byte(c.b)), a(Byte(c.a)) {}
  constexpr bool operator==(const Rgba&) const = default;

 private:
  static constexpr uint8_t Byte(float f) {
    return f <= 0 ? 0 : f >= 1 ? 255 : static_cast<uint8_t>(f * 255 + 0.5f);
  }
};

class Picture {
 public:
  // Larger pictures are refused, whoever sends them.
  static constexpr int kMaxSide = 8192;

  Picture() = default;
  Picture(int width, int height, Rgba fill = {0, 0, 0, 0});

  // PNG, JPEG, WebP or QOI. Broken or huge data gives none and a log line that names `what`.
  static std::optional<Picture> Decode(std::string_view bytes, std::string_view what = "picture");
  static std::optional<Picture> Load(const std::string& path);
  // That of a picture in a file, without unpacking it. None when it is no picture or breaks off.
  struct Size {
    int width = 0, height = 0;
  };
  static std::optional<Size> Measure(const std::string& path);
  bool SavePng(const std::string& path) const;

  int width() const { return width_; }
  int height() const { return height_; }
  bool empty() const { return pixels_.empty(); }

  // Row 0 is the upper one. The pixel must exist.
  const Rgba& At(int x, int y) const { return pixels_[size_t(y) * width_ + x]; }
  Rgba& At(int x, int y) { return pixels_[size_t(y) * width_ + x]; }
  const Rgba* data() const { return pixels_.data(); }
  Rgba* data() { return pixels_.data(); }

  // The part that lies inside the picture.
  Picture Crop(int x, int y, int width, int height) const;
  // Smooth both ways; pixels are averaged when it shrinks.
  Picture Scaled(int width, int height) const;
  // Multiplies the colours by their alpha, as the graphics card wants them.
  void Premultiply();

 private:
  int width_ = 0, height_ = 0;
  std::vector<Rgba> pixels_;
};
