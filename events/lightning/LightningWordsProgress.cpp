#include "events/lightning/LightningWordsProgress.h"

#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "events/board/PlayedMode.h"
#include "events/frame/EventProgression.h"

void LightningWordsProgress::Load() {
  completedWords = Prefs::GetInt(pref_lw_progress());
}

void LightningWordsProgress::Save() {
  Prefs::SetInt(pref_lw_progress(), completedWords);
  PrefsSerializationManager::SaveKeystash();
}

void LightningWordsProgress::Delete() {
  KeptProgress::DeleteKey(pref_lw_progress());
}

// ---- of the run ----

void LightningWordsEventProgress::Load() {
  LightningWordsProgress::Load();
  timestamp = Prefs::GetInt("lw_timestamp");
  missedLevels = Prefs::GetInt("lw_missed_lvl");
  isFTUX = Prefs::GetInt("lw_ftux", 1) == 1;
  rewarded = Prefs::GetInt("lw_rewarded") == 1;
  lastProgressTimestamp = Prefs::GetInt("lw_last_progress");
}

void LightningWordsEventProgress::Save() {
  Prefs::SetInt("lw_timestamp", timestamp);
  Prefs::SetInt("lw_missed_lvl", missedLevels);
  Prefs::SetInt("lw_ftux", isFTUX);
  Prefs::SetInt("lw_rewarded", rewarded);
  Prefs::SetInt("lw_last_progress", lastProgressTimestamp);
  LightningWordsProgress::Save();
}

void LightningWordsEventProgress::Delete() {
  for (const char* key :
       {"lw_timestamp", "lw_ftux", "lw_missed_lvl", "lw_rewarded", "lw_last_progress"})
    KeptProgress::DeleteKey(key);
  LightningWordsProgress::Delete();
}

// ---- of the level ----

bool LightningWordsLevelProgress::IsCurrentModeEqualsModeWithTile() const {
  return PlayedMode{currentMode, currentModeSecondaryId}.IsNow();
}

void LightningWordsLevelProgress::ReleaseCurrentLightningWord() {
  currentLightningWord.clear();
  currentLightningWordIndex = lightningRemainingTime = -1;
  lightningEndTime = {};
  paused = false;
  Save();
}

void LightningWordsLevelProgress::Load() {
  LightningWordsProgress::Load();
  currentLightningWord = Prefs::GetString("lw_lvl_wd");
  currentLightningWordIndex = Prefs::GetInt("lw_lvl_wd_idx", -1);
  lightningRemainingTime = Prefs::GetInt("lw_lvl_time_left", -1);
  currentMode = static_cast<GameplayMode>(Prefs::GetInt("lw_lvl_mode", 1));
  currentModeSecondaryId = Prefs::GetString("lw_lvl_mode_sub");
  paused = Prefs::GetInt("lw_lvl_psd") == 1;
  firstLightningWordTimeRemaining = Prefs::GetInt("lw_lvl_first_wd_time_left", -1);
  isCoinSpent = Prefs::GetInt("lw_lvl_coin_spent") == 1;
}

void LightningWordsLevelProgress::Save() {
  Prefs::SetString("lw_lvl_wd", currentLightningWord);
  Prefs::SetInt("lw_lvl_wd_idx", currentLightningWordIndex);
  Prefs::SetInt("lw_lvl_time_left", lightningRemainingTime);
  Prefs::SetInt("lw_lvl_mode", static_cast<int>(currentMode));
  Prefs::SetString("lw_lvl_mode_sub", currentModeSecondaryId);
  Prefs::SetInt("lw_lvl_psd", paused);
  Prefs::SetInt("lw_lvl_first_wd_time_left", firstLightningWordTimeRemaining);
  Prefs::SetInt("lw_lvl_coin_spent", isCoinSpent);
  LightningWordsProgress::Save();
}

void LightningWordsLevelProgress::Delete() {
  for (const char* key : {"lw_lvl_wd", "lw_lvl_wd_idx", "lw_lvl_time_left", "lw_lvl_psd",
                          "lw_lvl_first_wd_time_left", "lw_lvl_coin_spent"})
    KeptProgress::DeleteKey(key);
  LightningWordsProgress::Delete();
}
