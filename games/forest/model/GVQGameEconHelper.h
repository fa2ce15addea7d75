#pragma once
// What follows from the forest economy: besides forests and maps, the pool that a mystery chest
// draws from and the acorns that a raid can find.

#include "features/forestmap/ForestMaps.h"
#include "games/forest/Groveline.h"
#include "games/forest/model/GVQGameEcon.h"

namespace Groveline {

class GVQGameEconHelper : public ForestMaps {
 public:
  // What stands in it more often is drawn more often.
  static std::vector<GVQRewardData> GetMysteryRewards(int acornSmall, int acornMedium,
                                                      int acornLarge, int coinSmall,
                                                      int coinMedium);
  static AcornRange GetRaidEligibleAcornsMinMax(int forestLevel);
  static int GetRandomRaidEligibleAcorns(int forestLevel);
  static std::vector<int> GeneratePickerOptionsFromEligibleAcorns(int eligibleAcorns);
};

}  // namespace Groveline
