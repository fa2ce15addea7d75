#pragma once
// Nothing uses this yet. What a level may have besides its goals. Only loops do anything; see
// LoopMechanicManager.

#include "engine/data/Json.h"
#include "games/blocks/board/EnumText.h"

namespace Tessarock {

enum class MechanicType { None = 0, Loops = 301, RewardBlockCoins = 302, RewardBlockHearts = 303 };

struct LevelMechanicMetadata {
  MechanicType mechanicType = MechanicType::None;
  Json mechanicData = Json::EmptyObject();

  Json GetData(std::string_view propertyName, const Json& defaultVal = {}) const {
    return mechanicData.Has(propertyName) ? mechanicData[propertyName] : defaultVal;
  }
  static LevelMechanicMetadata Clone(const LevelMechanicMetadata& instance) { return instance; }

  bool operator==(const LevelMechanicMetadata&) const = default;
};

struct LevelMechanic {
  static bool IsUnlocked(MechanicType) { return false; }
};

}  // namespace Tessarock

ENUM_NAMES(Tessarock::MechanicType, None, Loops, RewardBlockCoins, RewardBlockHearts)
