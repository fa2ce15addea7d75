#include "features/daily/WGDailyChallengeManagerHelper.h"

#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "engine/data/Text.h"

using Helper = WGDailyChallengeManagerHelper;

static DateTime TodayAt(int hour) {
  return DateTimeCheat::Today() + TimeSpan::FromHours(hour);
}

bool Helper::MorningChallengeAvailableNow() {
  return DateTimeCheat::Now().hour() < MORNING_MAX_HOUR;
}

DateTime Helper::MorningBeginTime() {
  return TodayAt(MORNING_MIN_HOUR);
}

DateTime Helper::EveningBeginTime() {
  return TodayAt(EVENING_MIN_HOUR);
}

DateTime Helper::EveningEndTime() {
  return TodayAt(EVENING_MAX_HOUR);
}

DateTime Helper::OpenWindowEndTime() {
  return MorningChallengeAvailableNow() ? EveningBeginTime() : EveningEndTime();
}

TimeSpan Helper::GetTimeSpanToNextChallenge() {
  return OpenWindowEndTime() - DateTimeCheat::Now();
}

DateTime Helper::WeekBeginTime() {
  const DateTime today = DateTimeCheat::Today();
  return today.AddDays(-static_cast<int>(today.dayOfWeek()));
}

DateTime Helper::MonthBeginTime() {
  const DateTime today = DateTimeCheat::Today();
  return {today.year(), today.month(), 1};
}

std::string Helper::GetLocMorningChallenge() {
  return Localization::Localize("morning_challenge_upper", "MORNING CHALLENGE");
}

std::string Helper::GetLocEveningChallenge() {
  return Localization::Localize("evening_challenge_upper", "EVENING CHALLENGE");
}

std::string Helper::GetLocMonth(int month) {
  const std::string key = ToLower(DateNames::English().months[month - 1]);
  return ToUpper(Localization::Localize(key, key));
}
