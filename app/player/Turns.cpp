/*
 * Keeps names with day numbers in a JSON object whose order is that of the last turns, so a name's
 * position tells who came later, even within one day.
 */
#include "app/player/Turns.h"

#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <limits>

static int Today() {
  return static_cast<int>((DateTimeCheat::Today() - DateTime()).totalDays());
}

int Turns::Last(std::string_view name) const {
  const Json taken = Prefs::GetJson(key_);
  const auto place = std::ranges::find(taken.Members(), name, &JsonMember::name);
  return place == taken.Members().end() ? -1 : static_cast<int>(place - taken.Members().begin());
}

// A day that is still to come was noted by a wrong clock.
int Turns::DaysSince(std::string_view name) const {
  // A name without an entry counts from day 0, which gives a large number.
  const int days = Today() - Prefs::GetJson(key_)[name].Int();
  return days < 0 ? std::numeric_limits<int>::max() : days;
}

std::string Turns::Latest() const {
  const Json taken = Prefs::GetJson(key_);
  return taken.empty() ? "" : taken.Members().back().name;
}

void Turns::Take(std::string_view name) const {
  Json taken = Prefs::GetJson(key_);
  // Taken out first so that it comes in again at the end, where Last and Latest expect the newest.
  taken.Remove(name);
  Prefs::SetJson(key_, taken.Set(name, Today()));
}
