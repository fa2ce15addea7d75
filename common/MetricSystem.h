#pragma once
// Large amounts in a few digits, from "1.23K" to "456S", in the colour of their size if wanted.
// Most amounts of coins on the screen are written so.

#include "engine/data/Decimal.h"
#include "engine/data/Geometry.h"

#include <string>
#include <string_view>

class MetricSystem {
 public:
  // Up to `maxValueWithoutAbbr` (not included) all digits are shown. Digits too many are rounded,
  // or cut. `useRichText` colours the suffix as labels understand it, `useColor` alone as
  // [aca4f4]K[-].
  static std::string Abbreviate(const Decimal& number, int maxSigFigs = 3, bool round = true,
                                bool useColor = false, const Decimal& maxValueWithoutAbbr = 1000,
                                bool useRichText = false, bool withSpaces = false);
  static Color GetMetricColor(const Decimal& number);  // Nothing calls this yet.

  static Color HexToColor(std::string_view hex);  // "FF8000"; black when it is no colour
  static std::string ColorToHex(const Color& color);
};
