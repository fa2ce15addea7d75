/*
 * Looks forests up in the list that InUse answers with, and sizes new maps by them. Without a list
 * there are no forests, and a map for an unknown one gets 20 spots.
 */
#include "features/forestmap/ForestMaps.h"

#include <algorithm>

namespace ForestMap {

const std::vector<GVQForestData>& ForestMaps::Forests() {
  static const std::vector<GVQForestData> none;
  const auto* const forests = InUse()();
  return forests ? *forests : none;
}

GVQForestData ForestMaps::GetForestEconData(int forestId) {
  const auto& forests = Forests();
  const auto found = std::ranges::find(forests, forestId, &GVQForestData::level);
  return found == forests.end() ? GVQForestData() : *found;
}

Map ForestMaps::CreateMap(int forestLevel, int growthLevel, float growthPercent,
                          bool dummyProfile) {
  const GVQForestData forest = GetForestEconData(forestLevel);
  const int trees = forest.level ? forest.stages : 20;
  // The product is cut off: 0.24 of 20 trees gives 4. A share above 1 counts as 1.
  if (growthLevel <= 0 && growthPercent > 0)
    growthLevel = static_cast<int>(std::min(growthPercent, 1.f) * static_cast<float>(trees));
  return Map::Planted(trees, dummyProfile ? std::max(growthLevel, 3) : growthLevel);
}

}  // namespace ForestMap
