/*
 * Binds the trail's saved progress to the keys it is encoded under, with limits on the day and
 * level numbers, and answers whether a given day has been paid. A field left out of these lists is
 * not stored.
 */
#include "events/trail/OnTheTrailEventProgress.h"

DESCRIBE(OnTheTrailDayProgress) {
  Field(OnTheTrailDayProgress::KEY_DAY_INDEX, &OnTheTrailDayProgress::DayIndex)
      .Mark("least", "0")
      .Mark("most", "1000");
  Field(OnTheTrailDayProgress::KEY_COMPLETED_LEVELS, &OnTheTrailDayProgress::CompletedLevels)
      .Mark("least", "0")
      .Mark("most", "1000000");
}

DESCRIBE(OnTheTrailEventProgress) {
  using Progress = OnTheTrailEventProgress;
  Field("is_wagon_broken", &Progress::IsWagonBroken);
  Field("is_break_told", &Progress::IsBreakTold);
  Field("days_rewarded", &Progress::DaysRewarded);
  Field("saved_day_progress", &Progress::SavedDayProgress).Mark("folded");
  Field("first_day", &Progress::FirstDayIndex).Mark("least", "0").Mark("most", "1000");
  Field("timestamp", &Progress::Timestamp).Mark("run", "timestamp");
  Field("last_prog_timestamp", &Progress::LastProgressTimestamp);
  Field("is_ftux_seen", &Progress::IsFtuxSeen);
  Field("is_initialized", &Progress::IsInitialized);
  Field("broken_day_progress", &Progress::WagonBrokenDayProgress).Mark("folded");
}

// An index outside the list counts as unpaid: with five entries, -1 and 5 both give false, so a
// caller needs no range check.
bool OnTheTrailEventProgress::Rewarded(int dayIndex) const {
  return dayIndex >= 0 && dayIndex < std::ssize(DaysRewarded) && DaysRewarded[dayIndex];
}
