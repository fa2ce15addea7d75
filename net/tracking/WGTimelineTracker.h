#pragma once
// Nothing uses this yet. Records how players go through word levels, step by step, and sends the
// steps to a server that improves the levels. Silent until a scene switches it on and gives it a
// server.

#include "app/KestrelSingleton.h"
#include "app/support/EncodableModel.h"
#include "engine/data/DateTime.h"
#include "engine/data/Names.h"

#include <memory>

class JsonApiRequester;

// How a level is played, as tracked.
enum class GameModeForTracking {
  NormalProgression = 1,
  DailyChallenge,
  SpeedChallenge,
  PuzzleChallenge,
  LevelChallenge
};
ENUM_NAMES(GameModeForTracking, NormalProgression, DailyChallenge, SpeedChallenge, PuzzleChallenge,
           LevelChallenge)

// One step of a player through a level.
struct TimelineEvent : EncodableModel {
  enum class Type {
    LevelStart,
    SpellWord,
    SpellLevelWord,
    SpellExtraWord,
    LevelComplete,
    UseHint,
    Dropoff
  };

  Type type = Type::LevelStart;
  GameModeForTracking gameMode = GameModeForTracking::NormalProgression;
  std::string word, levelWord, levelWords, language;
  double stamp = 0;  // milliseconds since the level started
  double delta = 0;  // milliseconds since the step before; 0 for the first
  bool isLevelWord = false;

  friend std::string ToText(const TimelineEvent& event) {
    return Format(
        "[TimelineEvent: type: {0} gameMode: {1} word: {2} levelWord: {3} isLevelword: {4} "
        "levelWords: {5} language: {6} stamp: {7} delta: {8}]",
        event.type, event.gameMode, event.word, event.levelWord, event.isLevelWord,
        event.levelWords, event.language, event.stamp, event.delta);
  }
};
ENUM_NAMES(TimelineEvent::Type, LevelStart, SpellWord, SpellLevelWord, SpellExtraWord,
           LevelComplete, UseHint, Dropoff)

class WGTimelineTracker : public KestrelSingleton<WGTimelineTracker> {
 public:
  static constexpr int LevelGenerationVersion = 2;

  bool recording = false;
  std::shared_ptr<JsonApiRequester> apiRequester;
  std::string deviceId;  // sent with each step

  void LevelStarted(std::string_view levelWord, std::string_view levelWords,
                    GameModeForTracking gameMode, std::string_view language);
  void WordSpelled(std::string_view word) {
    Record(TimelineEvent::Type::SpellWord, word, word == level_.levelWord);
  }
  void ExtraWordSpelled(std::string_view word) {
    Record(TimelineEvent::Type::SpellExtraWord, word);
  }
  void LevelCompleted() { Record(TimelineEvent::Type::LevelComplete); }
  void HintUsed() { Record(TimelineEvent::Type::UseHint); }
  void SetDropoff() { Record(TimelineEvent::Type::Dropoff); }  // left in the middle of a level

  // A level that was begun more than a day ago counts as left.
  void LoadData();
  void SaveData();
  void Flush();
  bool ShouldFlush() const { return !timeline_.empty(); }

 private:
  void Record(TimelineEvent::Type type, std::string_view word = {}, bool isLevelWord = false);
  void Send(const TimelineEvent& event);

  DateTime startStamp_, previousEventAt_;  // UTC; the earliest: none yet
  std::vector<TimelineEvent> timeline_;    // not yet sent
  TimelineEvent level_;                    // what all its steps have in common
};
