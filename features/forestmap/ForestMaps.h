#pragma once
// The forests that the running game has, and new maps for them. The forest game brings its fifty;
// in another game an event with a forest answers with its own.

#include "app/Steps.h"
#include "features/forestmap/GVQForestData.h"
#include "features/forestmap/Map.h"

namespace ForestMap {

class ForestMaps {
 public:
  static inline Lasting<Question<const std::vector<GVQForestData>*>> InUse{"ForestMaps.InUse"};

  static const std::vector<GVQForestData>& Forests();
  static GVQForestData GetForestEconData(int forestId);  // an empty one when there is none

  // `growthPercent`, from 0 to 1, counts only without a `growthLevel`. A made-up rival has three
  // trees at least.
  static Map CreateMap(int forestLevel, int growthLevel, float growthPercent, bool dummyProfile);
  static Map CreateStartingMap() { return CreateMap(1, 0, 0, false); }
  // The first records counted forests from 0, and kept only the number of trees.
  static Map MapDataV1ToV2Migration(int oldForestId, int oldForestGrowth) {
    return CreateMap(oldForestId + 1, oldForestGrowth, 0, false);
  }
};

}  // namespace ForestMap
