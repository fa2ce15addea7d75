#pragma once
// The kinds of local notification. The numbers are those by which the device knows what it has been
// asked to show, so they never change.

#include <string_view>

enum class NotificationType {
  ALL = 0,
  GENERAL = 1,
  BONUS_CREDITS = 2,
  FREE_HINT_48 = 5,
  FREE_HINT_1 = 6,
  POST_AD = 7,
  INSTALL_RECAPTURE = 14,
  LEVEL_ANSWER = 15,
  DC_REMINDER_M = 16,
  DC_REMINDER_E = 17,
  PB_REMINDER = 18,
  GT_FREE_TRIAL = 19,
  NEW_LIBRARY_BOOKS = 20,
  LIVES_REMINDER = 21,
  LIFECYCLE_DRIP = 22,
  LIFECYCLE_COND = 23,
  LXQ_PET_HUNGRY = 24,
  QZR_EXTRA_LIFE = 25,
  QZR_QUESTION_OF_THE_DAY = 26,
  SB_REMINDER = 27,
  TOURNAMENTS_ENDED = 28,
  QZR_KEEP_PLAYING = 29,
  LDQ_OFFENSIVE_ACTIONS = 30,
  LDQ_SPIN_READY = 31,
  LDQ_RETURN_GAME_GIFT = 32,
};

// In seconds; a month is four weeks.
enum class NotificationInterval {
  NO_INTERVAL = 0,
  DAILY = 86400,
  WEEKLY = 604800,
  MONTHLY = 2419200
};

enum class NotificationPriority { DEFAULT, HIGH };

struct NotificationKind {
  NotificationType type;
  std::string_view name;
  std::string_view messageKey;  // of what it says when it is given no message; may be empty
  bool single = false;          // a new one takes the place of the one that waits

  static const NotificationKind& Of(NotificationType type);  // an empty one for an unknown number
};
