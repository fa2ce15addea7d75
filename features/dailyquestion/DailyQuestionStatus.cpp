/*
 * Decides whether today's question is still open, and keeps its record and its reminder. Two
 * limits work together: the local date of the last start, and usedUpTo, a mark in UTC that moves
 * on with each new day's start. PlayedToday tests both; Begin asks it, then moves them and saves.
 */
#include "features/dailyquestion/DailyQuestionStatus.h"

#include "app/player/JoinedSetting.h"
#include "app/timing/TrueTime.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"

#include <algorithm>
#include <tuple>

static constexpr auto kReminder = NotificationType::QZR_QUESTION_OF_THE_DAY;

// Of two devices that were played on one day, the one on which he got further counts.
static auto HowFar(const Json& status) {
  DateTime begun;
  FromText(status[DailyQuestionStatus::KEY_LAST_FINISHED_TIME].Text(), begun);
  return std::tuple(Clock::ToLocal(begun).date(), status["qotd_prog"].Int(), begun);
}
// The local date is compared first, then progress, then the start: on one day progress 5 beats 3
// even if it began earlier. A full tie keeps the own record.
static const JoinedSetting lastRun(DailyQuestionStatus::PREF_QZR_QOTD_STATUS,
                                   [](const Json& own, const Json& other) {
                                     return HowFar(own) < HowFar(other) ? other : own;
                                   });

DESCRIBE(DailyQuestionStatus) {
  Field(Described::KEY_LAST_FINISHED_TIME, &Described::LastFinishedTime);
  Field(Described::KEY_USED_UP_TO, &Described::usedUpTo);
}

DateTime DailyQuestionStatus::ReminderTime() {
  return DateTimeCheat::Today() + TimeSpan::FromHours(16);
}

void DailyQuestionStatus::Remind(DateTime localTime, std::string title, std::string message,
                                 std::string_view trackedAs) {
  LocalNotificationsPlugin::PostNotification(kReminder, Clock::ToUtc(localTime), std::move(title),
                                             std::move(message),
                                             Json().Set("notification_type", trackedAs));
}

void DailyQuestionStatus::CancelReminder() {
  LocalNotificationsPlugin::KillNotification(kReminder);
}

bool DailyQuestionStatus::PlayedToday() {
  const DateTime now = DateTimeCheat::UtcNow();
  if (TrueTime::MendKept(LastFinishedTime)) SaveToJSON();
  // Begin adds a day only while the mark is at most one day ahead, so two days is the furthest it
  // gets.
  TrueTime::MendKept(usedUpTo, now.AddDays(2));
  return Clock::ToLocal(LastFinishedTime).date() >= DateTimeCheat::Today() ||
         usedUpTo > now.AddDays(1);
}

void DailyQuestionStatus::Begin() {
  const DateTime now = DateTimeCheat::UtcNow();
  // This must come before LastFinishedTime changes, or the day would already count as played. A
  // mark 20 hours ahead moves to 44, which uses up the next date too; one long past moves to now,
  // so missed days are not saved up.
  if (!PlayedToday()) usedUpTo = std::max(usedUpTo.AddDays(1), now);
  LastFinishedTime = now;
  playing = true;
  SaveToJSON();
}

void DailyQuestionStatus::LoadFromJSON() {
  EventProgression::LoadFromJSON();
  // Once only the day was kept, as a local midnight.
  if (LastFinishedTime == LastFinishedTime.date())
    LastFinishedTime = Clock::ToUtc(LastFinishedTime);
}
