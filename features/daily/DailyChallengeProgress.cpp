#include "features/daily/DailyChallengeProgress.h"

#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Json.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

// ---- the level in play ----

using Level = DailyChallengeGameLevel;

static constexpr std::pair<std::string_view, int Level::*> kNumbers[] = {
    {"DailyChallengeCurrentStars", &Level::stars},
    {"DailyChallengeCurrentPoints", &Level::points},
    {"DailyChallengeProgressDefinitionsIndex", &Level::progressDefinitionsIndex},
    {"DailyChallenge_PointerWordIndex", &Level::pointerWordIndex},
    {"DailyChallenge_PointerLetterIndex", &Level::pointerLetterIndex},
    {"dc_max_wd_strk", &Level::largestWordStreak},
    {"dc_lg_pts_erd", &Level::leaguePointsEarned},
    {"DailyChallengeHintsUsed", &Level::regularHintsUsed},
    {"DailyChallengePickerHintsUsed", &Level::pickerHintsUsed},
    {"DailyChallengeTimeSpent", &Level::timeSpent},
    {"DailyChallengeSessionStarsStarting", &Level::sessionStarsStarting},
    {"DailyChallengeStarsSavedByPet", &Level::starsSaved},
};
static constexpr std::pair<std::string_view, bool Level::*> kFlags[] = {
    {"DailyChallengeRetried", &Level::isRetryLevel},
    {"DailyChallengeInProgress", &Level::hasStartedPreviously},
    {"DailyChallenge_PointerGG", &Level::pointerGone},
};

void Level::Load() {
  if (!persistent) return;
  const Level fresh;
  for (const auto& [key, number] : kNumbers) this->*number = Prefs::GetInt(key, fresh.*number);
  for (const auto& [key, flag] : kFlags) this->*flag = Prefs::GetInt(key) == 1;
}

void Level::Save() {
  if (!persistent) return;
  for (const auto& [key, number] : kNumbers) Prefs::SetInt(key, this->*number);
  for (const auto& [key, flag] : kFlags) Prefs::SetInt(key, this->*flag);
  if (gameLevel && !gameLevel->word.empty())
    PlayingLevel::SetLevel(GameplayMode::DailyChallenges, gameLevel);
  PrefsSerializationManager::SaveKeystash();
}

void Level::Delete() {
  if (!persistent) return;
  for (const auto& number : kNumbers) DeleteKey(number.first);
  for (const auto& flag : kFlags) DeleteKey(flag.first);
}

void Level::ResetPointer() {
  pointerGone = false;
  pointerWordIndex = pointerLetterIndex = -1;
  Save();
}

// ---- today's two ----

static std::string_view StarsKey(bool morning) {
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
  PrefsSerializationManager::SaveKeystash();
}

void DailyChallengeSimplifiedLevel::Delete() {
  for (const bool morning : {true, false}) {
    DeleteKey(StarsKey(morning));
    DeleteKey(DoneKey(morning));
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

using LastPlayed = DailyChallengeLastPlayedLevel;
static constexpr std::string_view kLastPlayed = "DC_last_played_lvl";

LastPlayed::DailyChallengeLastPlayedLevel(int day, bool isMorning, std::string levelId, int stars,
                                          float progress, bool done, bool isPersistentLevel)
    : day(day),
      levelId(std::move(levelId)),
      progress(progress),
      done(done),
      isPersistentLevel(isPersistentLevel) {
  this->isMorning = isMorning;
  this->stars = stars;
}

LastPlayed LastPlayed::Stored(bool morningIfNone) {
  LastPlayed stored(morningIfNone);
  stored.isPersistentLevel = true;
  stored.Load();
  return stored;
}

void LastPlayed::Load() {
  if (!isPersistentLevel) return;
  const Json stored = ReadKey(kLastPlayed);
  day = stored["day"].Int(day);
  isMorning = stored["isMorning"].Bool(isMorning);
  levelId = stored["levelId"].Text(levelId);
  stars = stored["stars"].Int(stars);
  FromText(stored["progress"].Text(), progress);
  done = stored["done"].Bool(done);
}

void LastPlayed::Save() {
  if (!isPersistentLevel) return;
  WriteKey(kLastPlayed, Json()
                            .Set("day", day)
                            .Set("isMorning", isMorning)
                            .Set("levelId", levelId)
                            .Set("stars", stars)
                            .Set("progress", ToText(progress))
                            .Set("done", ToText(done)));
}

// ---- what is being played ----

static constexpr std::string_view kDate = "DailyChallengeOADate";

DailyChallengeStatus::DailyChallengeStatus(bool isMorning)
    : today(DateTimeCheat::Today().day()),
      thisMonth(DateTimeCheat::Today().month()),
      playingMonth(thisMonth),
      playingDay(today),
      todayOnCalendar(today),
      lastPlayedLevel(isMorning) {}

void DailyChallengeStatus::Load() {
  if (playingDay != today) return;
  lastPlayedLevel.Load();
  oa_date = 0;
  FromText(Prefs::GetString(kDate), oa_date);
}

void DailyChallengeStatus::Save() {
  if (playingDay != today) return;
  lastPlayedLevel.Save();
  Prefs::SetString(kDate, ToText(oa_date));
  PrefsSerializationManager::SaveKeystash();
}
