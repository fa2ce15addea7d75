#pragma once
// Points, rectangles and colours as text: in templates, in saved records, in the tags of labels.

#include "engine/data/Geometry.h"

#include <string>
#include <string_view>

// Numbers parted by blanks: exactly `count`, all finite.
bool NumbersFromText(std::string_view text, float* numbers, size_t count);

std::string ToText(Vec2 value);  // "x y"
bool FromText(std::string_view text, Vec2& value);
std::string ToText(const Rect& value);  // "x y width height"
bool FromText(std::string_view text, Rect& value);
std::string ToText(const Color& value);  // "#rrggbb", "#rrggbbaa"
bool FromText(std::string_view text, Color& value);
