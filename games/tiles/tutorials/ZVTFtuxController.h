#pragma once
// Remembers which lessons of the letter-tile game the player has had, and opens the one that is
// due: at the start of a level, when the first tile leaves, and at the first extra word.

#include "app/KestrelSingleton.h"

#include <string>

class Cell;
class LineWord;

namespace KVQ::Tilewhirl {

class ZVTFtuxController : public KestrelSingleton<ZVTFtuxController> {
 public:
  static constexpr std::string_view pref_ftux_finished = "zvt_ftxu_finished";
  static constexpr std::string_view key_basic_ftux_finished = "basic_ftux_finished";
  static constexpr std::string_view key_tile_removed_ftux_finished = "tile_removed_ftux_finished";
  static constexpr std::string_view key_random_letters_reward_ftux_finished =
      "random_letters_reward_ftux_finished";
  static constexpr std::string_view key_extra_word_ftux_finished = "extra_word_ftux_finished";

  void CheckFTUX();

  // While the lesson on extra words runs, a free letter waits for its window to let it fly.
  bool IsExtraWordFtuxInProgress() const {
    return isExtraWordFtuxStarted && !isExtraWordFtuxFinished;
  }
  void SetupExtraWordRewardLetter(LineWord* word, Cell* letter);
  Action DefferedShowHint;
  void CompleteExtraWordFtux();

  // ---- kept ----
  bool isAllFtuxFinished = false;  // but for that on extra words
  bool isTileRemovedFtuxFinished = false, isRandomLettersRewardFtuxFinished = false;
  bool isExtraWordFtuxFinished = false;

  void OnStart() override;

 protected:
  void InitKestrelSingleton() override { LoadFtuxStatus(); }

 private:
  void LoadFtuxStatus();
  void SaveFtuxStatus() const;
  void OnZvtLetterTileRemoved(int);
  void ShowExtraWordFTUX(const std::string& word);

  bool isExtraWordFtuxStarted = false;
};

}  // namespace KVQ::Tilewhirl
