#pragma once
// One step of a player through a word level, as WGTimelineTracker records it.

#include "app/support/EncodableModel.h"
#include "engine/data/Names.h"

#include <string>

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
