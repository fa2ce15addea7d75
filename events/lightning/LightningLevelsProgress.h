#pragma once
// What the lightning levels event keeps: how far the run has come, and the level that is struck.

#include "app/player/EventProgression.h"
#include "words/levels/GameplayMode.h"

class LightingEventProgress : public EventProgression {
 public:
  bool IsFTUX = true;
  int CompletedCount = 0;
  bool Rewarded = false;
  int LastProgressTimeStamp = 0;
  int Timestamp = 0;  // of the run that this belongs to

  virtual std::string_view pref_event_prg() const { return {}; }
  std::string_view Key() const override { return pref_event_prg(); }
};

class LightningLevelsEventPrgress : public LightingEventProgress {
 public:
  int CurrentInterval = -1;  // levels completed since the last strike; -1 before the first
  int DefinedInterval = 0;   // the next one comes after so many

  std::string_view pref_event_prg() const override { return "ll_evt_prg"; }
};

class LightningLevelProgress : public EventProgression {
 public:
  ::GameplayMode GameplayMode = ::GameplayMode::NormalProgression;
  int CategoryPackId = 0;
  int CategoryLevel = 0;
  int CountdownInSeconds = -1;      // when it was last started or paused; -1: none
  double LightningEndingTime = -1;  // by Clock::realSeconds; not stored
  bool IsLightningStriken = false;  // a lost level stays so until the interval is over
  bool IsLevelTooltipShown = false;

  virtual std::string_view pref_lvl_prg() const { return {}; }
  std::string_view Key() const override { return pref_lvl_prg(); }
};

class LightningLevelsLevelProgress : public LightningLevelProgress {
 public:
  std::string_view pref_lvl_prg() const override { return "ll_evt_lvl_prg"; }
};
