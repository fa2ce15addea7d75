#include "games/phrases/daily/SWQQotdStatus.h"

#include "engine/data/Json.h"

void SWQQotdStatus::Read(const Json& stored) {
  FromText(stored[KEY_LAST_LPN_SETUP_TIME].Text(), LastLPNSetupTime);
  savedLevelData = stored[LEVEL_DATA].Text();
  qotdProgress = std::max(0, stored[KEY_PROGRESS].Int());
}

void SWQQotdStatus::Write(Json& stored) const {
  stored.Set(KEY_LAST_LPN_SETUP_TIME, ToText(LastLPNSetupTime))
      .Set(LEVEL_DATA, savedLevelData)
      .Set(KEY_PROGRESS, qotdProgress);
}
