/*
 * Works out on which day after the install the player is here, and sends the events that belong to
 * that day. OnDeferredReady first brings the streak of daily visits up to date and then runs the
 * reports, since ReportReturn compares the start of the streak with the install day. Marks in
 * Prefs keep an event from going out twice on this device.
 */
#include "net/tracking/WGSerialTracker.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/ZareRir.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "engine/scene/Type.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

#include <cmath>

DESCRIBE(WGSerialTracker, Component) {
  FUNCTIONS(OnDeferredReady);
}
static const SceneManager<WGSerialTracker> serialTrackerManager(kAllGames, "WGSerialTracker",
                                                                SceneType::Bootstrap, 90);

// The first of the days on which the player came without a gap, and from when on a visit counts as
// the next day.
static StoredSetting<DateTime> streakStart("ChallengeTrackerLoginStart"),
    streakNext("ChallengeTrackerLoginNext");

void WGSerialTracker::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, ZareRir::ON_DEFERRED_READY);
}

void WGSerialTracker::resetData() {
  if (!CompanyDevices::CompanyDevice()) return;
  streakStart = DateTime();
  streakNext = DateTime();
}

void WGSerialTracker::debugLoginDayAdvance() {
  if (!CompanyDevices::CompanyDevice()) return;
  // Moving both stamps back has the same effect on the streak as a day going by. The install date
  // stays, so InstallDay does not move along.
  streakStart = streakStart.get().AddDays(-1);
  streakNext = streakNext.get().AddDays(-1);
}

static void FollowStreak() {
  const DateTime now = DateTimeCheat::UtcNow();
  DateTime start = streakStart, next = streakNext;
  TrueTime::MendKept(start);
  TrueTime::MendKept(next, now.AddDays(1));
  // Days since the next visit became due. With next at Friday 10:00, a visit on Friday at 09:00
  // changes nothing, and one at 20:00 moves next to Saturday 10:00. One on Saturday at 11:00 is
  // more than a day late and starts a new streak.
  const double late = (now - next).totalDays();
  if (late > 1) start = next = now;
  streakStart = start;
  // After a new start late is still above 1, so next moves on from now to the same time tomorrow.
  streakNext = late > 0 ? next.AddDays(1) : next;  // else it is the same day
}

// Whole days, 1.5 and 2.5 both give 2.
static int DaysSince(DateTime then) {
  // Days turn over halfway: a visit 0.6 or 1.4 days after the install is on day 1.
  return static_cast<int>(std::nearbyint((DateTimeCheat::UtcNow() - then).totalDays()));
}

static int InstallDay() {
  return DaysSince(App::Player()->created_at);
}

// True the first time only, on this device.
static bool Once(std::string_view key) {
  if (Prefs::GetInt(key) == 1) return false;
  Prefs::SetInt(key, 1);
  return true;
}

static void ReportReturn() {
  const int day = InstallDay();
  const bool isReported = day == 1 || day == 2 || day == 3 || day == 6 || day == 7 || day == 30;
  // The day is tested first, so that no mark is written for days that are not reported.
  if (!isReported || !Once(Concat("ret_d", day))) return;

  // True if the streak is as old as the install, so no day was left out.
  const bool everyDay = DaysSince(streakStart) == day;
  const std::string event = Concat("retention_d", day);
  // Day 3 with a full streak sends both "retention_d3_consecutive" and "retention_d3", with a gap
  // only the latter. Day 30 has no event for the streak.
  if (everyDay && day != 1 && day != 30) App::Tracker()->track(event + "_consecutive");
  if (everyDay || day != 1) App::Tracker()->track(event);
}

static void TrackOnDay(int day, bool reached, std::string_view event, std::string_view key) {
  // The goal is tested before Once, because Once sets the mark. A visit that falls short leaves it
  // unset, and a later one on the same day can still send the event.
  if (day == InstallDay() && reached && Once(key)) App::Tracker()->track(event);
}

// The day must match exactly, while the counts are totals: a tenth purchase on day 6 is reported
// if the player is back on day 7, but one made on day 8 is not.
void WGSerialTracker::PurchaseAndRetention() const {
  const int purchases = App::Player()->num_purchase;
  const PlayerProperties& properties = *App::Player()->properties;
  const bool subscribed =
      properties.numSubscriptionsPurchased + properties.numSubscriptionsPurchased_Silver > 0;
  TrackOnDay(1, purchases > 0, Events::PUR_RET_0101, "pur_ret_0101");
  TrackOnDay(1, subscribed, Events::D1_SUB_PURCHASE, "d1_pur_sub");
  TrackOnDay(3, subscribed, Events::D3_SUB_PURCHASE, "d3_pur_sub");
  TrackOnDay(7, purchases >= 10, Events::PUR_RET_1007, "pur_ret_1007");
}

static void PlayerLevelAndRetention() {
  const bool reached = MetaGame().PlayerLevel() >= 100;
  TrackOnDay(1, reached, Events::D1_LEVEL_100, "d1_lvl_100");
  TrackOnDay(3, reached, Events::D3_LEVEL_100, "d3_lvl_100");
}

static void AdsAndRetention() {
  const bool clicked = App::Player()->num_ad_clicks >= 10;
  const bool watched = App::Player()->properties->incentivisedVideosWatched >= 5;
  TrackOnDay(1, clicked, Events::D1_AD_CLICKED_10, "d1_ad_10");
  TrackOnDay(1, watched, Events::D1_REW_VID_05, "d1_vid_5");
  TrackOnDay(3, clicked, Events::D3_AD_CLICKED_10, "d3_ad_10");
  TrackOnDay(3, watched, Events::D3_REW_VID_05, "d3_vid_5");
}

void WGSerialTracker::OnDeferredReady() {
  FollowStreak();
  ReportReturn();
  PurchaseAndRetention();
  PlayerLevelAndRetention();
  AdsAndRetention();
}
