#pragma once
// The catalogue of category packs: themed sets of levels that are unlocked with coins and played
// apart from the normal ones. It never changes, but for the windows that the server gives to
// seasonal packs.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Geometry.h"

#include <string>
#include <vector>

// clang-format off
enum class CategoryColorCode {
  None,  // of a locked pack
  Color1, Color2, Color3, Color4, Color5, Color6, Color7, Color8, Color9, Color10,
  Color11, Color12, Color13, Color14, Color15, Color16, Color17, Color18, Color19,
};
// clang-format on

struct CategoryColor {
  CategoryColorCode colorType;
  Color colorValue;  // dark enough for white text
  std::string tileSprite = "ui/tiles/revealed";
};

struct CategoryPackInfo {
  int packId;  // also a bit of the mask of discovered packs, so below 32
  std::string title, suffix;
  Decimal cost;
  CategoryColorCode color;
  std::string picture;
  bool timeLimited = false;
  DateTime availableDate = DateTime::Earliest();
  float availableDuration = 0;  // days

  std::string FullTitle() const { return title + " " + suffix; }
  bool IsTimeLimited() const { return timeLimited; }
  void SetTimeLimited(DateTime startDate, float availDuration);
  DateTime ExpiryDate() const { return availableDate.AddDays(availableDuration); }
  bool IsAvailable() const;
};

struct CategoryPackData {
  static std::vector<CategoryPackInfo>& packList();
  static const std::vector<CategoryColor>& colorList();
};

// Cheaper ones first.
struct LockedCategoryPacksComparer {
  static int Compare(const CategoryPackInfo& a, const CategoryPackInfo& b);
};
