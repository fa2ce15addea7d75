#pragma once
// The keys of a pet-rescue chapter file, which are also those of a saved level. The parser has them
// as its own constants; the records and the level tool use them without it.

namespace Pawlexa {

struct LevelKeys {
  using Key = const char*;
  static constexpr Key CHAPTER_NUM_ID_KEY = "ch", LEVEL_ID_KEY = "lvl";

  static constexpr Key PETS_SPARE_KEY = "spr", TOTAL_INITIAL_PETS = "tip", PETS_REQ_KEY = "prq",
                       COL_KEY = "c", CRATE_CHANCE_KEY = "cratc", SPIDER_CHANCE_KEY = "spdrc",
                       BALLOON_CHANCE_KEY = "blonc", BUTTERFLY_AMOUNT = "bfamt";

  static constexpr Key INITIAL_PET = "ip", COL_PET_ID = "cpid", COL_PET_TIMER = "cptm",
                       MAX_COL_HEIGHT = "mch", INITAL_LETTERS = "il", LETTER_DATA = "ldt",
                       TILE_CRATE_KEY = "tlcr", TILE_SPIDERWEB_KEY = "tlsw",
                       TILE_BALLOON_KEY = "tlbl", TILE_BUTTERFLY_KEY = "tlbf";

  // In place of the letter of a crate, and of one that is still to be drawn.
  static constexpr char generatedCharacterSpace = '-';
};

}  // namespace Pawlexa
