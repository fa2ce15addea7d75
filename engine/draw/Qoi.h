#pragma once
// Pictures in the open format QOI: hardly larger than PNG, and read ten times as fast. The content
// build writes the game's art in it; `Picture` reads it.

#include <cstdint>
#include <string>
#include <string_view>

constexpr std::string_view kQoiMark = "qoif";  // that a file begins with

struct QoiPixel {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  bool operator==(const QoiPixel&) const = default;
  int place() const { return (r * 3 + g * 5 + b * 7 + a * 11) % 64; }
};

// Pixels are four bytes each: red, green, blue and straight alpha.
std::string EncodeQoi(const uint8_t* pixels, int width, int height);

class QoiReader {
 public:
  explicit QoiReader(std::string_view file);  // which must stay where it is
  int width() const { return width_; }
  int height() const { return height_; }
  // Fills the next `count` pixels; false when the file has fewer.
  bool Read(uint8_t* pixels, size_t count);

 private:
  int width_ = 0, height_ = 0;
  const uint8_t *at_ = nullptr, *end_ = nullptr;
  QoiPixel seen_[64], last_{0, 0, 0, 255};
  size_t run_ = 0;  // how often the last one comes again
};
