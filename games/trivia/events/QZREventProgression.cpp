/*
 * Binds the two timestamps that the derived records share to their stored keys.
 */
#include "games/trivia/events/QZREventProgression.h"

DESCRIBE(QZREventProgression) {
  Field(QZREventProgression::KEY_TIMESTAMP, &QZREventProgression::Timestamp)
      .Mark("run", "timestamp");
  Field(QZREventProgression::KEY_LAST_PROG_TIMESTAMP, &QZREventProgression::LastProgressTimestamp);
}
