/*
 * Turns each step in a level into a TimelineEvent, queues it and sends it on at once. LevelStarted
 * has to come first, because it sets the time and the level facts that Record copies into the
 * steps after it. Flush empties the queue to the server and then saves what is left, which
 * LoadData reads back in a later run.
 */
#include "net/tracking/WGTimelineTracker.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "engine/scene/Type.h"
#include "net/JsonApiRequester.h"
#include "net/ServerHandler.h"

DESCRIBE(WGTimelineTracker, Component) {
  FIELDS(recording);
}

static constexpr std::string_view kTimeline = "level_gen_timeline";
static constexpr std::string_view kStartStamp = "level_gen_start_stamp";
static constexpr std::string_view kVersion = "level_gen_version";

// ---- steps ----

void WGTimelineTracker::LevelStarted(std::string_view levelWord, std::string_view levelWords,
                                     GameModeForTracking gameMode, std::string_view language) {
  // Set before Record, which measures the stamp of the first step from it.
  startStamp_ = Clock::utcNow();
  level_.levelWord = levelWord;
  level_.levelWords = levelWords;
  level_.gameMode = gameMode;
  level_.language = language;
  Record(TimelineEvent::Type::LevelStart);
}

static double MillisecondsSince(DateTime then) {
  // Whole milliseconds, the rest cut off: 1234.9 gives 1234.
  return std::trunc((Clock::utcNow() - then).totalMilliseconds());
}

void WGTimelineTracker::Record(TimelineEvent::Type type, std::string_view word, bool isLevelWord) {
  // Steps made while switched off or without a server are dropped, not kept for later.
  if (!recording || !apiRequester) return;
  TimelineEvent step = level_;
  step.type = type;
  step.word = word;
  step.isLevelWord = isLevelWord;
  step.stamp = MillisecondsSince(startStamp_);
  // This time is not saved between runs, so the first step of a run keeps a delta of 0.
  if (previousEventAt_ != DateTime()) step.delta = MillisecondsSince(previousEventAt_);
  timeline_.push_back(step);
  previousEventAt_ = Clock::utcNow();
  Flush();
}

// ---- to the server ----

void WGTimelineTracker::Flush() {
  if (apiRequester) {
    // The queue is emptied before sending, so the SaveData below stores no step that has just been
    // handed over, and the next run does not send it again.
    for (const TimelineEvent& step : std::exchange(timeline_, {})) Send(step);
  }
  // Also reached without a server; the queue is then still full and is stored as it is.
  SaveData();
}

void WGTimelineTracker::Send(const TimelineEvent& step) {
  Json data;
  data.Set("l_index", App::Player()->level());
  data.Set("l_word", step.levelWord).Set("l_words", step.levelWords);
  data.Set("t_seconds", step.stamp).Set("is_level_word", step.isLevelWord);
  // 0 means that there was no step before, so the field is left out instead of claiming no time
  // went by.
  if (step.delta != 0) data.Set("seconds", step.delta);
  if (!step.word.empty()) data.Set("word", step.word);

  Json body;
  body.Set("version", LevelGenerationVersion);
  body.Set("game", App::Configuration()->appConfig->RailsGameName());
  body.Set("date", ServerHandler::UnixServerTime()).Set("user", deviceId);
  body.Set("game_mode", NameOf(step.gameMode)).Set("type", NameOf(step.type));
  body.Set("lang", step.language).Set("event_data", data);
  apiRequester->DoPut("", body);
}

// ---- between runs ----

DESCRIBE(TimelineEvent) {
  FIELDS(type, gameMode, word, levelWord, levelWords, language, stamp, delta, isLevelWord);
}

void WGTimelineTracker::SaveData() {
  Json steps = Json::EmptyArray();
  for (const TimelineEvent& step : timeline_) steps.Add(step.Encode());
  Prefs::SetJson(kTimeline, steps);
  // Without a start in this run, the stamp saved earlier stays.
  if (startStamp_ != DateTime()) Prefs::SetString(kStartStamp, ToText(startStamp_));
  Prefs::SetInt(kVersion, LevelGenerationVersion);
}

void WGTimelineTracker::LoadData() {
  // Steps are sent with the version of the running game, so those stored under another one would
  // go out with the wrong number. They are thrown away instead.
  if (Prefs::GetInt(kVersion) != LevelGenerationVersion) {
    Prefs::DeleteKey(kStartStamp);
    Prefs::DeleteKey(kTimeline);
    return;
  }
  FromText(Prefs::GetString(kStartStamp), startStamp_);
  timeline_.clear();
  for (const Json& step : Prefs::GetJson(kTimeline)) timeline_.emplace_back().Decode(step);
  // The dropoff goes through Record, so recording and apiRequester must be set before LoadData for
  // it to be sent.
  if (startStamp_ != DateTime() && (Clock::utcNow() - startStamp_).totalDays() > 1) SetDropoff();
}
