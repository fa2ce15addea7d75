#pragma once
// Nothing uses this yet. Records how players go through word levels, step by step, and sends the
// steps to a server that improves the levels. Silent until a scene switches it on and gives it a
// server.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "net/tracking/TimelineEvent.h"

#include <memory>

class Json;
class JsonApiRequester;

class WGTimelineTracker : public KestrelSingleton<WGTimelineTracker> {
 public:
  static constexpr int LevelGenerationVersion = 2;

  bool recording = false;
  std::shared_ptr<JsonApiRequester> apiRequester;
  std::string deviceId;  // sent with each step

  void LevelStarted(std::string_view levelWord, std::string_view levelWords,
                    GameModeForTracking gameMode, std::string_view language);
  void WordSpelled(std::string_view word);
  void ExtraWordSpelled(std::string_view word);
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
