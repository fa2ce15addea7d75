/*
 * Turns points, rectangles and colours into text and back. Points and rectangles are plain numbers
 * that NumbersFromText splits and checks, and colours go through bytes and hex digits. The readers
 * set their result only once the whole text has proved good.
 */
#include "engine/data/GeometryText.h"

#include "engine/data/Text.h"

#include <cmath>

bool NumbersFromText(std::string_view text, float* numbers, size_t count) {
  constexpr std::string_view kBlanks = " \t\r\n";
  std::vector<float> read;
  for (size_t at = text.find_first_not_of(kBlanks); at != text.npos;) {
    // Without a further blank find_first_of gives npos, the largest size_t, and min turns that
    // into the end of the text.
    const size_t end = std::min(text.find_first_of(kBlanks, at), text.size());
    float number;
    if (read.size() == count || !FromText(text.substr(at, end - at), number)) return false;
    if (!std::isfinite(number)) return false;
    read.push_back(number);
    at = text.find_first_not_of(kBlanks, end);
  }
  if (read.size() != count) return false;
  // Copied only now, so a failure leaves the caller's numbers untouched.
  std::copy(read.begin(), read.end(), numbers);
  return true;
}

std::string ToText(Vec2 value) {
  return Concat(value.x, " ", value.y);
}

bool FromText(std::string_view text, Vec2& value) {
  float numbers[2];
  if (!NumbersFromText(text, numbers, 2)) return false;
  value = {numbers[0], numbers[1]};
  return true;
}

std::string ToText(const Rect& value) {
  return Concat(value.position(), " ", value.size());
}

bool FromText(std::string_view text, Rect& value) {
  float numbers[4];
  if (!NumbersFromText(text, numbers, 4)) return false;
  value = {numbers[0], numbers[1], numbers[2], numbers[3]};
  return true;
}

std::string ToText(const Color& value) {
  std::string bytes;
  for (const float part : {value.r, value.g, value.b, value.a})
    bytes += static_cast<char>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
  // A full alpha is left out: (1, 0.5, 0, 1) becomes the bytes ff 80 00 ff and is written
  // "#ff8000".
  if (bytes.back() == '\xff') bytes.pop_back();
  return Concat("#", ToHex(bytes));
}

bool FromText(std::string_view text, Color& value) {
  const std::string trimmed = Trim(text);
  if (!trimmed.starts_with('#')) return false;
  const auto bytes = FromHex(std::string_view(trimmed).substr(1));
  if (!bytes || (bytes->size() != 3 && bytes->size() != 4)) return false;
  const auto part = [&](size_t i) { return static_cast<unsigned char>((*bytes)[i]) / 255.f; };
  value = {part(0), part(1), part(2), bytes->size() == 4 ? part(3) : 1};
  return true;
}
