#include "common/effects/SyncShakeExtraWords.h"

#include "engine/scene/Type.h"

static const auto described = Describe<SyncShakeExtraWords, Component>("SyncShakeExtraWords")
                                  .Field("rewardAvailable", &SyncShakeExtraWords::rewardAvailable)
                                  .Field("rewardClaimed", &SyncShakeExtraWords::rewardClaimed);
