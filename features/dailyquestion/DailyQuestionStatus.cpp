#include "features/dailyquestion/DailyQuestionStatus.h"

#include "app/support/DateTimeCheat.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"

using This = DailyQuestionStatus;

static constexpr auto kReminder = NotificationType::QZR_QUESTION_OF_THE_DAY;

DateTime This::ReminderTime() {
  return DateTimeCheat::Today() + TimeSpan::FromHours(16);
}

void This::Remind(DateTime localTime, std::string title, std::string message,
                  std::string_view trackedAs) {
  LocalNotificationsPlugin::PostNotification(kReminder, Clock::ToUtc(localTime), std::move(title),
                                             std::move(message),
                                             Json().Set("notification_type", trackedAs));
}

void This::CancelReminder() {
  LocalNotificationsPlugin::KillNotification(kReminder);
}

bool This::PlayedToday() const {
  return LastFinishedTime.date() >= DateTimeCheat::Today();
}

void This::Begin() {
  LastFinishedTime = DateTimeCheat::Today();
  playing = true;
  SaveToJSON();
}

void This::LoadFromJSON() {
  const Json stored = ReadKey(PREF_QZR_QOTD_STATUS);
  if (DateTime day; FromText(stored[KEY_LAST_FINISHED_TIME].Text(), day)) LastFinishedTime = day;
  Read(stored);
}

void This::SaveToJSON() {
  Json stored;
  stored.Set(KEY_LAST_FINISHED_TIME, ToText(LastFinishedTime));
  Write(stored);
  WriteKey(PREF_QZR_QOTD_STATUS, stored);
}
