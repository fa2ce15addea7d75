#include "features/dailyquestion/DailyQuestionStatus.h"

#include "app/timing/TrueTime.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"

#include <algorithm>

static constexpr auto kReminder = NotificationType::QZR_QUESTION_OF_THE_DAY;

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
  TrueTime::MendKept(usedUpTo_, now.AddDays(2));
  return Clock::ToLocal(LastFinishedTime).date() >= DateTimeCheat::Today() ||
         usedUpTo_ > now.AddDays(1);
}

void DailyQuestionStatus::Begin() {
  const DateTime now = DateTimeCheat::UtcNow();
  if (!PlayedToday()) usedUpTo_ = std::max(usedUpTo_.AddDays(1), now);
  LastFinishedTime = now;
  playing = true;
  SaveToJSON();
}

void DailyQuestionStatus::LoadFromJSON() {
  const Json stored = ReadKey(PREF_QZR_QOTD_STATUS);
  if (DateTime time; FromText(stored[KEY_LAST_FINISHED_TIME].Text(), time))
    // Once only the day was kept, as a local midnight.
    LastFinishedTime = time == time.date() ? Clock::ToUtc(time) : time;
  FromText(stored[KEY_USED_UP_TO].Text(), usedUpTo_);
  Read(stored);
}

void DailyQuestionStatus::SaveToJSON() {
  Json stored;
  stored.Set(KEY_LAST_FINISHED_TIME, ToText(LastFinishedTime))
      .Set(KEY_USED_UP_TO, ToText(usedUpTo_));
  Write(stored);
  WriteKey(PREF_QZR_QOTD_STATUS, stored);
}
