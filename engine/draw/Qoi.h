#pragma once
// Pictures in the open format QOI: hardly larger than PNG, and read ten times as fast. The content
// build writes the game's art in it; `Picture` reads it.

#include <cstdint>
#include <string>
#include <string_view>

constexpr std::string_view kQoiMark = "qoif";  // that a file begins with

// Pixels are four bytes each: red, green, blue and straight alpha.
std::string EncodeQoi(const uint8_t* pixels, int width, int height);
// Fills `count` pixels; false when the file has fewer.
bool DecodeQoi(std::string_view file, uint8_t* pixels, size_t count);
