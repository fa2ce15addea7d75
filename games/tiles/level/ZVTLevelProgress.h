#pragma once
// What is saved of the level being played: its tiles, the letters that show, and the counts that
// tracking hears of. It counts for that level number, also when the files have another level there
// by now.

#include "app/player/EventProgression.h"

#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Tilewhirl {

class ZVTTrackingLevelComplete : public EncodableModel {
 public:
  static constexpr std::string_view HINTS_USED_KEY = "hints_used";
  static constexpr std::string_view EXTRA_WORDS_FOUND_KEY = "extra_words_found";
  static constexpr std::string_view TRIAL_HINTS_USED_KEY = "trial_hints_used";

  int hintsUsed = 0, extraWordsFound = 0, trialHintsUsed = 0;
};

class ZVTLevelProgress : public EventProgression {
 public:
  static constexpr std::string_view LEVEL_PROGRESS_PREF_KEY = "zvt_level_status";
  static constexpr std::string_view GRID_TILES_KEY = "grid_tiles";
  static constexpr std::string_view WORD_REGION_LETTERS_KEY = "word_region_letters";
  static constexpr std::string_view PLAYER_LEVEL_KEY = "player_level";
  static constexpr std::string_view LEVEL_CODE_KEY = "level_code";
  static constexpr std::string_view TRACKING_LEVEL_COMPLETE_KEY = "tracking_level_complete";
  static constexpr std::string_view LETTERS_OWED_KEY = "letters_owed";
  static constexpr std::string_view EXTRA_WORDS_KEY = "extra_words";

  std::vector<std::string> gridTiles;          // JSON text, one for each tile
  std::vector<std::string> wordRegionLetters;  // "101", one for each answer
  int playerLevel = 0;
  std::string levelCode;
  ZVTTrackingLevelComplete trackingLevelComplete;
  // These two are stored only while there are any.
  int lettersOwed = 0;                  // free ones, earned but still on their way
  std::vector<std::string> extraWords;  // found, and paid for

  void ResetGridTiles() { gridTiles.clear(); }
  void ResetWordRegionLetters() { wordRegionLetters.clear(); }
  void ResetTracking() { trackingLevelComplete = {}; }  // Nothing calls this yet.
  void SaveGridTile(std::string tileInfo) { gridTiles.push_back(std::move(tileInfo)); }

  void LoadFromJSON() override;
  void SaveToJSON() override;
  void Delete() override;
};

}  // namespace KVQ::Tilewhirl
