#pragma once
// What the lightning words event keeps, each field under a settings key of its own: how far the run
// has come, and the struck word of the level in play.

#include "app/player/EventProgression.h"
#include "words/levels/GameplayMode.h"

#include <string>

class LightningWordsProgress : public Progression {
 public:
  int completedWords = 0;
};

class LightningWordsEventProgress : public LightningWordsProgress {
 public:
  static constexpr std::string_view pref_lw_progress = "lw_event_progress";

  int timestamp = 0;     // of the run that this belongs to
  int missedLevels = 0;  // in a row without a lightning word found
  bool isFTUX = true;
  bool rewarded = false;
  int lastProgressTimestamp = 0;
  // Not stored.
  bool resetLevelProgress = false;  // the level's record was put away with its last word
  bool isLightningWordJustFound = false;
};

class LightningWordsLevelProgress : public LightningWordsProgress {
 public:
  static constexpr std::string_view pref_lw_progress = "lw_lvl_progress";

  std::string currentLightningWord;
  int currentLightningWordIndex = -1;  // of its line
  double lightningEndTime = -1;        // by Clock::realSeconds; not stored
  int lightningRemainingTime = -1;     // seconds, while paused
  GameplayMode currentMode = GameplayMode::NormalProgression;
  std::string currentModeSecondaryId;
  bool paused = false;
  int firstLightningWordTimeRemaining = -1;  // 0 also when it was found too late; -1: none found
  bool isCoinSpent = false;

  bool IsCurrentLightningWordExisted() const { return !currentLightningWord.empty(); }
  bool IsCurrentModeEqualsModeWithTile() const;
  void ReleaseCurrentLightningWord();  // with its countdown
};
