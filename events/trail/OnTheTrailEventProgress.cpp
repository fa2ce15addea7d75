#include "events/trail/OnTheTrailEventProgress.h"

#include "events/frame/kit/EventData.h"

static void Read(const EventData& kept, OnTheTrailDayProgress& day) {
  kept.Read(OnTheTrailDayProgress::KEY_DAY_INDEX, day.DayIndex, 0, 1000);
  kept.Read(OnTheTrailDayProgress::KEY_COMPLETED_LEVELS, day.CompletedLevels, 0, 1'000'000);
}

static std::string Written(const OnTheTrailDayProgress& day) {
  return Json::EmptyObject()
      .Set(OnTheTrailDayProgress::KEY_DAY_INDEX, day.DayIndex)
      .Set(OnTheTrailDayProgress::KEY_COMPLETED_LEVELS, day.CompletedLevels)
      .Write();
}

bool OnTheTrailEventProgress::Rewarded(int dayIndex) const {
  return dayIndex >= 0 && dayIndex < std::ssize(DaysRewarded) && DaysRewarded[dayIndex];
}

void OnTheTrailEventProgress::LoadFromJSON() {
  const EventData kept(ReadKey(PREF_EVENT_PROG));
  kept.Read("is_wagon_broken", IsWagonBroken);
  kept.Read("is_break_told", IsBreakTold);
  kept.Read("days_rewarded", DaysRewarded);
  Read(kept["saved_day_progress"], SavedDayProgress);
  kept.Read("first_day", FirstDayIndex, 0, 1000);
  kept.Read("timestamp", Timestamp);
  kept.Read("last_prog_timestamp", LastProgressTimestamp);
  kept.Read("is_ftux_seen", IsFtuxSeen);
  kept.Read("is_initialized", IsInitialized);
  Read(kept["broken_day_progress"], WagonBrokenDayProgress);
}

void OnTheTrailEventProgress::SaveToJSON() {
  Json days = Json::EmptyArray(), kept = Json::EmptyObject();
  for (const bool rewarded : DaysRewarded) days.Add(rewarded);
  kept.Set("is_wagon_broken", IsWagonBroken);
  kept.Set("is_break_told", IsBreakTold);
  kept.Set("days_rewarded", days.Write());
  kept.Set("saved_day_progress", Written(SavedDayProgress));
  kept.Set("first_day", FirstDayIndex);
  kept.Set("timestamp", Timestamp);
  kept.Set("last_prog_timestamp", LastProgressTimestamp);
  kept.Set("is_ftux_seen", IsFtuxSeen);
  kept.Set("is_initialized", IsInitialized);
  kept.Set("broken_day_progress", Written(WagonBrokenDayProgress));
  WriteKey(PREF_EVENT_PROG, kept);
}
