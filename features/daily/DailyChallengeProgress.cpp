/*
 * Stores the counters of the level in play, today's two results and the level played last, and
 * keeps a level that is paid for apart, by challenge, so that it can be taken up again. Save
 * copies such a level into that store while it is unfinished, LoadKept brings it back, Delete
 * drops it, and EndOtherMonths returns the price of those left from other months. The play timer
 * works by differences between clock readings: pauses are added up and taken off when the time is
 * asked for.
 */
#include "features/daily/DailyChallengeProgress.h"

#include "app/due/Paid.h"
#include "app/player/GameInPlay.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Json.h"
#include "engine/scene/World.h"
#include "features/awards/AwardController.h"
#include "words/extra/ExtraWord.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <cmath>

// ---- the level in play ----

DESCRIBE(DailyChallengeGameLevel) {
  // These names are the keys in storage, and in the entries of paid levels too, so a renamed one
  // loses what devices hold under it.
  Field("DailyChallengeCurrentStars", &Described::stars);
  Field("DailyChallengeCurrentPoints", &Described::points);
  Field("DailyChallengeProgressDefinitionsIndex", &Described::progressDefinitionsIndex);
  Field("DailyChallenge_PointerWordIndex", &Described::pointerWordIndex);
  Field("DailyChallenge_PointerLetterIndex", &Described::pointerLetterIndex);
  Field("dc_max_wd_strk", &Described::largestWordStreak);
  Field("dc_lg_pts_erd", &Described::leaguePointsEarned);
  Field("DailyChallengeHintsUsed", &Described::regularHintsUsed);
  Field("DailyChallengePickerHintsUsed", &Described::pickerHintsUsed);
  Field("DailyChallengeTimeSpent", &Described::timeSpent);
  Field("DailyChallengeSessionStarsStarting", &Described::sessionStarsStarting);
  Field("DailyChallengeStarsSavedByPet", &Described::starsSaved);
  Field("DailyChallengeRetried", &Described::isRetryLevel);
  Field("DailyChallengeInProgress", &Described::hasStartedPreviously);
  Field("DailyChallenge_PointerGG", &Described::pointerGone);
}

// By challenge.
static const GameInPlay paidLevels("dc_paid_levels", GameInPlay::In::kAnyLanguage,
                                   GameInPlay::Form::kEnciphered);

// The challenges of a month begin alike.
static std::string ThisMonth() {
  // The closing dash matters: without it January's "2024-1" would also fit "2024-12-5 morning".
  const DateTime today = DateTimeCheat::Today();
  return Concat(today.year(), "-", today.month(), "-");
}

std::string DailyChallengeGameLevel::ChallengeOf(int day, bool morning) {
  return Concat(ThisMonth(), day, morning ? " morning" : " evening");
}

bool DailyChallengeGameLevel::IsKept(std::string_view challenge) {
  return paidLevels.Read().Has(challenge);
}

bool DailyChallengeGameLevel::LoadKept() {
  const Json kept = paidLevels.Read()[challenge];
  // A level of its own, so that a missing or unreadable entry leaves gameLevel and all counters as
  // they were.
  const auto level = std::make_shared<GameLevel>();
  if (!level->FromJSON(kept["level"].Text())) return false;
  gameLevel = level;
  isPaid = true;
  price = kept["price"].Decimal();
  extraWordsFound = GameLevel::GetWords(kept["extra_words"].Text());
  // Brings back the counters, points among them, but not `found`, which has no field above.
  Decode(kept, TemplateModel::Keystash);
  return true;
}

// Payments are filed under this text, so Cost, HelpHasWon, EndOtherMonths and Delete all build it
// here to reach the same one.
static Paid CostOf(std::string_view challenge) {
  return Paid(Concat("challenge ", challenge));
}

Paid DailyChallengeGameLevel::Cost() const {
  return CostOf(challenge);
}

// Costs add up over the level: a retry for 100 and a hint for 25 make 125. Nothing is stored until
// the next Save.
void DailyChallengeGameLevel::HasCost(const Decimal& coins) {
  isPaid = true;
  price += coins;
}

void DailyChallengeGameLevel::HelpHasWon(const Decimal& worth) {
  // Never below zero: help worth 40 in a level that cost 25 leaves 0 to give back, not -15.
  price = std::max(price - worth, Decimal());
  CostOf(challenge).HasWon({worth});
  Save();
}

// Writes the whole entry anew in place of the challenge's former one. Needs gameLevel, which Save
// checks first.
static void Keep(const DailyChallengeGameLevel& level) {
  const Prefs::Words extra = Prefs::GetExtraWordsEvents(ExtraWord::GAMETYPE_DAILY_CHALLENGE);
  Json kept = Json()
                  .Set("level", level.gameLevel->ToJSON())
                  .Set("price", level.price)
                  .Set("extra_words", Join(extra, "|"));
  level.EncodeIntoDictionary(kept, EncodableModel::TemplateModel::Keystash);
  paidLevels.Keep(paidLevels.Read().Set(level.challenge, kept).Write());
}

void DailyChallengeGameLevel::EndOtherMonths() {
  const std::string thisMonth = ThisMonth();
  const Json kept = paidLevels.Read();
  // Entries are removed from a copy, because the loop still walks over `kept`.
  Json left = kept;
  for (const auto& [challenge, level] : kept.Members()) {
    if (challenge.starts_with(thisMonth)) continue;
    left.Remove(challenge);
    const Decimal price = level["price"].Decimal();
    CostOf(challenge).GiveBack({price});
    // A level whose price was used up by help is dropped as well, but without a message.
    if (price <= 0) continue;
    AwardController::Tell(
        Localization::Localize("daily_challenge_upper", "DAILY CHALLENGE"),
        Format(Localization::Localize("dc_month_over",
                                      "The month has ended. You get back the {0} coins you paid "
                                      "for one of its challenges."),
               AmountText(price)),
        Concat("back for ", challenge));
  }
  paidLevels.Keep(left.Write());
}

void DailyChallengeGameLevel::Save() {
  // A completed level is not written again, so a Save after its end cannot put back the entry that
  // Delete removed.
  if (isPaid && !challenge.empty() && gameLevel && !gameLevel->completed) Keep(*this);
  // The flag counts only from here on: a level that is not persistent still gets its paid copy
  // above.
  if (!persistent) return;
  if (gameLevel && !gameLevel->word.empty())
    PlayingLevel::SetLevel(GameplayMode::DailyChallenges, gameLevel);
  Progression::Save();
}

// The store is written only if it had an entry. Paid is told End, not GiveBack as when the month
// is over.
void DailyChallengeGameLevel::Delete() {
  if (Json kept = paidLevels.Read(); kept.Remove(challenge)) paidLevels.Keep(kept.Write());
  CostOf(challenge).End();
  if (persistent) Progression::Delete();
}

void DailyChallengeGameLevel::ResetPointer() {
  pointerGone = false;
  pointerWordIndex = pointerLetterIndex = -1;
  Save();
}

static int RunningSeconds() {
  return static_cast<int>(std::lround(Time::realNow()));
}

static void RestartTimer(DailyChallengeGameLevel& level) {
  // Both starts are set, so that a pause under way counts only from now on; the part before it is
  // settled already.
  level.challengeStartTime = level.sessionLoseFocusStartTime = RunningSeconds();
  level.timerBeginCheatSeconds = DateTimeCheat::Seconds();
  level.sessionLoseFocusTime = 0;
}

void DailyChallengeGameLevel::ResetSessionTracking() {
  RestartTimer(*this);
  sessionStarsStarting = stars;
}

// Pause and focus both tell of the same absence.
void DailyChallengeGameLevel::PauseTimer() {
  // Only the first of the two notices sets the start; the second would shorten the absence.
  if (!std::exchange(isPaused, true)) sessionLoseFocusStartTime = RunningSeconds();
}

void DailyChallengeGameLevel::ResumeTimer() {
  if (std::exchange(isPaused, false))
    sessionLoseFocusTime += RunningSeconds() - sessionLoseFocusStartTime;
}

// Started at 100, paused from 130 to 150 and asked at 160, this adds 160 - 100 - 20 = 40. During a
// pause the count stops where the pause began. The timer then restarts, so the next call adds only
// what has passed since.
int DailyChallengeGameLevel::GetTimeSpent() {
  const int until = isPaused ? sessionLoseFocusStartTime : RunningSeconds();
  // A cheat clock moved forward during the play counts as time played; one moved back counts as 0.
  const int skipped = std::max(0, DateTimeCheat::Seconds() - timerBeginCheatSeconds);
  timeSpent += until + skipped - challengeStartTime - sessionLoseFocusTime;
  RestartTimer(*this);
  return timeSpent;
}

// Needs gameLevel. Asking for the time also adds it to timeSpent and restarts the timer, so this
// call changes the level.
Json DailyChallengeGameLevel::TrackingFacts(bool complete) {
  const std::string word = gameLevel->baseWord();
  Json facts;
  facts.Set("date", KVQDateTime::SerializeInvariant(DateTimeCheat::Now()));
  facts.Set("word", word).Set("# of Letters", LetterCount(word));
  facts.Set("Hints Used", regularHintsUsed).Set("Hints Used Picker", pickerHintsUsed);
  if (complete) facts.Set("Stars Earned", stars);
  facts.Set("Retry", isRetryLevel).Set("Challenge Complete", complete);
  if (persistent) facts.Set("Challenge Resumed", challengeResumed);
  // There is a point for each word in `found`, and only the points are stored.
  facts.Set("Remaining Words", gameLevel->actualWordCount - points);
  facts.Set("Time Spent", GetTimeSpent()).Set("Stars Starting", sessionStarsStarting);
  if (complete) {
    facts.Set("Largest Word Streak", largestWordStreak);
    facts.Set("League Points Earned", leaguePointsEarned);
  } else {
    facts.Set("Stars Ending", stars);
  }
  return facts.Set("Stars Saved", starsSaved);
}

// ---- today's two ----

static std::string_view StarsKey(bool morning) {
  // Saves already hold these exact spellings; with any other, earlier stars would not be found.
  return morning ? "DailyChallengemMorningStars" : "DailyChallengeEveningStars";
}

static std::string_view DoneKey(bool morning) {
  return morning ? "DailyChallengeMorningFinished" : "DailyChallengeEveningFinished";
}

void DailyChallengeSimplifiedLevel::Load() {
  stars = Prefs::GetInt(StarsKey(isMorning));
  done = Prefs::GetInt(DoneKey(isMorning)) == 1;
}

void DailyChallengeSimplifiedLevel::Save() {
  Prefs::SetInt(StarsKey(isMorning), stars);
  Prefs::SetInt(DoneKey(isMorning), done);
}

// Either of the two clears the keys of both, while stars and done in memory stay as they are.
void DailyChallengeSimplifiedLevel::Delete() {
  for (const bool morning : {true, false}) {
    Prefs::DeleteKey(StarsKey(morning));
    Prefs::DeleteKey(DoneKey(morning));
  }
}

void DailyChallengeProgress::Load() {
  morningChallenge.Load();
  eveningChallenge.Load();
  currentLevel.Load();
}

void DailyChallengeProgress::Save() {
  morningChallenge.Save();
  eveningChallenge.Save();
  currentLevel.Save();
}

void DailyChallengeProgress::Delete() {
  morningChallenge.Delete();
  eveningChallenge.Delete();
  currentLevel.Delete();
}

// ---- the level played last ----

static constexpr std::string_view kLastPlayed = "DC_last_played_lvl";

DESCRIBE(DailyChallengeLastPlayedLevel) {
  FIELDS(day, isMorning, levelId, stars);
  Field("progress", &Described::progress).Mark("text");
  Field("done", &Described::done).Mark("text");
}

DailyChallengeLastPlayedLevel::DailyChallengeLastPlayedLevel(int day, bool isMorning,
                                                             std::string levelId, int stars,
                                                             float progress, bool done,
                                                             bool isPersistentLevel)
    : day(day),
      levelId(std::move(levelId)),
      progress(progress),
      done(done),
      isPersistentLevel(isPersistentLevel) {
  // These belong to the base class, so they cannot stand in the initialiser list above.
  this->isMorning = isMorning;
  this->stars = stars;
}

DailyChallengeLastPlayedLevel DailyChallengeLastPlayedLevel::Kept(bool morningIfNone) {
  DailyChallengeLastPlayedLevel stored(morningIfNone);
  // Set before Load, which reads nothing without it.
  stored.isPersistentLevel = true;
  stored.Load();
  return stored;
}

void DailyChallengeLastPlayedLevel::Load() {
  if (isPersistentLevel) Decode(Prefs::GetJson(kLastPlayed), TemplateModel::Keystash);
}

void DailyChallengeLastPlayedLevel::Save() {
  if (isPersistentLevel) Prefs::SetJson(kLastPlayed, Encode(TemplateModel::Keystash));
}

// ---- what is being played ----

static constexpr std::string_view kDate = "DailyChallengeOADate";

// The members taken from today and thisMonth rely on those two being declared first in the class;
// in another order they would copy values not yet set.
DailyChallengeStatus::DailyChallengeStatus(bool isMorning)
    : today(DateTimeCheat::Today().day()),
      thisMonth(DateTimeCheat::Today().month()),
      playingMonth(thisMonth),
      playingDay(today),
      todayOnCalendar(today),
      lastPlayedLevel(isMorning) {}

void DailyChallengeStatus::Load() {
  // What is stored belongs to today, so the play of another day neither takes it on nor, in Save,
  // overwrites it.
  if (playingDay != today) return;
  lastPlayedLevel.Load();
  // Zeroed first, so that an earlier date does not outlive a text that cannot be read.
  oa_date = 0;
  FromText(Prefs::GetString(kDate), oa_date);
}

void DailyChallengeStatus::Save() {
  if (playingDay != today) return;
  lastPlayedLevel.Save();
  Prefs::SetString(kDate, ToText(oa_date));
}
