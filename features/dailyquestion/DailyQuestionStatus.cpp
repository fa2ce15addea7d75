#include "features/dailyquestion/DailyQuestionStatus.h"

#include "app/support/DateTimeCheat.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "engine/data/Clock.h"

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

bool DailyQuestionStatus::PlayedToday() const {
  return LastFinishedTime.date() >= DateTimeCheat::Today();
}

void DailyQuestionStatus::Begin() {
  LastFinishedTime = DateTimeCheat::Today();
  playing = true;
  SaveToJSON();
}

void DailyQuestionStatus::LoadFromJSON() {
  const Json stored = ReadKey(PREF_QZR_QOTD_STATUS);
  if (DateTime day; FromText(stored[KEY_LAST_FINISHED_TIME].Text(), day)) LastFinishedTime = day;
  Read(stored);
}

void DailyQuestionStatus::SaveToJSON() {
  Json stored;
  stored.Set(KEY_LAST_FINISHED_TIME, ToText(LastFinishedTime));
  Write(stored);
  WriteKey(PREF_QZR_QOTD_STATUS, stored);
}
