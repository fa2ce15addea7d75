#pragma once
// How far the player has come on the trail, as it is kept between starts.

#include "app/player/EventProgression.h"

struct OnTheTrailDayProgress : EncodableModel {
  static constexpr std::string_view KEY_DAY_INDEX = "day",
                                    KEY_COMPLETED_LEVELS = "completed_levels";
  int DayIndex;  // the first day is 0
  int CompletedLevels;

  OnTheTrailDayProgress(int day = 0, int levels = 0) : DayIndex(day), CompletedLevels(levels) {}
};

class OnTheTrailEventProgress : public EventProgression {
 public:
  static constexpr std::string_view PREF_EVENT_PROG = "ott_evt_prg";

  bool IsWagonBroken = false;
  bool IsBreakTold = false;
  std::vector<bool> DaysRewarded = std::vector<bool>(5);
  OnTheTrailDayProgress SavedDayProgress, WagonBrokenDayProgress;
  int FirstDayIndex = 0;  // on which he joined
  int Timestamp = 0;      // of the run that it belongs to
  int LastProgressTimestamp = 0;
  bool IsFtuxSeen = false, IsInitialized = false;
  bool IsEventCompleted = false;  // not kept

  bool Rewarded(int dayIndex) const;
  std::string_view Key() const override { return PREF_EVENT_PROG; }
};
