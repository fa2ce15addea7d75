#include "engine/draw/Qoi.h"

#include <algorithm>
#include <cstring>
#include <initializer_list>

namespace {

constexpr size_t kHeader = 14;
constexpr std::string_view kEnd("\0\0\0\0\0\0\0\1", 8);
constexpr int kLongestRun = 62;

// What the first byte of a piece says; the lower bits of the first four belong to the piece.
enum Piece : uint8_t {
  kSeen = 0x00,        // a pixel from the memory, by its place
  kNear = 0x40,        // two bits more or less for each colour
  kShade = 0x80,       // six bits for green, and four how red and blue differ from that
  kRun = 0xc0,         // the same pixel again, so many times
  kColor = 0xfe,       // three bytes
  kColorAlpha = 0xff,  // four bytes
};

void Add(std::string& file, std::initializer_list<int> bytes) {
  for (const int byte : bytes) file += static_cast<char>(byte);
}

void AddPixel(std::string& file, const QoiPixel& last, const QoiPixel& pixel) {
  const auto fits = [](int value, int half) { return value >= -half && value < half; };
  const auto r = int8_t(pixel.r - last.r), g = int8_t(pixel.g - last.g),
             b = int8_t(pixel.b - last.b);
  const auto redder = int8_t(r - g), bluer = int8_t(b - g);
  if (pixel.a != last.a) {
    Add(file, {kColorAlpha, pixel.r, pixel.g, pixel.b, pixel.a});
  } else if (fits(r, 2) && fits(g, 2) && fits(b, 2)) {
    Add(file, {kNear | (r + 2) << 4 | (g + 2) << 2 | (b + 2)});
  } else if (fits(g, 32) && fits(redder, 8) && fits(bluer, 8)) {
    Add(file, {kShade | (g + 32), (redder + 8) << 4 | (bluer + 8)});
  } else {
    Add(file, {kColor, pixel.r, pixel.g, pixel.b});
  }
}

}  // namespace

std::string EncodeQoi(const uint8_t* pixels, int width, int height) {
  std::string file(kQoiMark);
  for (const int side : {width, height}) Add(file, {side >> 24, side >> 16, side >> 8, side});
  Add(file, {4, 0});  // channels; colours as screens show them

  QoiPixel seen[64], last{0, 0, 0, 255};
  int run = 0;
  const auto endRun = [&] {
    if (run > 0) Add(file, {kRun | (run - 1)});
    run = 0;
  };
  for (size_t i = 0; i < size_t(width) * height; ++i) {
    QoiPixel pixel;
    std::memcpy(&pixel, pixels + i * sizeof pixel, sizeof pixel);
    if (pixel == last) {
      if (++run == kLongestRun) endRun();
      continue;
    }
    endRun();
    if (QoiPixel& known = seen[pixel.place()]; known == pixel) {
      Add(file, {kSeen | pixel.place()});
    } else {
      AddPixel(file, last, pixel);
      known = pixel;
    }
    last = pixel;
  }
  endRun();
  return file.append(kEnd);
}

QoiReader::QoiReader(std::string_view file) {
  if (file.size() < kHeader + kEnd.size()) return;
  const auto* bytes = reinterpret_cast<const uint8_t*>(file.data());
  const auto number = [](const uint8_t* b) { return b[0] << 24 | b[1] << 16 | b[2] << 8 | b[3]; };
  width_ = number(bytes + 4), height_ = number(bytes + 8);
  // No piece is longer than the end mark, so looking for the end once a piece is enough.
  at_ = bytes + kHeader;
  end_ = bytes + file.size() - kEnd.size();
}

bool QoiReader::Read(uint8_t* pixels, size_t count) {
  QoiPixel pixel = last_;
  for (size_t done = 0; done < count;) {
    if (run_ == 0) {
      if (at_ >= end_) return false;
      const uint8_t first = *at_++;
      run_ = 1;
      if (first == kColorAlpha) {
        std::memcpy(&pixel, at_, 4);
        at_ += 4;
      } else if (first == kColor) {
        std::memcpy(static_cast<void*>(&pixel), at_, 3);
        at_ += 3;
      } else if (first >= kRun) {
        run_ = first - kRun + 1;
      } else if (first >= kShade) {
        const int green = first - kShade - 32, others = *at_++;
        pixel.r += green - 8 + (others >> 4);
        pixel.g += green;
        pixel.b += green - 8 + (others & 15);
      } else if (first >= kNear) {
        pixel.r += (first >> 4 & 3) - 2;
        pixel.g += (first >> 2 & 3) - 2;
        pixel.b += (first & 3) - 2;
      } else {
        pixel = seen_[first];
      }
      seen_[pixel.place()] = pixel;
    }
    for (; run_ > 0 && done < count; --run_, ++done)
      std::memcpy(pixels + done * sizeof pixel, &pixel, sizeof pixel);
  }
  last_ = pixel;
  return true;
}
