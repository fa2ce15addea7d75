#pragma once
// What a game keeps of its daily question: on which day the last run began, and whether one is
// under way. Each game stores its own members beside that day, under the same key.

#include "engine/data/DateTime.h"
#include "events/frame/EventProgression.h"

class DailyQuestionStatus : public EventProgression {
 public:
  static constexpr std::string_view PREF_QZR_QOTD_STATUS = "qzr_qotd_status";
  static constexpr std::string_view KEY_LAST_FINISHED_TIME = "last_finished_time";

  // Today at four in the afternoon, local; it may be past.
  static DateTime ReminderTime();
  static void Remind(DateTime localTime, std::string title, std::string message,
                     std::string_view trackedAs);
  static void CancelReminder();

  bool playing = false;       // not stored
  DateTime LastFinishedTime;  // local midnight of the day on which the last run began

  bool IsPlaying() const { return playing; }
  bool PlayedToday() const;
  void Begin();  // uses the day up, and saves

  void LoadFromJSON() override;
  void SaveToJSON() override;

 protected:
  virtual void Read(const Json& /*stored*/) {}
  virtual void Write(Json& /*stored*/) const {}
};
