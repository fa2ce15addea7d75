#pragma once
// Posts the notices of raids and attacks, each under the name of its type. A game's raid manager
// adds one to its own object.

#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/scene/Component.h"

enum class RaidAttackNotifyType {
  OnPlayerDataUpdated = 0,
  OnRaidReceived = 1,
  OnRaidSent = 2,  // with "acornsEarned"
  OnAttackReceived = 3,
  OnAttackSent = 4,  // with "acornsEarned"
  OnNewsStatusUpdated = 5,
};

// What a curtain announces.
enum class RaidAttackActionType { None = 0, Raid = 1, Attack = 2 };

class RaidAttackNotifyController : public Component {
 public:
  void Notify(RaidAttackNotifyType type, Json data = {});
};

ENUM_NAMES(RaidAttackNotifyType, OnPlayerDataUpdated, OnRaidReceived, OnRaidSent, OnAttackReceived,
           OnAttackSent, OnNewsStatusUpdated)
