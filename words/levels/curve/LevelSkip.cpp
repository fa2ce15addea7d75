/*
 * Walks a player along the skip curve and takes easy levels out of the way after fast finishes.
 * LevelStarts and LevelCompleted time a level and set fast_; the next Choose may then remove the
 * easiest level ahead, moves place_ on past the removed ones and returns what stands there. The
 * place, the finished flag and the player level are stored at each change, so a restart goes on
 * where the player was. LevelStarts has to come before LevelCompleted, as the time is measured
 * from it.
 */
#include "words/levels/curve/LevelSkip.h"

#include "app/App.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"
#include "words/levels/WordLevelEcon.h"

#include <algorithm>
#include <cstdio>

static constexpr std::string_view kSkipCurve = "E";
static constexpr int kFirstLevels = 5;  // always played

// ---- a level taken off the way ----

DESCRIBE(SkippedLevel) {
  FIELDS(word, index, avgCompletionTime, skipTriggerCompletionTime);
}

std::string SkippedLevel::ToDebugString() const {
  const auto seconds = [](int millis) {
    char text[32];
    std::snprintf(text, sizeof text, "%.2f", millis / 1000.0);
    return std::string(text);
  };
  return Format("{0}: {1}\t\t{2}sec\t\tSkip Trigger: {3}sec", index, word,
                seconds(avgCompletionTime), seconds(skipTriggerCompletionTime));
}

// ---- what is kept ----

// Each level is stored as a text that is JSON itself.
LevelSkip::LevelSkip() {
  // Entries that cannot be read or have no word are dropped: the word is what IsSkipped compares.
  // The stored order is kept, so the newest stays in front.
  for (const Json& text : Prefs::GetJson(PP_INVALID_LEVELS))
    if (const auto level = SkippedLevel::Deserialize(text.Text()); level && !level->word.empty())
      levelsToSkip_.push_back(*level);
  const Json status = Prefs::GetJson(PP_SKIP_CURRENT_LEVEL_INFO);
  place_ = status["index"].Int(-1);
  completed_ = status["status"].Text() == "completed";
  // Without a stored player level, the place decides: place 11 is that of level 12, as places
  // count from 0.
  playerLevel_ = Prefs::GetInt(PP_SKIP_PLAYER_LEVEL, place_ + 1);
}

Json LevelSkip::CurrentLevelSkipStatus() const {
  Json status = Json::EmptyObject();
  // While no level was given out the index is left out, and the constructor reads that back as -1.
  if (place_ >= 0) status.Set("index", place_);
  return status.Set("status", completed_ ? "completed" : "started");
}

void LevelSkip::StoreStatus() const {
  Prefs::SetJson(PP_SKIP_CURRENT_LEVEL_INFO, CurrentLevelSkipStatus());
  Prefs::SetInt(PP_SKIP_PLAYER_LEVEL, playerLevel_);
}

// ---- time ----

void LevelSkip::LevelStarts() {
  startedAt_ = Clock::realSeconds();
  fast_ = false;
}

void LevelSkip::LevelCompleted(float averageSeconds) {
  constexpr double kVeryLong = 1e6;  // a game may stay open for months
  // Capped before the conversion: 1e6 seconds are 1e9 milliseconds, which fit an int, while thirty
  // days would be about 2.6e9 and overflow it.
  const double seconds = std::min(Clock::realSeconds() - startedAt_, kVeryLong);
  completionMillis_ = static_cast<int>(seconds * 1000);
  // An average of 42.5 seconds asks for less than 42500 ms; a tie is not fast. An unknown average
  // of -1 becomes -1000, which no measured time is below.
  fast_ = completionMillis_ < static_cast<int>(averageSeconds * 1000);
  completed_ = true;
  StoreStatus();
}

// ---- choice ----

bool LevelSkip::IsActive(int playerLevel) {
  // With the limits as they are, levels 6 to 299 qualify.
  const bool experienced = playerLevel > kFirstLevels;
  const bool early = playerLevel < LEVEL_SKIP_LEVEL_LIMIT;
  const bool english = GameLevel::CurrentLanguage() == "en";
  const bool enabled = WordLevelEcon::Get().levelSkipEnabled;
  const bool active = experienced && early && english && enabled;
  decision_ = Format(
      "Are we outside of FTUX? {0}\nPlayer Level ({1}) is less than {2}? {3}\nIs it in English? "
      "{4}\nlws knob enabled for bucket {5}? {6}\nDid we fetch from Level Skip? {7}\n",
      experienced, playerLevel, LEVEL_SKIP_LEVEL_LIMIT, early, english, App::Player()->playerBucket,
      enabled, active);
  // The new level generator has the last word, and decision_ does not tell of it.
  return active && !Gameplay().UseNewLevelGen();
}

std::shared_ptr<const GameLevel> LevelSkip::Choose(int playerLevel, bool mayRemove) {
  if (!IsActive(playerLevel)) return nullptr;
  const auto& curve = LXZDataParser::Instance()->GetFeatureLevelCurve(kSkipCurve);
  const int size = static_cast<int>(curve.size());
  const bool begun = place_ >= 0;
  // Done before the steps below, so that the very next level can be the one removed. fast_ stays
  // set until LevelStarts, so ask with mayRemove once for each finished level.
  if (fast_ && mayRemove) RemoveEasiest(curve, begun ? place_ + 1 : playerLevel - 1);

  // One on after each level; who has jumped ahead, or goes on with the progress of another device,
  // does so on this way, too.
  int place = begun ? place_ : playerLevel - 1;
  // An unfinished level asked for again at the same player level takes 0 steps and comes back
  // unchanged. Given out for level 120 and asked for at 123, it takes 3 steps. A finished level
  // takes at least one, even if the player level did not rise.
  const int steps = begun ? std::max(completed_ ? 1 : 0, playerLevel - playerLevel_) : 0;
  for (int step = 0; step < steps; ++step) {
    // Removed levels do not count as steps: one step from place 10 with 11 and 12 removed ends at
    // 13.
    do {
      ++place;
    } while (place < size && IsSkipped(*curve[static_cast<size_t>(place)]));
  }
  // Past the end nothing is stored, so the last place given out stays valid.
  if (place >= size) return nullptr;
  place_ = place;
  playerLevel_ = playerLevel;
  completed_ = false;
  StoreStatus();
  return curve[static_cast<size_t>(place)];
}

// Compares the wheel, not the index, so a removed level is still recognised when its number on the
// curve changes.
bool LevelSkip::IsSkipped(const GameLevel& level) const {
  return std::any_of(levelsToSkip_.begin(), levelsToSkip_.end(),
                     [&](const SkippedLevel& skipped) { return skipped.word == level.word; });
}

void LevelSkip::RemoveEasiest(const LevelCurve::GameLevels& curve, int from) {
  const GameLevel* easiest = nullptr;
  for (size_t place = static_cast<size_t>(from); place < curve.size(); ++place) {
    const GameLevel& level = *curve[place];
    // A level without a known time cannot be ranked, and one already removed must not be taken
    // twice.
    if (level.avgCompletionTime <= 0 || IsSkipped(level)) continue;
    // Strictly less, so that of equally easy levels the nearest one goes.
    if (!easiest || level.avgCompletionTime < easiest->avgCompletionTime) easiest = &level;
  }
  if (!easiest) return;
  SkippedLevel& skipped = *levelsToSkip_.emplace(levelsToSkip_.begin());
  skipped.word = easiest->word;
  skipped.index = easiest->levelIndex;
  skipped.avgCompletionTime = static_cast<int>(easiest->avgCompletionTime * 1000);
  skipped.skipTriggerCompletionTime = completionMillis_;
  Json texts = Json::EmptyArray();
  for (const SkippedLevel& level : levelsToSkip_) texts.Add(level.Serialize());
  Prefs::SetJson(PP_INVALID_LEVELS, texts);
  ++App::Player()->levelsRemoved;
}
