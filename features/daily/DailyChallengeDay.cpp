/*
 * Works out from the clock which of the day's two challenges is open, and keeps the saved status,
 * today's progress and the month's history in step with it. BeginDay loads the saves and starts a
 * tick each second, which leads to CheckAndHandleRollover when the open window has changed. A
 * finished level enters through UpdateMonthHistory, a server reply through UpdateDataFromServer.
 * While a challenge is being played no rollover is handled, so the day and window it was chosen
 * for stay valid until it ends.
 */
#include "features/daily/DailyChallengeDay.h"

#include "app/due/SettledIds.h"
#include "app/player/Prefs.h"
#include "app/support/D.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "features/daily/WGDailyChallengeManagerHelper.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <cmath>

// By name, as all else about a day goes when the date changes: in another time zone and back, it is
// the same day twice.
static const SettledIds finishedChallenges("dc_finished", 10);

static std::string TodaysChallenge(bool morning) {
  return DailyChallengeGameLevel::ChallengeOf(DateTimeCheat::Today().day(), morning);
}

static bool MorningIsOpen() {
  return WGDailyChallengeManagerHelper::MorningChallengeAvailableNow();
}

// ---- what is open, and what is played ----

bool DailyChallengeDay::IsToday(int day) {
  return day == DateTimeCheat::Today().day();
}

bool DailyChallengeDay::IsOpenNow(int day, bool morning) {
  return IsToday(day) && morning == MorningIsOpen();
}

bool DailyChallengeDay::IsPlayingValid() const {
  return Status.playingMonth == DateTimeCheat::Today().month();
}

bool DailyChallengeDay::PlayingCurrentWeek() const {
  const DateTime today = DateTimeCheat::Today();
  // Turns the day played into a date: on the 15th, day 12 gives today minus 3 days, which must not
  // lie before the beginning of the week.
  return IsPlayingValid() && today.AddDays(DayPlayed() - today.day()) >=
                                 WGDailyChallengeManagerHelper::WeekBeginTime(today);
}

int DailyChallengeDay::DayPlayed() const {
  // -1 means that no day was chosen.
  return Status.playingDay == -1 ? Status.today : Status.playingDay;
}

DailyChallengeSimplifiedLevel& DailyChallengeDay::OpenChallenge() {
  return TodaysProgress.Challenge(MorningIsOpen());
}

bool DailyChallengeDay::IsOpenChallengeFinished() const {
  // The list of names comes first because it holds whatever the saved status says. The saves below
  // count only if they belong to this day and this window.
  if (finishedChallenges.Has(TodaysChallenge(MorningIsOpen()))) return true;
  if (IsDayRollover() || IsChallengeDifferent()) return false;
  // Some saves have it under a key of its own.
  return DailyChallengeLastPlayedLevel::Kept(true).done ||
         Prefs::GetInt("DailyChallengeFinished") == 1;
}

int DailyChallengeDay::GetMatchingDayDistance() const {
  // Walks back from yesterday to the first day short of 2 × 3 = 6 stars. On the 10th, with 6 stars
  // on the 9th and 5 on the 8th, the result is 8 - 10 = -2. On the 1st there is nothing to walk,
  // so it is 0.
  for (int day = Status.todayOnCalendar - 1; day >= 1; --day) {
    const DailyChallenge_DayProgress best = MonthHistory.Day(day);
    if (best.stars_m + best.stars_e < 2 * REQUIRED_STARS) return day - Status.todayOnCalendar;
  }
  return 0;
}

// ---- noon and midnight ----

static double TodayAsNumber() {
  return (DateTimeCheat::Today() - DateTime(1899, 12, 30)).totalDays();
}

bool DailyChallengeDay::IsDayRollover() const {
  constexpr double EPSILON = 0;  // whole days are exact
  // The absolute difference makes a clock that was set back count as a new day too.
  return std::abs(Status.oa_date - TodayAsNumber()) > EPSILON;
}

bool DailyChallengeDay::IsChallengeDifferent() const {
  return DailyChallengeLastPlayedLevel::Kept(MorningIsOpen()).isMorning != MorningIsOpen();
}

void DailyChallengeDay::BeginDay() {
  Status = DailyChallengeStatus(MorningIsOpen());
  Status.Load();
  TodaysProgress.Load();
  self().Every(1, "clock", {&self(), [this] { FollowTheClock(); }});
}

// For a game that stays open over noon or midnight.
void DailyChallengeDay::FollowTheClock() {
  // windowEnd_ is stored only once CheckAndHandleRollover gets past its first check. While a
  // challenge is played or the true time is unknown, the two stay different and each tick tries
  // again.
  if (FeatureAvailable() && windowEnd_ != WGDailyChallengeManagerHelper::OpenWindowEndTime())
    CheckAndHandleRollover();
}

void DailyChallengeDay::CheckAndHandleRollover() {
  if (PlayingMorning || PlayingEvening || !TrueTime::IsKnown()) return;
  windowEnd_ = WGDailyChallengeManagerHelper::OpenWindowEndTime();
  // The day is tested first, as its handling also discards the stored level and so covers a change
  // of window.
  if (IsDayRollover())
    HandleDayRollover();
  else if (IsChallengeDifferent())
    HandleChallengeSwitch();
  else
    return;
  TellOfChange();
}

void DailyChallengeDay::HandleDayRollover() {
  DailyChallengeGameLevel::EndOtherMonths();
  Status = DailyChallengeStatus(MorningIsOpen());
  Status.oa_date = TodayAsNumber();
  TodaysProgress = {};
  // Rebuilt from the names, so that coming back to a day by way of another time zone does not
  // reopen what was finished.
  for (const bool morning : {true, false})
    TodaysProgress.Challenge(morning).done = finishedChallenges.Has(TodaysChallenge(morning));
  TodaysProgress.Save();
  // Needs the new Status, whose day it writes into the last played level, and has to come before
  // Status is saved.
  DiscardStoredLevel();
  Status.Save();
  ForgetPastDays();
  AskAgain();
}

void DailyChallengeDay::HandleChallengeSwitch() {
  D::LogS("WGDailyChallengeManager.HandleChallengeSwitch()");
  DiscardStoredLevel();
}

// The window that is open now begins afresh.
void DailyChallengeDay::DiscardStoredLevel() {
  PlayingLevel::CompleteLevel(GameplayMode::DailyChallenges);
  TodaysProgress.currentLevel = DailyChallengeGameLevel();
  TodaysProgress.currentLevel.Delete();
  // The record now names the open window, so IsChallengeDifferent sees no further change.
  Status.lastPlayedLevel = {Status.today, MorningIsOpen(), "1", 0, 0, false, true};
  Status.lastPlayedLevel.Save();
}

std::shared_ptr<GameLevel> DailyChallengeDay::UnfinishedLevel() {
  const std::shared_ptr<GameLevel> level = PlayingLevel::GetCurrentDailyChallengeLevel();
  return level && !level->completed ? level : nullptr;
}

// ---- stars ----

void DailyChallengeDay::UpdateMonthHistory(const DailyChallengeGameLevel& finished) {
  // Reset first, so that the early return below does not leave the gain of an earlier level.
  RecentStarGained = 0;
  const int day = DayPlayed();
  if (!IsPlayingValid()) {  // the calendar of its month is over
    DailyChallengeGameLevel::EndOtherMonths();
    // Only the improvement counts: 3 stars after an earlier 1 add 2 for life, an equal or worse
    // result adds nothing.
    const int gain = finished.stars - MonthHistory.Day(day).of(PlayingMorning);
    if (gain > 0) WinForLife(finished.challenge, gain);
    return;
  }
  finishedChallenges.Add(DailyChallengeGameLevel::ChallengeOf(day, PlayingMorning));
  // A missed day may have been played; that must not touch today's progress.
  if (IsToday(day)) {
    DailyChallengeSimplifiedLevel& challenge = TodaysProgress.Challenge(PlayingMorning);
    challenge.done = true;
    challenge.stars = std::max(challenge.stars, finished.stars);
    challenge.Save();
  }
  Win(day, PlayingMorning, finished.stars);
}

bool DailyChallengeDay::UpdateDataFromServer(const Json& reply) {
  if (!ReadHistories(reply)) return false;
  // After a rollover that is not handled yet, TodaysProgress still belongs to the old day and must
  // not be merged into the new one.
  if (!IsDayRollover()) MergeToday();
  KeepWon();
  return true;
}

// The better of what device and server know counts on both.
void DailyChallengeDay::MergeToday() {
  for (const bool morning : {true, false}) {
    DailyChallengeSimplifiedLevel& challenge = TodaysProgress.Challenge(morning);
    // The device's stars go into the history first and the result is read back: 2 here and 3 on
    // the server end as 3 in both. `done` is only ever added, so a challenge finished without
    // stars stays finished.
    Book(Status.today, morning, challenge.stars);
    challenge.stars = MonthHistory.Day(Status.today).of(morning);
    challenge.done |= challenge.stars > 0;
    challenge.Save();
  }

  // It may have been finished on another device, or before this one lost its save.
  const DailyChallengeSimplifiedLevel& open = OpenChallenge();
  // Writes the record only for a finished challenge that this device does not know as such. A
  // level still in progress, or a record of the other window awaiting its switch, is left alone.
  if (!open.done || UnfinishedLevel() || IsChallengeDifferent() || IsOpenChallengeFinished())
    return;
  DailyChallengeLastPlayedLevel(Status.today, open.isMorning, "1", open.stars, 0, true, true)
      .Save();
}
