/*
 * Keeps one table with the name, the message key and the single mark of each type, and looks types
 * up in it. Of compares the types row by row, so the order of the rows is free and gaps in the
 * numbers do no harm.
 */
#include "device/notifications/NotificationType.h"

using enum NotificationType;

// Rows without it stay false, so several of that type can wait at once, as the two LIFECYCLE_DRIP
// messages do.
static constexpr bool kSingle = true;
static constexpr NotificationKind kKinds[] = {
    {ALL, "ALL", "ALL_NOTS"},
    {GENERAL, "GENERAL", "GENERAL"},
    {BONUS_CREDITS, "BONUS_CREDITS", "NM_BONUS", kSingle},
    {FREE_HINT_48, "FREE_HINT_48", "NM_FREE_HINT_48", kSingle},
    {FREE_HINT_1, "FREE_HINT_1", "NM_FREE_HINT_1", kSingle},
    {POST_AD, "POST_AD", "POST_AD", kSingle},
    {INSTALL_RECAPTURE, "INSTALL_RECAPTURE", "INSTALL_RECAPTURE", kSingle},
    {LEVEL_ANSWER, "LEVEL_ANSWER", "LEVEL_ANSWER", kSingle},
    {DC_REMINDER_M, "DC_REMINDER_M", "DC_REMINDER_M", kSingle},
    {DC_REMINDER_E, "DC_REMINDER_E", "DC_REMINDER_E", kSingle},
    {PB_REMINDER, "PB_REMINDER", "PB_REMINDER"},
    {GT_FREE_TRIAL, "GT_FREE_TRIAL", "GT_FREE_TRIAL"},
    {NEW_LIBRARY_BOOKS, "NEW_LIBRARY_BOOKS", ""},
    {LIVES_REMINDER, "LIVES_REMINDER", "LIVES_REMINDER"},
    {LIFECYCLE_DRIP, "LIFECYCLE_DRIP", ""},
    {LIFECYCLE_COND, "LIFECYCLE_COND", ""},
    {LXQ_PET_HUNGRY, "LXQ_PET_HUNGRY", "FEED_YOUR_PET"},
    {QZR_EXTRA_LIFE, "QZR_EXTRA_LIFE", "EXTRA_LIFE_READY", kSingle},
    {QZR_QUESTION_OF_THE_DAY, "QZR_QUESTION_OF_THE_DAY", "", kSingle},
    {SB_REMINDER, "SB_REMINDER", ""},
    {TOURNAMENTS_ENDED, "TOURNAMENTS_ENDED", "TOURNAMENTS_ENDED", kSingle},
    {QZR_KEEP_PLAYING, "QZR_KEEP_PLAYING", ""},
    {LDQ_OFFENSIVE_ACTIONS, "LDQ_OFFENSIVE_ACTIONS", ""},
    {LDQ_SPIN_READY, "LDQ_SPIN_READY", ""},
    {LDQ_RETURN_GAME_GIFT, "LDQ_RETURN_GAME_GIFT", ""},
};

const NotificationKind& NotificationKind::Of(NotificationType type) {
  for (const NotificationKind& kind : kKinds)
    if (kind.type == type) return kind;
  // Static because a reference to it is returned. Its type is 0, which is also ALL, so an unknown
  // type shows by its empty name.
  static constexpr NotificationKind unknown{};
  return unknown;
}
