/*
 * Keeps the best stars of each half day, with a total that Raise moves by the gain alone; Read
 * starts anew and goes through Raise too.
 */
#include "features/daily/DailyChallengeHistory.h"

#include "engine/data/Json.h"

DailyChallenge_DayProgress DailyChallengeHistory::Day(int day) const {
  const auto found = progress.find(ToText(day));
  return found == progress.end() ? DailyChallenge_DayProgress() : found->second;
}

int DailyChallengeHistory::Raise(int day, bool morning, int toStars) {
  const int gain = toStars - Day(day).of(morning);
  // With 2 stars kept, 3 adds 1, while 2 adds nothing and creates no entry.
  if (gain <= 0) return 0;
  DailyChallenge_DayProgress& best = progress[ToText(day)];
  (morning ? best.stars_m : best.stars_e) = toStars;
  stars += gain;
  return gain;
}

void DailyChallengeHistory::Read(const Json& days) {
  *this = {};
  for (const auto& [key, best] : days.Members()) {
    int day = 0;
    if (!FromText(key, day)) continue;
    Raise(day, true, best["m"].Int());
    Raise(day, false, best["e"].Int());
  }
}
