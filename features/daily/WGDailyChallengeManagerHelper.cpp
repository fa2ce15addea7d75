/*
 * Derives the open window, the time left in it and the beginnings of week and month from the clock
 * that DateTimeCheat gives, which may be shifted. Nothing is cached, so an answer holds only for
 * the moment of the call. Noon is the one switch: it decides which challenge is open, and the end
 * of the window and the countdown follow from that.
 */
#include "features/daily/WGDailyChallengeManagerHelper.h"

#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/data/Text.h"

// Adding the hours as a span lets hour 24 stand for the midnight that ends today.
static DateTime TodayAt(int hour) {
  return DateTimeCheat::Today() + TimeSpan::FromHours(hour);
}

bool WGDailyChallengeManagerHelper::MorningChallengeAvailableNow() {
  return DateTimeCheat::Now().hour() < MORNING_MAX_HOUR;
}

DateTime WGDailyChallengeManagerHelper::MorningBeginTime() {
  return TodayAt(MORNING_MIN_HOUR);
}

DateTime WGDailyChallengeManagerHelper::EveningBeginTime() {
  return TodayAt(EVENING_MIN_HOUR);
}

DateTime WGDailyChallengeManagerHelper::EveningEndTime() {
  return TodayAt(EVENING_MAX_HOUR);
}

DateTime WGDailyChallengeManagerHelper::OpenWindowEndTime() {
  return MorningChallengeAvailableNow() ? EveningBeginTime() : EveningEndTime();
}

// At 21:30 the window ends at 24:00, which leaves two and a half hours.
TimeSpan WGDailyChallengeManagerHelper::GetTimeSpanToNextChallenge() {
  return OpenWindowEndTime() - DateTimeCheat::Now();
}

DateTime WGDailyChallengeManagerHelper::WeekBeginTime(DateTime of) {
  // Sunday counts as 0 and is its own beginning; a Wednesday goes back three days.
  return of.date().AddDays(-static_cast<int>(of.dayOfWeek()));
}

DateTime WGDailyChallengeManagerHelper::MonthBeginTime(DateTime of) {
  return {of.year(), of.month(), 1};
}

std::string WGDailyChallengeManagerHelper::GetLocMorningChallenge() {
  return Localization::Localize("morning_challenge_upper", "MORNING CHALLENGE");
}

std::string WGDailyChallengeManagerHelper::GetLocEveningChallenge() {
  return Localization::Localize("evening_challenge_upper", "EVENING CHALLENGE");
}

std::string WGDailyChallengeManagerHelper::GetLocMonth(int month) {
  // The lower-case English name is both key and fallback: 3 gives "march", shown as "MARCH" if
  // there is no translation.
  const std::string key = ToLower(DateNames::English().months[month - 1]);
  return ToUpper(Localization::Localize(key, key));
}
