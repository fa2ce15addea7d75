#pragma once
// What a game keeps of its daily question: when the last run began, and whether one is under way.
// A game's own record has further members beside that, under the same key.
//
// A new day has a new question, wherever the player is by then. So that nobody has more of them by
// changing his time zone, there are as many as days have passed, and one.

#include "app/player/EventProgression.h"
#include "engine/data/DateTime.h"

class DailyQuestionStatus : public EventProgression {
 public:
  static constexpr std::string_view PREF_QZR_QOTD_STATUS = "qzr_qotd_status";
  static constexpr std::string_view KEY_LAST_FINISHED_TIME = "last_finished_time";
  static constexpr std::string_view KEY_USED_UP_TO = "used_up_to";

  // Today at four in the afternoon, local; it may be past.
  static DateTime ReminderTime();
  static void Remind(DateTime localTime, std::string title, std::string message,
                     std::string_view trackedAs);
  static void CancelReminder();

  bool playing = false;       // not stored
  DateTime LastFinishedTime;  // when the last run began
  DateTime usedUpTo;          // each day's question takes 24 hours of those that have passed

  bool IsPlaying() const { return playing; }
  bool PlayedToday();
  void Begin();  // uses the day up, and saves

  std::string_view Key() const override { return PREF_QZR_QOTD_STATUS; }
  void LoadFromJSON() override;
};
