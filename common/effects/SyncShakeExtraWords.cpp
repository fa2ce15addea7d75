/*
 * Registers two events that fire as the component is enabled and disabled.
 */
#include "common/effects/SyncShakeExtraWords.h"

#include "engine/scene/Type.h"

DESCRIBE(SyncShakeExtraWords, Component) {
  FIELDS(rewardAvailable, rewardClaimed);
}
