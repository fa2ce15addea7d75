/*
 * Ties the fields of both records to their settings keys, and releases or checks the struck word.
 * What is not listed here starts from its default after a restart.
 */
#include "events/lightning/LightningWordsProgress.h"

#include "events/board/PlayedMode.h"

DESCRIBE(LightningWordsEventProgress) {
  Field(Described::pref_lw_progress, &Described::completedWords);
  Field("lw_timestamp", &Described::timestamp).Mark("run", "timestamp");
  Field("lw_missed_lvl", &Described::missedLevels);
  Field("lw_ftux", &Described::isFTUX);
  Field("lw_rewarded", &Described::rewarded);
  Field("lw_last_progress", &Described::lastProgressTimestamp);
}

DESCRIBE(LightningWordsLevelProgress) {
  // Each class has its own constant of this name, so the inherited count is stored under separate
  // keys for the run and the level.
  Field(Described::pref_lw_progress, &Described::completedWords);
  Field("lw_lvl_wd", &Described::currentLightningWord);
  Field("lw_lvl_wd_idx", &Described::currentLightningWordIndex);
  // The end time is not stored, so only a paused countdown outlives a restart.
  Field("lw_lvl_time_left", &Described::lightningRemainingTime);
  Field("lw_lvl_mode", &Described::currentMode).Mark("number");
  Field("lw_lvl_mode_sub", &Described::currentModeSecondaryId);
  Field("lw_lvl_psd", &Described::paused);
  Field("lw_lvl_first_wd_time_left", &Described::firstLightningWordTimeRemaining);
  Field("lw_lvl_coin_spent", &Described::isCoinSpent);
}

bool LightningWordsLevelProgress::IsCurrentModeEqualsModeWithTile() const {
  return PlayedMode{currentMode, currentModeSecondaryId}.IsNow();
}

// The level's count, its first time and the coin flag remain, since they describe the whole level
// and not the one word.
void LightningWordsLevelProgress::ReleaseCurrentLightningWord() {
  currentLightningWord.clear();
  currentLightningWordIndex = lightningRemainingTime = -1;
  lightningEndTime = -1;
  paused = false;
  Save();
}
