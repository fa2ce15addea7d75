/*
 * Saves what is earned in Prefs, summed by event type and UTC hour, so that GiveTo can pass on
 * just the hours since the next run began.
 */
#include "events/frame/kit/EarnedBetweenRuns.h"

#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "events/frame/WGEventHandler.h"

static constexpr std::string_view kEarned = "events_earned_since_end";  // by type and hour (UTC)
static constexpr size_t kMostHours = 100;  // more than a contest of four days

static int64_t HourOf(DateTime time) {
  return time.unixSeconds() / 3600;
}

void EarnedBetweenRuns::Keep(std::string_view type, int amount) {
  if (amount <= 0) return;
  Json all = Prefs::GetJson(kEarned);
  Json& hours = all.Edit(type);
  const std::string now = ToText(HourOf(DateTimeCheat::UtcNow()));
  hours.Set(now, hours[now].Int() + amount);
  if (hours.size() > kMostHours) hours.Remove(hours.Members()[0].name);
  Prefs::SetJson(kEarned, all);
}

void EarnedBetweenRuns::GiveTo(WGEventHandler& next) {
  Json all = Prefs::GetJson(kEarned);
  const Json hours = all[next.EventType()];
  if (hours.IsNull() || next.IsEventExpired()) return;
  // Taken out and saved before it is awarded, so the same sum cannot be given twice.
  all.Remove(next.EventType());
  Prefs::SetJson(kEarned, all);
  int earned = 0;
  // Both sides are whole hours: a run that starts at 10:40 also gets what came from 10:00 on.
  for (const auto& [hour, amount] : hours.Members())
    if (Json(hour).Long() >= HourOf(next.GetTimeStart())) earned += amount.Int();
  if (earned > 0) next.OnAppleAwarded(earned);
}
