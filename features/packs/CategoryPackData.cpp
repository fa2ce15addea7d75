/*
 * Holds the fixed catalogue of packs and their colours, and lays the server's time windows over
 * it. Catalogue is the untouched original; packList is the working copy that the rest of the code
 * reads. Each delivery of windows first restores the copy and then applies the windows one by one,
 * and a reset restores it too. IsAvailable then compares the window with the current time.
 */
#include "features/packs/CategoryPackData.h"

#include "app/econ/FeatureEcon.h"
#include "app/support/DateTimeCheat.h"
#include "engine/scene/World.h"

using enum CategoryColorCode;

// A seasonal one without a window is never on sale.
static const std::vector<CategoryPackInfo>& Catalogue() {
  // Sets timeLimited with no dates. The window is then the earliest date plus 0 days, which is
  // long past, so IsAvailable says no until the server sends a window.
  constexpr bool kSeasonal = true;
  static const std::vector<CategoryPackInfo> packs = {
      {0, "ANIMALS", "I", 0, Color1, "lion"},
      {1, "ANIMALS", "II", 700, Color1, "zebra"},
      {2, "PLANTS", "I", 400, Color3, "potted-plant"},
      {3, "COMPUTERS", "I", 500, Color6, "laptop"},
      {4, "SPORTS", "I", 100, Color8, "soccer-ball"},
      {5, "ADJECTIVES", "I", 200, Color2, "artist-palette"},
      {6, "ADJECTIVES", "II", 300, Color2, "rainbow"},
      {7, "ADJECTIVES", "III", 500, Color2, "performing-arts"},
      {8, "ADJECTIVES", "IV", 700, Color2, "gem-stone"},
      {9, "ADJECTIVES", "V", 900, Color2, "butterfly"},
      {10, "ADJECTIVES", "VI", 1200, Color2, "crystal-ball"},
      {11, "ADJECTIVES", "VII", 1500, Color2, "crown"},
      {12, "FOOD", "I", 200, Color7, "pizza"},
      {13, "FOOD", "II", 1200, Color7, "shortcake"},
      {14, "TRANSPORT", "I", 300, Color4, "locomotive"},
      {15, "ADVERBS", "I", 400, Color9, "snail"},
      {16, "ADVERBS", "II", 1500, Color9, "rocket"},
      {17, "SHIPS", "I", 900, Color5, "sailboat"},
      {18, "SPRING", "I", 900, Color10, "tulip", kSeasonal},
      {19, "SUMMER", "I", 900, Color15, "beach-with-umbrella", kSeasonal},
      {20, "FALL", "I", 900, Color11, "maple-leaf", kSeasonal},
      {21, "WINTER", "I", 900, Color16, "snowman", kSeasonal},
      {22, "HALLOWEEN", "I", 900, Color12, "jack-o-lantern", kSeasonal},
      {23, "CHRISTMAS", "I", 900, Color17, "christmas-tree", kSeasonal},
      {24, "THANKSGIVING", "I", 900, Color19, "turkey", kSeasonal},
      {25, "INDEPENDENCE DAY", "I", 900, Color13, "fireworks", kSeasonal},
      {26, "VALENTINE'S DAY", "I", 900, Color18, "love-letter", kSeasonal},
      {27, "BACK TO SCHOOL", "I", 900, Color14, "backpack", kSeasonal},
  };
  return packs;
}

// GetPackInfo hands out pointers to these elements, and the manager keeps one for the pack being
// played. Adding entries at run time could move them and leave such pointers dangling.
std::vector<CategoryPackInfo>& CategoryPackData::packList() {
  static std::vector<CategoryPackInfo> packs = Catalogue();
  return packs;
}

// Looked up by code and not by position, so the order is free, but every code that a pack uses
// needs an entry.
const std::vector<CategoryColor>& CategoryPackData::colorList() {
  static const std::vector<CategoryColor> colors = {
      {None, Color::Hex(0xdfe8ee)},    {Color1, Color::Hex(0xb85c12)},
      {Color2, Color::Hex(0x6650d0)},  {Color3, Color::Hex(0x2a8043)},
      {Color4, Color::Hex(0xc2383c)},  {Color5, Color::Hex(0x1260b4)},
      {Color6, Color::Hex(0x2f6f8f)},  {Color7, Color::Hex(0xc9472f)},
      {Color8, Color::Hex(0x12806f)},  {Color9, Color::Hex(0xa23c9a)},
      {Color10, Color::Hex(0x4a8222)}, {Color11, Color::Hex(0xb4531c)},
      {Color12, Color::Hex(0x6b3a8f)}, {Color13, Color::Hex(0x2b4fa8)},
      {Color14, Color::Hex(0x8a6a10)}, {Color15, Color::Hex(0x0d7d99)},
      {Color16, Color::Hex(0x3d6fb8)}, {Color17, Color::Hex(0x1c6e4a)},
      {Color18, Color::Hex(0xcf2f68)}, {Color19, Color::Hex(0x8f5224)},
  };
  return colors;
}

int LockedCategoryPacksComparer::Compare(const CategoryPackInfo& a, const CategoryPackInfo& b) {
  if (a.cost != b.cost) return a.cost < b.cost ? -1 : 1;
  // Equal prices are ordered by title: ADJECTIVES VII and ADVERBS II both cost 1500, and
  // ADJECTIVES comes first.
  return a.FullTitle().compare(b.FullTitle());
}

// ---- seasons ----

void CategoryPackInfo::SetTimeLimited(DateTime startDate, float availDuration) {
  availableDate = startDate;
  availableDuration = availDuration;
  timeLimited = true;
}

bool CategoryPackInfo::IsAvailable() const {
  const DateTime now = DateTimeCheat::UtcNow();
  // Both ends belong to the window. One that starts on 1 December at 00:00 with a duration of 7
  // lasts through 8 December at 00:00.
  return !timeLimited || (now >= availableDate && now <= ExpiryDate());
}

static void ReadWindow(const Json& window) {
  int id;
  DateTime start;
  float days;
  // A window counts only if id, start and duration can all be read; otherwise it is skipped and
  // the others still apply.
  if (!FromText(window["id"].Text(), id) || !FromText(window["start_date"].Text(), start) ||
      !FromText(window["duration"].Text(), days))
    return;
  // An id that isn't in the catalogue changes nothing. An ordinary pack that is given a window
  // becomes time-limited as well.
  for (CategoryPackInfo& pack : CategoryPackData::packList())
    if (pack.packId == id) pack.SetTimeLimited(start, days);
}

static bool ReadWindows(const Json& windows) {
  // Starts afresh, so a window that the server no longer sends is gone. If two windows name the
  // same pack, the later one holds.
  CategoryPackData::packList() = Catalogue();
  for (const Json& window : windows) ReadWindow(window);
  return windows.IsArray();
}

static const FeatureKnobs seasonsKnobs([]() -> KnobTable {
  return {{"cat.ltc", CategoryPackData::packList(), ReadWindows}};
});
static const ResetWith resetCategoryPackData([] { CategoryPackData::packList() = Catalogue(); });
