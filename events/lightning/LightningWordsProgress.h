#pragma once
// What the lightning words event keeps, each field under a settings key of its own: how far the run
// has come, and the struck word of the level in play.

#include "engine/data/DateTime.h"
#include "words/levels/GameplayMode.h"

#include <string>

class LightningWordsProgress {
 public:
  virtual ~LightningWordsProgress() = default;

  int completedWords = 0;

  virtual std::string_view pref_lw_progress() const { return "lw_progress"; }
  virtual void Load();
  virtual void Save();
  virtual void Delete();
};

class LightningWordsEventProgress : public LightningWordsProgress {
 public:
  int timestamp = 0;     // of the run that this belongs to
  int missedLevels = 0;  // in a row without a lightning word found
  bool isFTUX = true;
  bool rewarded = false;
  int lastProgressTimestamp = 0;
  // Not stored.
  bool resetLevelProgress = false;  // the level's record was put away with its last word
  bool isLightningWordJustFound = false;

  std::string_view pref_lw_progress() const override { return "lw_event_progress"; }
  void Load() override;
  void Save() override;
  void Delete() override;
};

class LightningWordsLevelProgress : public LightningWordsProgress {
 public:
  std::string currentLightningWord;
  int currentLightningWordIndex = -1;  // of its line
  DateTime lightningEndTime;           // local; not stored
  int lightningRemainingTime = -1;     // seconds, while paused
  GameplayMode currentMode = GameplayMode::NormalProgression;
  std::string currentModeSecondaryId;
  bool paused = false;
  int firstLightningWordTimeRemaining = -1;  // 0 also when it was found too late; -1: none found
  bool isCoinSpent = false;

  bool IsCurrentLightningWordExisted() const { return !currentLightningWord.empty(); }
  bool IsCurrentModeEqualsModeWithTile() const;
  void ReleaseCurrentLightningWord();  // with its countdown

  std::string_view pref_lw_progress() const override { return "lw_lvl_progress"; }
  void Load() override;
  void Save() override;
  void Delete() override;
};
