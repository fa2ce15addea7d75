/*
 * Plays the part of a phone's notification service with two entries in the settings store: the
 * schedule as a JSON list and the data of the last tap. The plugin's functions post and cancel,
 * while scripts read the schedule and tap. Each change reads the whole list, alters a copy and
 * hands it to Keep, which alone writes it back. Tap leaves its data for TakeTapped.
 */
#include "platform/NotificationTray.h"

#include "engine/data/Clock.h"
#include "engine/play/Settings.h"
#include "platform/NativePlugin.h"

#include <algorithm>
#include <cmath>

using Arguments = NativePlugin::Arguments;

// In the save and not in a file of its own: every word that is found moves a notification, and so
// that costs no second wait for the disk.
static constexpr std::string_view kStored = "desktop_notifications";
static constexpr std::string_view kTapped = "desktop_notification_tapped";
static constexpr size_t kMost = 64;  // as on a phone; the oldest go

static DateTime TimeOf(const Json& entry) {
  DateTime time;
  FromText(entry["at"].Text(), time);
  return time;
}

std::vector<Json> NotificationTray::Schedule() {
  const Json stored = Json::Parse(Settings::store().GetText(kStored)).value_or(Json());
  return {stored.begin(), stored.end()};
}

// Returns null, so that a plugin function can end with it. Of 70 entries the loop starts at 6 and
// drops the six earliest; the min keeps the unsigned subtraction from wrapping when there are
// fewer than 64.
static Json Keep(std::vector<Json> schedule) {
  std::ranges::stable_sort(schedule, {}, TimeOf);
  Json stored = Json::EmptyArray();
  for (size_t i = schedule.size() - std::min(schedule.size(), kMost); i < schedule.size(); ++i)
    stored.Add(schedule[i]);
  Settings::store().SetText(kStored, stored.Write());
  return {};
}

void NotificationTray::Tap(const Json& entry) {
  // Written before the search, so the game finds the data even when the entry has left the
  // schedule.
  Settings::store().SetText(kTapped, entry["data"].Write());
  std::vector<Json> schedule = Schedule();
  const auto found = std::ranges::find(schedule, entry);
  if (found == schedule.end()) return;
  if (const int interval = entry["interval"].Int(); interval > 0) {
    const double late = std::max(0.0, (Clock::deviceNow() - TimeOf(entry)).totalSeconds());
    // Adds whole intervals until the time lies ahead: with 3600 and a tap 9000 seconds late,
    // floor(2.5) + 1 makes 3 turns, which is 1800 seconds from now. A tap ahead of time counts as
    // 0 late and moves the entry by one turn.
    const double turns = std::floor(late / interval) + 1;
    found->Set("at", ToText(TimeOf(entry) + TimeSpan::FromSeconds(turns * interval)));
  } else {
    schedule.erase(found);
  }
  Keep(schedule);
}

Json NotificationTray::Tapped() {
  return Json::Parse(Settings::store().GetText(kTapped)).value_or(Json());
}

Json NotificationTray::TakeTapped() {
  const Json data = Tapped();
  Settings::store().Remove(kTapped);
  return data;
}

// ---- the plugin ----

static Json Post(const Arguments& arguments) {
  enum { kType, kTitle, kMessage, kSeconds, kWithInterval, kInterval, kData, kImage, kPriority };
  // The game has cut its seconds down; rounding up here makes 12:00 of 11:59:59.
  const int64_t now = (Clock::deviceNow().unixMilliseconds() + 999) / 1000;
  // At 10:00:00.4 a wish for 12:00 arrives as 7199 seconds; now was rounded up to 10:00:01, and
  // the sum is 12:00:00.
  const int64_t at = now + arguments.at(kSeconds).Long();
  std::vector<Json> schedule = NotificationTray::Schedule();
  schedule.push_back(
      Json()
          .Set("id", arguments.at(kType).Int())
          .Set("at", ToText(DateTime::FromUnixSeconds(at)))
          .Set("title", arguments.at(kTitle))
          .Set("message", arguments.at(kMessage))
          .Set("interval", arguments.at(kWithInterval).Bool() ? arguments.at(kInterval).Int() : 0)
          .Set("data", Json::Parse(arguments.at(kData).Text()).value_or(Json::EmptyObject()))
          .Set("image", arguments.at(kImage))
          .Set("priority", arguments.at(kPriority).Int()));
  // Entries of the same type stand side by side; Cancel takes out all of them at once.
  return Keep(schedule);
}

static Json Cancel(const Arguments& arguments) {
  const int type = arguments.at(0).Int();
  std::vector<Json> schedule = NotificationTray::Schedule();
  if (std::erase_if(schedule, [type](const Json& entry) { return entry["id"].Int() == type; }))
    Keep(schedule);
  return {};
}

// No buttons are shown that would need texts, and nothing needs switching on.
static Json Nothing(const Arguments&) {
  return {};
}

static const NativePlugin trayPlugin("LocalNotificationsPlugin",
                                     {{"initLocText", Nothing},
                                      {"postNotification", Post},
                                      {"cancelNotification", Cancel},
                                      {"disableNotifications",
                                       [](const Arguments&) { return Keep({}); }},
                                      {"enableNotifications", Nothing}});
