/*
 * Ties the stored fields to their keys, with zero marked as the least progress.
 */
#include "games/phrases/daily/SWQQotdStatus.h"

DESCRIBE(SWQQotdStatus, DailyQuestionStatus) {
  Field(Described::KEY_LAST_LPN_SETUP_TIME, &Described::LastLPNSetupTime);
  Field(Described::LEVEL_DATA, &Described::savedLevelData);
  Field(Described::KEY_PROGRESS, &Described::qotdProgress).Mark("least", "0");
}
