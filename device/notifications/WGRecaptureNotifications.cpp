/*
 * Restores the list of reminders already sent and chooses the next one from it. A type is a
 * candidate if its condition holds now; unsent candidates are drawn at random, and the saved order
 * matters only once none is left.
 */
#include "device/notifications/WGRecaptureNotifications.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "ui/menus/DailyChallengeShortcut.h"

#include <algorithm>

using enum WGRecaptureNotifications::RecaptureType;

static const GameManager<WGRecaptureNotifications> recaptureNotificationsManager(
    kAllGames, "RecaptureNotifications", 81);

void WGRecaptureNotifications::OnCreated() {
  if (CompanyDevices::CompanyDevice())
    Log::Info(Format("WGRecaptureNotifications Enabled IsFirstDay: {0}", IsFirstDay()));
  const Json stored = Prefs::GetJson(SENT_NOTIF);
  for (const Json& type : stored) sentNotif.push_back(static_cast<RecaptureType>(type.Int(-1)));
}

// Counts a full day from creation, not a calendar day: an account made on Monday at 10:00 UTC is
// in its first day until Tuesday at 10:00.
bool WGRecaptureNotifications::IsFirstDay() {
  return App::Player()->created_at.AddDays(1) > DateTimeCheat::UtcNow();
}

bool WGRecaptureNotifications::CanShowNotif(RecaptureType type) {
  switch (type) {
    case DAILY_BONUS:
      return hooks().dailyBonusAvailable();
    case DAILY_CHALLENGE:
      return DailyChallengeHooks::Get().now().due;
    case GET_HARDER:
      return hooks().levelCompletedFast();
    case IQ:
    case NEW_PUZZLES:
      return true;
  }
  // Reached by a saved number outside the five types, since OnCreated() casts without a check.
  return false;
}

WGRecaptureNotifications::RecaptureType WGRecaptureNotifications::GetRandonNotif() {
  std::vector<RecaptureType> fresh;
  for (const RecaptureType type : {DAILY_BONUS, DAILY_CHALLENGE, IQ, NEW_PUZZLES, GET_HARDER})
    if (CanShowNotif(type) && std::ranges::count(sentNotif, type) == 0) fresh.push_back(type);
  if (!fresh.empty()) return Random().Pick(fresh);

  // If nothing is fresh, IQ must already be in the list, so the search finds an entry.
  const auto first = std::ranges::find_if(sentNotif, CanShowNotif);  // IQ always holds
  const RecaptureType type = *first;
  sentNotif.erase(first);
  return type;
}
